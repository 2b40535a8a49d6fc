/*
 * Loads, edits and saves the address and the switch of the Observer connection, and places the
 * sections for the two keys below them. useLoadedForm holds the values: loadSettings fills them,
 * FieldTable changes them through form.change, and useAdminAction runs form.save, which ends in
 * the PUT. Nothing can be edited or sent until form.ready is true, so the empty defaults can't
 * overwrite stored settings. The key panels stand outside the form element, so its submit button
 * doesn't touch them.
 */
import { Save } from 'lucide-react';
import { logFailure } from '../../core/api/logFailure';
import { Button } from '../../core/ui/controls/Button';
import { FieldTable } from '../../core/ui/controls/FieldTable';
import { AdminPage } from '../kit/AdminPage';
import { adminClient } from '../kit/adminClient';
import { ConsoleUnsavedNote } from '../kit/ConsoleUnsavedNote';
import { failureDetail } from '../kit/consoleFailure';
import { FirstLoadFailure } from '../kit/FirstLoadFailure';
import { FormSection } from '../kit/FormSection';
import { LoadingCover } from '../kit/LoadingCover';
import { useAdminAction } from '../kit/useAdminAction';
import { useLoadedForm } from '../kit/useLoadedForm';
import { CallbackKeyPanel } from './observer/CallbackKeyPanel';
import { DirectionAKeyPanel } from './observer/DirectionAKeyPanel';

/**
 * The values as the form holds them. The switch is a boolean here and a text on the wire, so
 * loadSettings and send must convert it in opposite ways.
 */
interface ObserverSettings {
  OBSERVER_API_URL: string;
  OBSERVER_ENABLED: boolean;
  /** The key itself never comes here: its own section replaces it. */
  OBSERVER_API_KEY_configured?: boolean;
}

/** The switch travels as a text. */
async function loadSettings() {
  // Partial and null in the type mean that fields, or the whole record, may be absent in the
  // answer.
  const { data } = await adminClient
    .get<Partial<ObserverSettings> | null>('/observer-config/observer')
    .catch(logFailure('加载配置失败:'));
  // String() accepts both true and 'true'; an absent switch becomes 'undefined' and so counts as
  // off. A null answer is passed on as it is.
  return data && { ...data, OBSERVER_ENABLED: String(data.OBSERVER_ENABLED) === 'true' };
}

/** The connection to the Observer, the server that follows spaces and messages, and the keys for both directions. */
export function ObserverConfig() {
  const form = useLoadedForm({
    place: 'observer settings',
    load: loadSettings,
    defaults: { OBSERVER_API_URL: '', OBSERVER_ENABLED: false } as ObserverSettings,
    // Picks the two editable fields, so OBSERVER_API_KEY_configured, which came with the load, is
    // never sent back. A switch that is on goes out as 'true', which loadSettings reads as true
    // again.
    send: ({ OBSERVER_API_URL, OBSERVER_ENABLED }) =>
      adminClient.put('/observer-config/observer', {
        OBSERVER_API_URL,
        OBSERVER_ENABLED: String(OBSERVER_ENABLED),
      }),
  });
  // The flag feeds only the row of the key. That row stays empty until form.ready, because 未配置
  // during a load would be taken for a missing key.
  const { OBSERVER_API_URL, OBSERVER_API_KEY_configured, OBSERVER_ENABLED } = form.values;
  // Naming form.key under reloads ties the save to a new load, which brings the page back to what
  // the server holds.
  const save = useAdminAction(form.save, {
    failure: (error) => `保存失败: ${failureDetail(error)}`,
    reloads: [form.key],
  });

  return (
    // A new key exists nowhere but in its section, which therefore stays during every load.
    <LoadingCover loading={form.fetching}>
      <AdminPage title="Observer 配置" line="配置与 Observer 服务器的同步连接">
        <FirstLoadFailure of={form} />
        <ConsoleUnsavedNote of={form} />
        <form
          onSubmit={(event) => {
            // Without this the browser would submit the form itself and load the page anew.
            event.preventDefault();
            if (form.ready) void save.run();
          }}
        >
          <FormSection title="连接配置">
            <FieldTable
              fields={[
                {
                  name: 'OBSERVER_API_URL',
                  label: 'Observer API URL',
                  kind: 'url',
                  required: true,
                  placeholder: 'https://observer.example',
                },
                {
                  name: 'OBSERVER_API_KEY',
                  label: 'Observer API Key',
                  disabled: true,
                  hint: '只读状态。Direction A 已完成 previous 撤销与 active-only 验收；仅在下一次经授权轮换时使用下方专用区域。',
                },
                {
                  name: 'OBSERVER_ENABLED',
                  label: '启用 Observer 同步',
                  kind: 'switch',
                  hint: '启用后，群组和消息将同步到 Observer 服务器',
                },
              ]}
              values={{
                OBSERVER_API_URL,
                OBSERVER_API_KEY: form.ready ? (OBSERVER_API_KEY_configured ? '已配置' : '未配置') : '',
                OBSERVER_ENABLED,
              }}
              onChange={form.change}
              disabled={!form.ready || save.busy}
            />
            <Button
              type="submit"
              loading={save.busy}
              disabled={!form.ready || save.busy}
              className="self-start"
            >
              {!save.busy && <Save aria-hidden="true" className="size-4" />}
              {save.busy ? '保存中...' : '保存配置'}
            </Button>
          </FormSection>
        </form>
        <DirectionAKeyPanel />
        <CallbackKeyPanel />
      </AdminPage>
    </LoadingCover>
  );
}
