/*
 * Draws one space as a card: its name and facts or the form to rename it, a warning before it is
 * disbanded, its description, a member count or token usage, and the ways to enter, leave or end
 * it. SpaceCard keeps no renaming state itself: the caller says whether the form is open, and both
 * the pencil in Identity and the closing form answer through onRename. The viewer's role in the
 * space decides whether the last button disbands or leaves, and that action names the shared list
 * of spaces as what to reload.
 */
import { LogOut, MessageCircle, Pencil, Trash2 } from 'lucide-react';
import type { TeamGroup } from '../../chat/model/records';
import { isPrivateAgentTeam } from '../../chat/model/spaces';
import { apiClient } from '../../core/api/clients';
import { reason } from '../../core/api/errors';
import { path } from '../../core/api/path';
import { chatAddress } from '../../core/session/chatAddress';
import { useText, useUiLanguage } from '../../core/session/language';
import { buttonClasses, IconButton } from '../../core/ui/controls/Button';
import { Badge, Card } from '../../core/ui/controls/Card';
import { Notice } from '../../core/ui/controls/Notice';
import { AiAvatar } from '../../core/ui/controls/pictures';
import { ScreenLink } from '../../core/ui/controls/ScreenLink';
import { useAction } from '../../core/ui/controls/useAction';
import { dismissCountdown } from '../../core/ui/dialogs/dismissCountdown';
import { notify } from '../../core/ui/dialogs/notify';
import { useArrival } from '../../core/ui/focus/useArrival';
import { formatDate } from '../../core/ui/texts/dates';
import { RenameSpace } from './RenameSpace';
import { SpaceUsageLine } from './SpaceUsageLine';
import { spacesKey } from './spaces';

interface SpaceCardProps {
  space: TeamGroup;
  /**
   * The time that the disband countdown is reckoned from; SpaceCard reads no clock itself.
   */
  now: number;
  /** The user was led here. */
  arrival: object | undefined;
  /** Its name and description are being changed. */
  renaming: boolean;
  /**
   * Called with true by the pencil and with false when the form closes. The caller has to pass the
   * new value back as renaming, or the card stays as it is.
   */
  onRename: (open: boolean) => void;
}

/**
 * A private agent space shows no member count, and shows its token usage only while active, so a
 * disbanded one asks for none. For other spaces a memberCount of 0 is still drawn, as in 0/10
 * members; undefined hides the line.
 */
export function SpaceCard({ space, now, arrival, renaming, onRename }: SpaceCardProps) {
  const t = useText();
  // The ref goes with tabIndex -1, which lets code focus the article without making it a stop for
  // the Tab key.
  const place = useArrival<HTMLDivElement>(arrival);
  // An empty result hides the warning. The Extend link in Actions goes by space.scheduledDismissAt
  // instead, so the two are decided separately.
  const countdown = dismissCountdown(space.scheduledDismissAt, now);
  return (
    <Card
      as="article"
      ref={place}
      tabIndex={-1}
      aria-label={space.name}
      className="flex scroll-mt-20 flex-col gap-4"
    >
      <div className="flex items-start gap-3">
        <AiAvatar size={48} />
        {renaming ? (
          <RenameSpace space={space} onClose={() => onRename(false)} />
        ) : (
          <Identity space={space} onRename={() => onRename(true)} />
        )}
      </div>
      {countdown && (
        <Notice tone="warning">
          {t(
            `This space will be disbanded in ${countdown}. All chat history is cleared after that, so back up early.`,
            `该空间将在 ${countdown} 后自动解散，解散后聊天记录会被清空，请提前备份。`,
          )}
        </Notice>
      )}
      <p className="line-clamp-2 text-sm break-words text-kv-body">
        {space.description || t('No description', '暂无描述')}
      </p>
      {!isPrivateAgentTeam(space) && space.memberCount !== undefined && (
        <p className="text-[13px] text-kv-muted">
          {t(
            `${space.memberCount}/${space.maxMembers} members`,
            `${space.memberCount}/${space.maxMembers} 位成员`,
          )}
        </p>
      )}
      {isPrivateAgentTeam(space) && space.status === 'active' && <SpaceUsageLine spaceId={space.id} />}
      <Actions space={space} />
    </Card>
  );
}

interface IdentityProps {
  space: TeamGroup;
  onRename: () => void;
}

/** Whose space it is, of which kind, and how it does. */
function Identity({ space, onRename }: IdentityProps) {
  const t = useText();
  const language = useUiLanguage();
  // Any role but 'owner', a missing one too, reads as invited and gets no pencil.
  const owned = space.role === 'owner';
  // Kind and origin are always given; the later entries are false or empty when they don't apply,
  // and filter(Boolean) drops them before the join. An owned private space from a task, with no
  // creation date, reads "Private space · Created by me · System created", without stray dots.
  const facts = [
    isPrivateAgentTeam(space) ? t('Private space', '私人空间') : t('Multi-agent group', '多 Agent 群'),
    owned ? t('Created by me', '我创建的') : t('Invited', '受邀加入'),
    space.teamSource === 'task' && t('System created', '系统创建'),
    space.hireSource === 'hire' && t('Skill hire', '技能雇佣'),
    space.createdAt && `${t('Created', '创建于')} ${formatDate(space.createdAt, language === 'zh')}`,
  ];
  return (
    <div className="min-w-0 flex-1">
      <div className="flex items-start justify-between gap-1">
        <h3 className="min-w-0 pt-1 break-words">{space.name}</h3>
        {owned && (
          <IconButton size={32} label={t('Edit name and description', '编辑名称和描述')} onClick={onRename}>
            <Pencil aria-hidden="true" className="size-4" />
          </IconButton>
        )}
      </div>
      <div className="my-1.5 flex flex-wrap gap-1.5">
        {space.status === 'active' ? (
          <Badge tone="ok">{t('Active', '使用中')}</Badge>
        ) : (
          <Badge tone="error">{t('Disbanded', '已解散')}</Badge>
        )}
        {isPrivateAgentTeam(space) && typeof space.agentOnline === 'boolean' && (
          <Badge dot tone={space.agentOnline ? 'ok' : 'neutral'}>
            {space.agentOnline ? t('Agent online', 'Agent 在线') : t('Agent offline', 'Agent 离线')}
          </Badge>
        )}
      </div>
      <p className="text-[13px] text-kv-muted">{facts.filter(Boolean).join(' · ')}</p>
    </div>
  );
}

/**
 * The chat link is offered whatever the status of the space. The last button stands for one of two
 * actions, and its request, question, failure text, label, icon and variant all follow owned, so
 * they have to be changed together.
 */
function Actions({ space }: { space: TeamGroup }) {
  const t = useText();
  const owned = space.role === 'owner';
  // Such spaces get no button to leave or disband, not even for their owner. Identity names the
  // same two sources in its facts.
  const madeByPlatform = space.teamSource === 'task' || space.hireSource === 'hire';
  // An owner deletes the group, anyone else calls leave on it. The reload names spacesKey because
  // useSpaces reads the list under that key; with another key the list would go on showing the
  // space.
  const ending = useAction(
    () =>
      owned
        ? apiClient.delete(path`/team-groups/${space.id}`)
        : apiClient.act(path`/team-members/${space.id}/leave`),
    {
      // Only the owner's question warns of the chat history, since leaving doesn't disband the
      // space.
      ask: () =>
        owned
          ? t(
              'Disband this space? Its chat history will be cleared.',
              '确定解散这个空间吗？聊天记录会被清空。',
            )
          : t('Leave this space?', '确定退出这个空间吗？'),
      failure: (error) =>
        reason(
          error,
          owned
            ? t('Could not disband the space.', '无法解散空间。')
            : t('Could not leave the space.', '无法退出空间。'),
        ),
      report: notify,
      reloads: [spacesKey],
    },
  );
  // The button holds only an icon, so this text is what tells the action in words.
  const label = owned ? t('Disband space', '解散空间') : t('Leave space', '退出空间');
  return (
    <div className="mt-auto flex flex-wrap items-center gap-2">
      <ScreenLink to={chatAddress(space.id)} className={buttonClasses('primary', 'sm')}>
        <MessageCircle aria-hidden="true" className="size-4" />
        {t('Open chat', '进入聊天')}
      </ScreenLink>
      {space.scheduledDismissAt && (
        <ScreenLink
          to={chatAddress(space.id)}
          title={t('Extend disband time', '延长解散时间')}
          className={buttonClasses('secondary', 'sm')}
        >
          {t('Extend', '延长')}
        </ScreenLink>
      )}
      {!madeByPlatform && (
        <IconButton
          size={36}
          label={label}
          variant={owned ? 'danger-outline' : 'outline'}
          disabled={ending.busy}
          onClick={() => ending.run()}
          className="ml-auto"
        >
          {owned ? (
            <Trash2 aria-hidden="true" className="size-4" />
          ) : (
            <LogOut aria-hidden="true" className="size-4" />
          )}
        </IconButton>
      )}
    </div>
  );
}
