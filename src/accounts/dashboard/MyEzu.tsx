/*
 * Decides which version of the assistants the page shows, and tells its panel when to open the
 * dialog for a new one. The mode in the address, the availability and the counts of both versions
 * go into chooseWeniMode, and its answer selects the panel. The version buttons change the
 * address, not a state, so the choice survives a reload. Only the open dialog is kept here,
 * because the button for it stands outside the panels.
 */
import { Plus } from 'lucide-react';
import { useState } from 'react';
import { Navigate, useNavigate, useSearchParams } from 'react-router';
import { runsOnComputer } from '../../chat/model/spaces';
import { useAuth } from '../../core/session/auth';
import { useText } from '../../core/session/language';
import { useEmailGate } from '../../core/session/useEmailGate';
import { isAgentAccount } from '../../core/session/user';
import { Button } from '../../core/ui/controls/Button';
import { ChoiceButtons } from '../../core/ui/controls/ChoiceButtons';
import { LoadingLine } from '../../core/ui/loading/LoadingLine';
import { onDemand } from '../../core/ui/loading/onDemand';
import { useComputers } from '../computers/computers';
import { useSpaces } from '../spaces/spaces';
import type { SectionProps } from './availability';
import { VersionComparison } from './VersionComparison';
import { chooseWeniMode, type WeniMode } from './weniMode';

/**
 * Stands in while a panel's code is on its way.
 */
const loading = () => <LoadingLine />;
const PersonalAi = onDemand(() => import('../computers/PersonalAi'), 'PersonalAi', { loading });
const AgentTeams = onDemand(() => import('../spaces/AgentTeams'), 'AgentTeams', { loading });

/** The user's assistants in their two versions: on an AI computer, or as a plug-in of a runtime of the user's own. */
export function MyEzu({
  personalAiAvailable: available,
  pluginCreationAllowed: pluginAllowed,
}: SectionProps) {
  const t = useText();
  const navigate = useNavigate();
  const { user } = useAuth();
  const mayGoOn = useEmailGate();
  const [query] = useSearchParams();
  const spaces = useSpaces();
  // Enabled only by a plain true: as long as the availability is undefined, the computers are not
  // asked for.
  const computers = useComputers({ enabled: available === true });
  // Undefined means not known, which is not the same as 0. Spaces on a computer are left out of
  // the plugin count: of three spaces with one on a computer, two count. The version buttons show
  // these raw values, so an unknown count stays blank there.
  const counts = {
    pc: computers.data?.length,
    plugin: spaces.data?.filter((space) => !runsOnComputer(space)).length,
  };
  const wanted = query.get('mode');
  // May give no mode yet. Then the loading line takes the place of the panel, and neither the
  // create button nor the version buttons are drawn.
  const mode = chooseWeniMode({
    available,
    pluginAllowed,
    wanted,
    // What couldn't be counted counts as nothing, also while its version tries again.
    counts: {
      pc: counts.pc ?? (computers.isFetched ? 0 : undefined),
      plugin: counts.plugin ?? (spaces.isFetched ? 0 : undefined),
    },
  });

  // The version whose dialog for a new Weni is open, or opens as soon as the panel is there.
  const [creating, setCreating] = useState<WeniMode>();
  // Changing the version drops the dialog, so it doesn't open again when the user comes back. As
  // this happens while rendering, the reset takes effect before anything is painted.
  if (creating && creating !== mode) setCreating(undefined);

  const addressOf = (version: WeniMode) => {
    // Works on a copy, so the other parameters stay: '?mode=pc&x=1' becomes '?mode=plugin&x=1'.
    const next = new URLSearchParams(query);
    next.set('mode', version);
    return `?${next}`;
  };
  const versions: [WeniMode, string][] = [['pc', t('AI computer', 'AI 电脑版')]];
  if (pluginAllowed) versions.push(['plugin', t('Plugin', '插件版')]);
  // Holds back until the availability is known. Then an address that asks for the plugin version
  // while it isn't allowed is replaced by that of the computer version.
  const asksForClosed = available !== undefined && !pluginAllowed && wanted === 'plugin';

  async function create() {
    const question = t(
      'Please verify your email before creating an AI space. Verify now?',
      '创建 AI 空间前需要先验证邮箱，现在去验证吗？',
    );
    // The computer version opens its dialog without the email question; the plugin version waits
    // for the answer. If the user changes the version during that wait, the check above discards
    // the outdated one.
    if (mode === 'pc' || (await mayGoOn(question))) setCreating(mode);
  }

  // Goes as a child into whichever panel is shown, and is left out unless the AI computer is
  // available.
  const comparison = available && <VersionComparison />;
  return (
    <>
      {asksForClosed && <Navigate to={addressOf('pc')} replace />}
      <div className="flex flex-wrap items-center gap-4">
        <img src="/kovalo/ezu/ezu-smile.webp" alt="Weni" width={64} height={64} />
        <p className="min-w-48 flex-1 text-kv-body">
          {t(
            'Each Weni has its own conversations, memory and settings.',
            '你的每个 Weni 都有独立的对话、记忆和设置。',
          )}
        </p>
        {mode && (mode === 'pc' || !isAgentAccount(user)) && (
          <Button onClick={create}>
            <Plus aria-hidden="true" className="size-[18px]" />
            {mode === 'pc' ? t('Create Weni', '创建 Weni') : t('Create AI space', '创建 AI 空间')}
          </Button>
        )}
      </div>
      {available && mode && (
        <ChoiceButtons
          label={t('Choose a version', '切换版本')}
          options={versions.map(([version, label]) => [
            version,
            <>
              {label}
              <span className="min-w-5 rounded-full bg-kv-neutral-bg px-1.5 text-center text-xs leading-5 text-kv-muted empty:invisible">
                {counts[version]}
              </span>
            </>,
          ])}
          value={mode}
          onChange={(version) => navigate(addressOf(version))}
          className="mt-5"
        />
      )}
      {!mode && <LoadingLine />}
      {mode && (
        <div className="mt-6">
          {mode === 'pc' ? (
            <PersonalAi
              creating={creating === 'pc'}
              onCreating={(open) => setCreating(open ? 'pc' : undefined)}
              onUsePlugin={pluginAllowed ? () => navigate(addressOf('plugin')) : undefined}
            >
              {comparison}
            </PersonalAi>
          ) : (
            <AgentTeams creating={creating === 'plugin'} onClose={() => setCreating(undefined)}>
              {comparison}
            </AgentTeams>
          )}
        </div>
      )}
    </>
  );
}
