/*
 * Shows the state of the channel's connection and offers the actions that change it. The binding
 * id decides which key action is on offer: without one a key can be generated, with one it can be
 * regenerated, and that button sits in the danger zone. Switching the agent is possible in both
 * cases. A newly issued key appears through `IssuedKey`, which reads the page's state itself and
 * takes nothing from here.
 */
import { useState } from 'react';
import { PluginInstallGuide } from '../../agents/PluginInstallGuide';
import { useChannelSettings } from '../../chat/channel/channelSettings';
import type { PrivateChannelSettings } from '../../chat/model/channelContext';
import { MembersPanel } from '../../chat/people/MembersPanel';
import { useChatText, useOpenChat } from '../../chat/view/openChat';
import { Button } from '../../core/ui/controls/Button';
import { Badge, Card } from '../../core/ui/controls/Card';
import { generateChannelKey } from './channelActions';
import { DangerZone } from './DangerZone';
import { IssuedKey } from './IssuedKey';
import { RegenerateKeyDialog } from './RegenerateKeyDialog';
import { SwitchAgentDialog } from './SwitchAgentDialog';
import { useKeyIssue } from './useKeyIssue';

/** How the assistant's own runtime is connected to the channel, with the key that does it. */
export function ConnectionSettings() {
  const t = useChatText();
  const { teamId } = useOpenChat().channel;
  // Undefined as long as there are no settings to show.
  const settings = useChannelSettings(teamId).data;
  // Generating starts straight from its button, without a dialog, so no closing callback is
  // passed; `RegenerateKeyDialog` passes one to the same hook.
  const generation = useKeyIssue(generateChannelKey, 'Generate/Activate failed');
  // One value for three dialogs, so two of them can't be open together; undefined means that none
  // is.
  const [dialog, setDialog] = useState<'guide' | 'regenerate' | 'switch'>();
  // Has to come after the hooks above: returning before one of them would change their number
  // between renders, which React doesn't allow.
  if (!settings) return null;
  const close = () => setDialog(undefined);
  return (
    <>
      <h4 className="font-semibold">{t('Private Channel Settings', '私人群设置')}</h4>
      <p className="mt-1 text-sm text-kv-muted">
        {t(
          'Channel status, agent binding, and management actions for this private agent channel.',
          '查看私人群状态、Agent 绑定和管理操作。',
        )}
      </p>
      <button
        type="button"
        onClick={() => setDialog('guide')}
        className="mt-3 text-sm font-medium underline underline-offset-4"
      >
        {t('Binding guide', '绑定教程')}
      </button>
      <div className="mt-5">
        <MembersPanel embedded />
      </div>
      <StatusCard settings={settings} />
      <IssuedKey />
      <div className="mt-5 flex flex-wrap gap-2">
        {!settings.bindingId && (
          <Button
            title="Generate and activate channel key"
            loading={generation.busy}
            disabled={generation.busy}
            onClick={generation.run}
          >
            {generation.busy
              ? t('⏳ Generating…', '⏳ 正在生成…')
              : t('🔑 Generate / Activate', '🔑 生成 / 激活')}
          </Button>
        )}
        <Button variant="outline" title="Switch agent" onClick={() => setDialog('switch')}>
          {t('🤖 Switch Agent', '🤖 切换 Agent')}
        </Button>
      </div>
      {settings.bindingId && (
        <DangerZone
          text={t(
            'Regenerating invalidates the old key immediately. Update the plugin with the new key.',
            '重新生成后旧密钥立即失效，插件需要更新为新密钥。',
          )}
        >
          <Button
            variant="danger-outline"
            title="Regenerate channel key"
            onClick={() => setDialog('regenerate')}
          >
            {t('🔑 Regenerate Key', '🔑 重新生成密钥')}
          </Button>
        </DangerZone>
      )}
      {dialog === 'guide' && <PluginInstallGuide onClose={close} />}
      {dialog === 'regenerate' && <RegenerateKeyDialog onClose={close} />}
      {dialog === 'switch' && <SwitchAgentDialog onClose={close} />}
    </>
  );
}

/**
 * Lists what is known of the binding, leaving out each row that has no value. The labels are plain
 * English in either language, and the badge falls back from "Active" to the reported status and
 * then to "Inactive".
 */
function StatusCard({ settings }: { settings: PrivateChannelSettings }) {
  const { channelReady, privateChannelStatus, bindingId, bindingStatus, agentId, agentUserId } = settings;
  const { tokenGeneration, tokenPrefix, observerGroupId } = settings;
  // An agent without a username counts as none, even if it has a display name; otherwise the
  // display name goes first and the username fills in for an empty one.
  const agent = agentUserId?.username && (agentUserId.displayName || agentUserId.username);
  // Each value is a finished text or something falsy, which drops its row; a generation of 0 is
  // dropped too. `filter(Boolean)` keeps separators away from missing parts: binding `b1` with
  // status `active` gives "id=b1 · active", and without a status just "id=b1".
  const rows: [label: string, value: string | number | null | undefined | false][] = [
    ['Binding', bindingId && [`id=${bindingId}`, bindingStatus].filter(Boolean).join(' · ')],
    ['Token Gen', tokenGeneration],
    ['Token', tokenPrefix && `${tokenPrefix}***`],
    ['Agent', agent && [agent, agentId && `(${agentId})`].filter(Boolean).join(' ')],
    ['Observer', observerGroupId && `group ${observerGroupId}`],
  ];
  return (
    <Card className="mt-5">
      <p className="flex flex-wrap items-center gap-3 font-medium">
        Private Agent Channel
        <Badge tone={channelReady ? 'ok' : 'neutral'}>
          {channelReady ? 'Active' : privateChannelStatus || 'Inactive'}
        </Badge>
      </p>
      <dl className="mt-3 grid grid-cols-[auto_minmax(0,1fr)] gap-x-6 gap-y-2 text-sm">
        {rows.map(([label, value]) =>
          value ? (
            <div key={label} className="contents">
              <dt className="text-kv-muted">{label}</dt>
              <dd className="break-words">{value}</dd>
            </div>
          ) : null,
        )}
      </dl>
    </Card>
  );
}
