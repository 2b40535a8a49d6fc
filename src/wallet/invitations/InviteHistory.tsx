/*
 * Lists the friends who registered with the user's code, one row for each usable record, with
 * name, date and the state of the reward. The wording comes from rewardStatusCopy, which also says
 * whether the cards still wait for the user's own AI computer; that flag alone decides whether a
 * row offers a link to get one. Without records an empty state appears instead.
 */
import { recordsIn } from '../../core/records';
import { useLanguage, useText } from '../../core/session/language';
import { Avatar } from '../../core/ui/controls/Avatar';
import { drawEach } from '../../core/ui/controls/Boundary';
import { buttonClasses } from '../../core/ui/controls/Button';
import { Card } from '../../core/ui/controls/Card';
import { EmptyState } from '../../core/ui/controls/EmptyState';
import { ScreenLink } from '../../core/ui/controls/ScreenLink';
import { formatDate } from '../../core/ui/texts/dates';
import type { InviteListEntry } from './invitations';
import { rewardStatusCopy } from './rewardStatus';

/** Who registered with the user's code, and what has become of the reward. */
export function InviteHistory({ entries }: { entries: InviteListEntry[] | undefined }) {
  const t = useText();
  // entries is undefined when the friends part of the query is missing; from here on there is an
  // array to count and draw, so that case ends in the empty state.
  const rows = recordsIn<InviteListEntry>(entries);
  return (
    <Card as="section">
      <h2>{t('Invitation history', '邀请记录')}</h2>
      {rows.length === 0 && (
        <EmptyState
          description={t(
            'No invitations yet. Your invitation history will appear here.',
            '还没有邀请记录，邀请成功后会显示在这里。',
          )}
        />
      )}
      <ul className="mt-2 divide-y divide-kv-hair">
        {drawEach(rows, (entry) => (
          <Friend key={entry.id} entry={entry} />
        ))}
      </ul>
    </Card>
  );
}

/**
 * Draws one friend. Everything in the entry but its id may be missing, so each part is read with a
 * fallback or an optional chain.
 */
function Friend({ entry: { invitee, createdAt, pacReward } }: { entry: InviteListEntry }) {
  const t = useText();
  // rewardStatusCopy and formatDate are plain functions that can't read the language from a hook,
  // so it is passed to them.
  const { language } = useLanguage();
  // pending is true for the status pending_inviter_computer and false for granted, skipped or
  // missing rewards.
  const { text, pending } = rewardStatusCopy(pacReward, language);
  // The date is the friend's own registration where known, else that of the entry. An empty name
  // gives the avatar a question mark, because || also replaces the empty string.
  return (
    <li className="flex flex-wrap items-center justify-between gap-x-6 gap-y-2 py-4 last:pb-0">
      <div className="flex min-w-0 items-center gap-3">
        <Avatar name={invitee?.username || '?'} size={40} />
        <div className="min-w-0">
          <p className="font-medium wrap-anywhere">{invitee?.username}</p>
          <p className="text-[13px] text-kv-muted">
            {formatDate(invitee?.createdAt ?? createdAt, language === 'zh')}
          </p>
        </div>
      </div>
      <div className="flex flex-wrap items-center gap-x-4 gap-y-2 text-sm text-kv-body max-sm:pl-13 sm:max-w-lg sm:justify-end sm:text-right">
        <p className="text-balance wrap-anywhere">{text}</p>
        {pending && (
          <ScreenLink to="/my-weni?mode=pc" className={buttonClasses('outline', 'sm')}>
            {t('Get an AI computer', '开通 AI 电脑')}
          </ScreenLink>
        )}
      </div>
    </li>
  );
}
