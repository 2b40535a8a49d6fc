/*
 * Draws the invitation screen in two settings: as a page of its own with an h1, and as a section
 * with an h2 below another page's heading. Both go through one component, which runs a single
 * query for code, friends and config, and shows a spinner until that query has finished once.
 * After that it draws whatever arrived: missing parts become fallback figures, and a notice with a
 * retry stands above them. The code and the link each get a box with a copy button, and the
 * friends' list goes on to the history below.
 */
import { Award, Check, Copy, Gift, UserPlus, Users } from 'lucide-react';
import { Navigate } from 'react-router';
import { reload } from '../../core/api/queries';
import { useAuth } from '../../core/session/auth';
import { useText } from '../../core/session/language';
import { isAgentAccount } from '../../core/session/user';
import { Button } from '../../core/ui/controls/Button';
import { Badge, Card } from '../../core/ui/controls/Card';
import { mergeClasses } from '../../core/ui/controls/mergeClasses';
import { useCopy } from '../../core/ui/controls/useCopy';
import { LoadFailure } from '../../core/ui/loading/LoadFailure';
import { LoadingSpinner } from '../../core/ui/loading/Spinner';
import { Figure } from '../Figure';
import { WalletMain } from '../WalletMain';
import { InviteHistory } from './InviteHistory';
import { invitationsKey, useInvitations } from './invitations';

/** The invitations on a page of their own. */
export const InvitePage = () => (
  <WalletMain>
    <Invitations Title="h1" />
  </WalletMain>
);

/** The invitations below the heading of another page. */
export const Invite = () => <Invitations Title="h2" />;

/** The user's code and link, what they have earned, and who came with them. */
function Invitations({ Title }: { Title: 'h1' | 'h2' }) {
  // The hooks stand above the early return because React needs them called in the same order on
  // every render.
  const t = useText();
  const { user } = useAuth();
  const isAgent = isAgentAccount(user);
  // Without a user, or for an agent account, the query is disabled and sends nothing of its own
  // accord.
  const { data, isFetched, isFetching } = useInvitations(user !== null && !isAgent);
  // isFetched also turns true after a failed first load, so a failure goes on to the page and its
  // retry instead of spinning forever. An agent gets the spinner only while Navigate swaps the
  // address; with replace, the Back button doesn't lead here again.
  if (isAgent || !isFetched) {
    return (
      <div role="status" aria-label={t('Loading…', '正在加载…')} className="flex justify-center py-24">
        {isAgent && <Navigate to="/agent/settings" replace />}
        <LoadingSpinner />
      </div>
    );
  }

  // After a failure data may be undefined, and a part the server declined is undefined by itself.
  // The empty object lets each of the three be tested separately further down.
  const { code, friends, config } = data ?? {};
  // invited gets no default here on purpose: a 0 at this point would hide the code's own
  // inviteCount in the next step.
  const { invited, activated = 0, grantedCards = 0, pendingCards = 0 } = friends?.stats ?? {};
  // The ?? chain passes over missing values but keeps a real zero: with invited missing and
  // inviteCount 3 the figure is 3, with invited 0 it stays 0. In the same way 4 granted and 2
  // pending cards show as 6, and remainingUses shows 10 only when it is missing. The labels serve
  // as React keys below, so they must differ from each other.
  const figures = [
    [UserPlus, invited ?? code?.inviteCount ?? 0, t('People invited', '已邀请人数')],
    [Award, activated, t('Friends who activated an AI computer', '已开通 AI 电脑人数')],
    [Gift, grantedCards + pendingCards, t('Cards earned (including pending)', '已获得卡数（含待发放）')],
    [Users, code?.remainingUses ?? 10, t('Invitations left this month', '本月剩余邀请次数')],
  ] as const;
  // The failure notice appears when even one of the three parts is missing, but not during a
  // fetch, so pressing retry takes it away until the new result is in. Retrying reloads by
  // invitationsKey, which covers all three requests, since they share one query.
  return (
    <div className="flex max-w-4xl flex-col gap-5">
      <header className="max-w-3xl">
        <Title>{t('Invite friends', '邀请好友')}</Title>
        <p className="text-kv-body">
          {t(
            'Share Kovalo with someone who wants a Personal AI of their own.',
            '把 Kovalo 分享给想拥有自己 AI 的朋友。',
          )}
        </p>
        <p className="mt-2 text-sm text-balance text-kv-muted">
          {t(
            'A friend registers with your code and their AI computer first comes online (any plan): you earn 2 weekly reset cards, valid for 30 days from delivery. If you have no AI computer, your cards wait until your first one is online.',
            '好友用你的邀请码注册，任意套餐的 AI 电脑首次上线后，你得 2 张周重置卡，发放后 30 天内有效。你还没有 AI 电脑时先记为待发放，第一台上线后自动发卡。',
          )}
        </p>
      </header>
      {!(code && friends && config) && !isFetching && (
        <LoadFailure onRetry={() => reload(invitationsKey)}>
          {t(
            'Unable to load your invitations. Some of what you see below is missing.',
            '暂时无法加载邀请信息，以下内容不完整。',
          )}
        </LoadFailure>
      )}
      <Card as="section" aria-label={t('Invite rewards', '邀请奖励')}>
        <div className="flex flex-wrap items-center gap-x-4 gap-y-2">
          <Badge tone="info">
            <Gift aria-hidden="true" className="mr-1 inline size-3.5 align-[-2px]" />
            {t('Invite rewards', '邀请奖励')}
          </Badge>
          <p className="flex flex-wrap items-baseline gap-x-2">
            <strong className="text-2xl font-semibold tabular-nums">+{config?.pacReward?.cards ?? 2}</strong>
            <span className="text-sm text-kv-body">
              {t('weekly reset cards · valid for 30 days', '张周重置卡 · 30 天有效')}
            </span>
          </p>
        </div>
        <div className="mt-5 grid gap-3 sm:grid-cols-2">
          <Shared
            name={t('Your invitation code', '你的邀请码')}
            value={code?.invite_code}
            action={t('Copy code', '复制邀请码')}
            className="font-mono"
          />
          <Shared
            name={t('Invitation link', '邀请链接')}
            value={code?.inviteUrl}
            action={t('Copy link', '复制链接')}
          />
        </div>
      </Card>
      <dl className="grid grid-cols-2 gap-3 lg:grid-cols-4">
        {figures.map(([Icon, count, label]) => (
          <Figure
            key={label}
            Icon={Icon}
            label={label}
            className="flex flex-col justify-between border border-kv-line bg-white"
          >
            {count}
          </Figure>
        ))}
      </dl>
      <InviteHistory entries={friends?.list} />
    </div>
  );
}

/**
 * The props of one copy box.
 */
interface SharedProps {
  name: string;
  /**
   * Undefined when the code part didn't arrive; the box then shows a waiting text and its button
   * is disabled. An empty string is treated the same.
   */
  value: string | undefined;
  /** What the button says. */
  action: string;
  /**
   * Styles the value itself, not the box; the code uses it for a monospaced font.
   */
  className?: string;
}

/** Something to give to friends, with a button that copies it. */
function Shared({ name, value, action, className }: SharedProps) {
  const t = useText();
  // Each box calls the hook for itself, and the three results steer its icon, its button text and
  // its messages.
  const { copy, copied, failed } = useCopy();
  // The capital letter matters: JSX takes a lowercase tag for an HTML element and wouldn't draw
  // the chosen component.
  const Icon = copied ? Check : Copy;
  // The value is cut off when it is too long, so the title attribute carries it in full. The
  // hidden status element is always mounted and only its text changes, because screen readers
  // announce changes inside a live region more reliably than a region that has just been added.
  // The check of value inside onClick also narrows its type to string for copy.
  return (
    <div className="flex min-w-0 flex-col items-start rounded-2xl bg-kv-soft p-4">
      <p className="text-sm text-kv-muted">{name}</p>
      <p title={value} className={mergeClasses('mt-1 mb-3 max-w-full truncate', className)}>
        {value || t('Generating…', '生成中…')}
      </p>
      <Button variant="outline" size="sm" disabled={!value} onClick={() => value && copy(value)}>
        <Icon aria-hidden="true" className="size-4" />
        {copied ? t('Copied', '已复制') : action}
      </Button>
      <span role="status" className="sr-only">
        {copied && t('Copied', '已复制')}
      </span>
      {failed && (
        <p role="alert" className="mt-2 text-[13px] text-kv-err">
          {t('Copy failed; please copy manually', '复制失败，请手动复制')}
        </p>
      )}
    </div>
  );
}
