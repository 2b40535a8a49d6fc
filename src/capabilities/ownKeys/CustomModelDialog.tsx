/*
 * Shows the dialog where an owner enters a provider, model and key for one capability. A single
 * form state feeds all the inputs, while the selected provider's option from the snapshot decides
 * which of them appear: region, API address, voice and the hints under the key. Plain text inputs
 * write their own key, but provider and region changes pass through withProvider and withRegion,
 * which return the whole next form. On submit, the request and the possible problem are computed
 * from the same form and handed to useSealedSave, whose callbacks empty the key and close the
 * dialog.
 */
import { type ReactNode, useId, useState } from 'react';
import { type TextPair, textIn } from '../../core/session/texts';
import { drawEach } from '../../core/ui/controls/Boundary';
import { FieldLabel, Input, Select } from '../../core/ui/controls/fields';
import { Modal } from '../../core/ui/dialogs/Dialog';
import type { PanelPartProps } from '../panelParts';
import type { CapabilityKind } from '../records';
import { SealedForm } from '../SealedForm';
import { SecretField } from '../SecretField';
import { useSealedSave } from '../useSealedSave';
import { capabilityLabel } from '../words';
import {
  type CustomModelForm,
  customModelProblem,
  customModelSave,
  firstForm,
  offeredProviders,
  savedKey,
  suggestedModels,
  takesVoice,
  withProvider,
  withRegion,
} from './customModel';
import { providerLabel } from './keyLabel';

interface CustomModelDialogProps extends PanelPartProps {
  capability: CapabilityKind;
  onClose: () => void;
}

/**
 * Two region codes share this pair, so 'global' and 'intl' read the same in the list.
 */
const international: TextPair = ['International', '国际站'];
/**
 * A code that is not listed here is shown as it is: 'eu' would become the pair ['eu', 'eu'] and
 * read "eu" in both languages.
 */
const regionLabels = new Map<string, TextPair>([
  ['global', international],
  ['intl', international],
  ['cn', ['China', '中国站']],
]);

const Hint = ({ children }: { children: ReactNode }) => (
  <p className="text-[13px] text-kv-muted">{children}</p>
);

/** Adds or replaces the owner's key at a model provider. It leaves the page sealed for the AI computer. */
export function CustomModelDialog({ capability, onClose, ...panel }: CustomModelDialogProps) {
  // panel stays whole as well, because useSealedSave receives it below.
  const { teamId, snapshot, language } = panel;
  const t = textIn(language);
  // Links the model input to its datalist through an id that stays the same across renders and
  // doesn't clash with another instance on the page.
  const modelNames = useId();
  // The initializer runs on mount only, so a newer snapshot arriving while the dialog is open
  // doesn't overwrite what the owner has typed. The provider list and option below are read from
  // the current snapshot on each render.
  const [form, setForm] = useState(() => firstForm(snapshot, capability));
  const providers = offeredProviders(snapshot, capability);
  // This can be undefined when the snapshot has no entry for the selected id, hence the option?.
  // checks below. In that case the region and API address fields and the format hint are left out,
  // while provider, model and key remain.
  const option = snapshot.customProviders[form.provider];
  // The callbacks come after the spread, so they win over properties of the same name in panel.
  const saving = useSealedSave({
    ...panel,
    // Just the key is emptied; provider, model and the rest stay for another try. The update
    // starts from the latest state, since this callback may run after later edits, and spreading
    // an older form would undo them.
    onSealed: () => setForm((latest) => ({ ...latest, apiKey: '' })),
    onSaved: onClose,
  });

  /** What ties a text field to its part of the form. */
  const field = (name: keyof CustomModelForm) => ({
    value: form[name],
    // The name is both the key read and the key written, so a field can't show one part of the
    // form and change another. The result is spread last into Input and SecretField, supplying
    // their value and onChange. Provider and region don't use it, because a change there may
    // affect other parts of the form.
    onChange: ({ target }: { target: { value: string } }) => setForm({ ...form, [name]: target.value }),
  });
  const label = t(...capabilityLabel(capability));
  // Chat gets the extra paragraph about limits and a placeholder asking for a model name; for
  // other capabilities the placeholder says that an empty model means the default.
  const isChat = capability === 'chat';
  // The Chinese help is used only when the language is zh and the text isn't empty; otherwise
  // keyHelp applies. With || an empty keyHelpZh also falls through, which ?? would not do. If
  // neither exists, no hint is drawn.
  const keyHelp = (language === 'zh' && option?.keyHelpZh) || option?.keyHelp;

  return (
    <Modal
      title={t(`${label}: add custom model`, `${label}：添加自定义模型`)}
      busy={saving.busy}
      onClose={onClose}
    >
      <SealedForm
        saving={saving}
        language={language}
        onSubmit={() =>
          saving.submit(
            customModelSave(form, option, capability, teamId),
            customModelProblem(form, option, capability),
          )
        }
        onClose={onClose}
      >
        <p className="text-sm text-kv-body">
          {t(
            'Use your own provider account: no limit, and the provider bills you directly. The key is encrypted in this page before it is saved. Kovalo’s platform and staff cannot read it; it is decrypted only inside your own AI computer.',
            '使用你自己的供应商账户，不限额度，费用由供应商直接向你收取。Key 在这个页面加密后保存，Kovalo 平台和后台无法查看，只在你的专属 AI 电脑内解密使用。',
          )}
        </p>
        {isChat && (
          <p className="text-sm text-kv-body">
            {t(
              'Chat is no longer limited by the weekly and 5-hour windows. If your model fails (invalid key, no balance, outage), the Kovalo model fills in and that counts toward your usage. The model must support tool calls.',
              '对话不再受周和 5 小时限制。你的模型出错（Key 失效、余额不足、服务不可用）时，会临时改用 Kovalo 模型，这部分计入额度。模型需支持工具调用。',
            )}
          </p>
        )}
        <FieldLabel>
          {t('Provider', '供应商')}
          <Select
            value={form.provider}
            onChange={({ target: { value } }) =>
              setForm(withProvider(form, value, snapshot.customProviders[value], capability))
            }
          >
            {drawEach(providers, ([id, provider]) => (
              <option key={id} value={id}>
                {providerLabel(provider, language)}
              </option>
            ))}
          </Select>
        </FieldLabel>
        <FieldLabel>
          {t('Model', '模型')}
          <Input
            list={modelNames}
            maxLength={96}
            autoComplete="off"
            spellCheck={false}
            placeholder={
              isChat
                ? t('Model name', '填写模型名称')
                : t('Leave empty for the default model', '留空使用默认模型')
            }
            {...field('model')}
          />
          <datalist id={modelNames}>
            {suggestedModels(option, form.region, capability).map((name) => (
              <option key={name} value={name} />
            ))}
          </datalist>
        </FieldLabel>
        {!!option?.regions?.length && (
          <FieldLabel>
            {t('Region', '站点')}
            <Select
              value={form.region}
              onChange={({ target: { value } }) => setForm(withRegion(form, value, option, capability))}
            >
              {option.regions.map((region) => (
                <option key={region} value={region}>
                  {t(...(regionLabels.get(region) ?? [region, region]))}
                </option>
              ))}
            </Select>
          </FieldLabel>
        )}
        {option?.baseUrl && (
          <FieldLabel>
            {option.baseUrl === 'required'
              ? t('API address', '接口地址')
              : t('API address (optional)', '接口地址（可选）')}
            <Input
              type="url"
              maxLength={300}
              placeholder={
                option.baseUrl === 'required'
                  ? 'https://api.example.com/anthropic'
                  : 'https://api.example.com/v1'
              }
              {...field('baseUrl')}
            />
          </FieldLabel>
        )}
        {takesVoice(option, capability) && (
          <div className="flex flex-col gap-1.5">
            <FieldLabel>
              {t('Voice ID (optional)', '音色 ID（可选）')}
              <Input
                maxLength={128}
                placeholder={t('Leave empty for the provider default', '留空使用供应商默认音色')}
                {...field('voice')}
              />
            </FieldLabel>
            <Hint>
              {t(
                'The voice is encrypted with the key; enter it again when replacing settings. ElevenLabs uses the account’s first available voice when omitted.',
                '音色与 Key 一起加密保存；更换时请重新填写。ElevenLabs 留空会选择账户首个可用音色。',
              )}
            </Hint>
          </div>
        )}
        <div className="flex flex-col gap-1.5">
          <SecretField
            label="API Key"
            language={language}
            autoComplete="new-password"
            maxLength={4096}
            {...field('apiKey')}
          />
          {keyHelp && <Hint>{keyHelp}</Hint>}
          {option?.keyCheck === 'format' && (
            <Hint>
              {t(
                'Saving checks the format without generating paid content. Access and balance are checked when used.',
                '保存时仅校验格式，不发起收费生成；权限和余额在实际使用时验证。',
              )}
            </Hint>
          )}
          {savedKey(snapshot, capability) && (
            <Hint>
              {t(
                'The saved key is never shown. Saving replaces it.',
                '已保存的 Key 不会显示。保存后会替换它。',
              )}
            </Hint>
          )}
        </div>
      </SealedForm>
    </Modal>
  );
}
