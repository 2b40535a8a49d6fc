/*
 * Draws the card of store skills installed for the current team and lets each of them be
 * uninstalled. The list, the running operations and the failures all come from the one record
 * behind `useInstalledSkills`. `removal` asks first and then calls `uninstallSkill`, which writes
 * the answer into that same record, so the rows redraw without a list kept here. Progress and
 * failures of the operations are left to `SkillOperations`.
 */
import { useChatText, useOpenChat } from '../../chat/view/openChat';
import { drawEach } from '../../core/ui/controls/Boundary';
import { Button } from '../../core/ui/controls/Button';
import { Card } from '../../core/ui/controls/Card';
import { useLeaveGuard } from '../../core/ui/controls/leaveGuards';
import { Notice } from '../../core/ui/controls/Notice';
import { useAction } from '../../core/ui/controls/useAction';
import { ask } from '../../core/ui/dialogs/browserDialogs';
import { LoadFailure } from '../../core/ui/loading/LoadFailure';
import { LoadingLine } from '../../core/ui/loading/LoadingLine';
import { SkillBadge } from './SkillBadge';
import { SkillOperations } from './SkillOperations';
import { uninstallSkill, useInstalledSkills } from './skillStore';
import { type InstalledSkill, skillOrigin, storeFailure } from './skills';

/** The skills that came from the store, until there is none. */
export function InstalledSkills() {
  const t = useChatText();
  const { teamId, language } = useOpenChat().channel;
  // `isError` counts only while there is no `state`: once a list has been read, a later failed
  // read leaves it on screen and shows no load failure.
  const { data: state, isError, refetch } = useInstalledSkills(teamId);
  // Takes the whole skill, not just its slug, because the question needs the name and the request
  // needs the slug.
  const removal = useAction(({ slug }: InstalledSkill) => uninstallSkill(teamId, slug), {
    ask: ({ name }) => t(`Uninstall "${name}"?`, `卸载「${name}」？`),
    confirm: ask,
    failure: (error) => storeFailure(error, t, t('Could not uninstall. Please retry.', '没能卸载，请重试。')),
  });
  useLeaveGuard(removal.busy);
  // An undefined `state` goes on to the loading or failure line. A failure alone keeps the card
  // too: with no skills, nothing pending and one failed entry, it shows "None yet." above the
  // notice. This return has to stay below the hooks, which must run on every render.
  if (state && !state.skills.length && !state.pending.length && !state.failed.length) return null;
  // `pending` holds the arguments of the running call, so its first entry is the skill being
  // removed, and only that row's button shows as loading.
  const removed = removal.pending?.[0].slug;
  return (
    <Card as="section" className="flex flex-col gap-4 text-sm">
      <h4 className="text-[15px] font-semibold">{t('Installed from the store', '从商店安装的技能')}</h4>
      {!state && !isError && <LoadingLine>{t('Loading…', '读取中…')}</LoadingLine>}
      {!state && isError && (
        <LoadFailure language={language} onRetry={refetch}>
          {t('Could not load the installed skills.', '没能读取已安装的技能。')}
        </LoadFailure>
      )}
      {state && !state.skills.length && !state.pending.length && (
        <p className="text-kv-muted">{t('None yet.', '还没有。')}</p>
      )}
      {state && state.skills.length > 0 && (
        <ul className="-my-3 divide-y divide-kv-hair">
          {drawEach(state.skills, (skill) => {
            // Finds an install as well as an uninstall of this skill; both block the button, but
            // only an uninstall adds the "Uninstalling…" text.
            const operation = state.pending.find(({ slug }) => slug === skill.slug);
            // A running removal blocks every row, an operation only its own. The button is marked
            // with `aria-disabled`, which does not stop clicks, so its handler has to test this
            // value again.
            const isBlocked = removal.busy || !!operation;
            return (
              <li key={skill.slug} className="flex items-center justify-between gap-4 py-3">
                <div className="min-w-0">
                  <p className="flex flex-wrap items-center gap-x-2.5 gap-y-1 font-medium">
                    <span className="wrap-anywhere">{skill.name}</span>
                    <SkillBadge {...skill} />
                  </p>
                  <p className="mt-0.5 text-[13px] wrap-anywhere text-kv-muted">
                    {skillOrigin(skill, t)}
                    {operation?.action === 'uninstall' && t(' · Uninstalling…', ' · 正在卸载…')}
                  </p>
                </div>
                <Button
                  variant="outline"
                  size="sm"
                  className="shrink-0"
                  loading={removed === skill.slug}
                  aria-disabled={isBlocked}
                  onClick={() => !isBlocked && removal.run(skill)}
                >
                  {t('Uninstall', '卸载')}
                </Button>
              </li>
            );
          })}
        </ul>
      )}
      {state && <SkillOperations state={state} />}
      {removal.error && <Notice>{removal.error}</Notice>}
    </Card>
  );
}
