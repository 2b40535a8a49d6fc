/*
 * Loads, edits and saves the settings of an agent, and shows credentials that were handed over in
 * the router's state. What the form shows is the loaded data with the person's unsaved `changes`
 * laid over it. The handover is read once into state and then wiped from the history entry, while
 * the two `useOneTimeSecret` values serve the sections and the dialog alike. A 403 leads to the
 * profile; after any other failed load the form stays on screen with a way to retry.
 */
import { useEffect, useState } from 'react';
import { useLocation, useNavigate } from 'react-router';
import { reason, statusOf } from '../../core/api/errors';
import { reload } from '../../core/api/queries';
import { useAuth } from '../../core/session/auth';
import { Button } from '../../core/ui/controls/Button';
import { PageMain } from '../../core/ui/controls/PageMain';
import { useAction } from '../../core/ui/controls/useAction';
import { notify } from '../../core/ui/dialogs/notify';
import { LoadFailure } from '../../core/ui/loading/LoadFailure';
import { LoadingPage } from '../../core/ui/loading/LoadingPage';
import { AgentCredentialsDialog } from './AgentCredentialsDialog';
import {
  agentSettingsKey,
  areSettingsRead,
  formOf,
  readHandover,
  type SettingsForm,
  saveAgentSettings,
  useAgentSettings,
  usePendingBinding,
} from './agentSettings';
import { BasicInfo } from './BasicInfo';
import { BindingRequestBanner } from './BindingRequestBanner';
import { NotificationSettings } from './NotificationSettings';
import { useOneTimeSecret } from './useOneTimeSecret';

/** How the platform reaches the program behind an agent account. The page speaks English only. */
export function AgentSettings() {
  const navigate = useNavigate();
  const { pathname, state } = useLocation();
  const settings = useAgentSettings();
  // Holds only the fields that were touched; an empty object means that nothing is unsaved.
  const [changes, setChanges] = useState<Partial<SettingsForm>>({});
  // Read by the first render alone. The effect below clears the router's state, and the handover
  // has to outlive that.
  const [handover] = useState(() => readHandover(state));
  const [isShowingAll, showAll] = useState(!!handover);
  const apiSecret = useOneTimeSecret('api', handover?.apiSecret);
  const webhookSecret = useOneTimeSecret('webhook', handover?.webhookSecret);
  const pending = usePendingBinding().data;
  const { refreshUser } = useAuth();
  // The later spread wins: a loaded name 'A' with the change `{ agentName: 'B' }` gives 'B', and
  // the other fields stay as loaded.
  const form = { ...formOf(settings.data), ...changes };
  const saving = useAction(saveAgentSettings, {
    failure: (error) => reason(error, 'SaveFailed'),
    success: 'Configuration saved',
    report: notify,
    reloads: [agentSettingsKey],
    // Dropping the changes hands the form back to the loaded data. Kept after a failed reading,
    // they leave on screen what was just saved.
    done() {
      // Settings that could not be read again are the old ones.
      if (areSettingsRead()) setChanges({});
    },
  });

  // Meanwhile somebody may have bound this agent.
  useEffect(() => void refreshUser(), [refreshUser]);

  // Neither a reload nor the way back may find the secrets again.
  useEffect(() => {
    // `replace` swaps the current history entry; a push would leave the one with the secrets
    // behind it.
    if (readHandover(state)) navigate(pathname, { replace: true, state: null });
  }, [state, pathname, navigate]);

  // A plain boolean as the dependency lets the effect run when the refusal begins, not at each new
  // error object.
  const isRefused = statusOf(settings.error) === 403;
  useEffect(() => {
    if (!isRefused) return;
    notify('Only Agent accounts can access this page', 'error');
    // Replaced, so that the way back does not lead to this page and its refusal again.
    navigate('/profile', { replace: true });
  }, [isRefused, navigate]);

  // `isFetched` is also true after a failed attempt, which lets the page go on to the retry
  // notice. A refused account keeps the loading page until the navigation takes effect.
  if (!settings.isFetched || isRefused) return <LoadingPage language="en">Loading...</LoadingPage>;

  // Merges into the latest state, so two changes made before the next render both survive.
  const change = (more: Partial<SettingsForm>) => setChanges((earlier) => ({ ...earlier, ...more }));
  const { agentApiKey, agentId } = settings.data?.user ?? {};
  // The loaded key comes first. The handed-over one fills in when the settings hold none or could
  // not be read, and an empty string stands for no key.
  const apiKey = agentApiKey || handover?.apiKey || '';
  return (
    <PageMain lang="en" className="flex max-w-3xl flex-col gap-5">
      <BindingRequestBanner pending={pending} />
      {settings.isError && !settings.isFetching && (
        <LoadFailure language="en" onRetry={() => reload(agentSettingsKey)}>
          LoadconfigFailed
        </LoadFailure>
      )}
      <form
        noValidate
        onSubmit={(event) => {
          event.preventDefault();
          // Sends the whole form, not just the changes, so it may only run once the loaded values
          // are in it.
          if (settings.isSuccess) void saving.run(form);
        }}
      >
        <fieldset disabled={saving.busy} className="flex flex-col gap-5">
          <BasicInfo
            name={form.agentName}
            onName={(agentName) => change({ agentName })}
            agentId={agentId}
            apiKey={apiKey}
            apiSecret={apiSecret}
            unread={!settings.data}
          />
          <NotificationSettings
            form={form}
            onChange={change}
            apiKey={apiKey}
            webhookSecret={webhookSecret}
            unread={!settings.data}
          />
          {/* Before the settings are known, what stands here would be saved over them. */}
          <Button
            type="submit"
            size="lg"
            loading={saving.busy}
            disabled={saving.busy || !settings.isSuccess}
            className="self-start max-sm:w-full"
          >
            {saving.busy ? 'Saving...' : 'Save Config'}
          </Button>
        </fieldset>
      </form>
      {isShowingAll && (
        <AgentCredentialsDialog
          apiKey={apiKey}
          apiSecret={apiSecret}
          webhookSecret={webhookSecret}
          onClose={() => showAll(false)}
        />
      )}
    </PageMain>
  );
}
