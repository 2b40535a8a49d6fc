/*
 * Shows how the check of an invite code stands, in one box: a spinner while it runs, then the
 * inviter or the error text. The three fields of the invitation are drawn independently, but the
 * colours follow an order: an inviter wins over an error, and with neither the box stays neutral.
 * InvitedBy, the line with the name, is exported and can also stand without the box.
 */
import { CircleAlert, RefreshCw, ShieldCheck } from 'lucide-react';
import { useText } from '../core/session/language';
import { Avatar } from '../core/ui/controls/Avatar';
import { mergeClasses } from '../core/ui/controls/mergeClasses';
import type { Invitation, Inviter } from './invitation';

/** Who invites the new user, or what is wrong with the code, at the top of the form. */
export function InvitationStatus({ invitation: { inviter, checking, error } }: { invitation: Invitation }) {
  const t = useText();
  // The status role makes the box a polite live region, so a screen reader can announce the result
  // without the focus moving. An empty username gives the avatar a question mark.
  return (
    <div
      role="status"
      className={mergeClasses(
        'flex items-center gap-3 rounded-2xl px-4 py-3 text-sm',
        // As high as what it becomes.
        checking && 'min-h-21',
        inviter ? 'bg-kv-ok-bg text-kv-ok' : error ? 'bg-kv-err-bg text-kv-err' : 'bg-kv-soft text-kv-body',
      )}
    >
      {checking && (
        <>
          <RefreshCw aria-hidden="true" className="size-[18px] shrink-0 animate-spin" />
          {t('Verifying invite code…', '正在验证邀请码…')}
        </>
      )}
      {inviter && (
        <>
          <Avatar name={inviter.username || '?'} size={40} />
          <div className="min-w-0">
            <InvitedBy inviter={inviter} />
            <p className="mt-0.5 text-[13px]">
              {t(
                'Rewards apply to both of you after your first completed task.',
                '注册并完成首个任务后，双方都可获得奖励。',
              )}
            </p>
          </div>
        </>
      )}
      {error && (
        <>
          <CircleAlert aria-hidden="true" className="size-[18px] shrink-0" />
          {error}
        </>
      )}
    </div>
  );
}

/**
 * A long name without spaces still fits: min-w-0 lets the span shrink inside the flex row, and
 * break-words then wraps it.
 */
export function InvitedBy({ inviter }: { inviter: Inviter }) {
  const t = useText();
  return (
    <p className="flex items-center gap-1.5 font-medium">
      <ShieldCheck aria-hidden="true" className="size-4 shrink-0" />
      <span className="min-w-0 break-words">
        {t('Invited by', '邀请人')}: {inviter.username}
      </span>
    </p>
  );
}
