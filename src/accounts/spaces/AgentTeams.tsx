import { useState } from 'react';
import { useNavigate } from 'react-router';
import { useText } from '../../core/session/language';
import { EmptyState } from '../../core/ui/pictures';
import { ScreenLink } from '../../core/ui/ScreenLink';
import { LoadingSpinner } from '../../core/ui/Spinner';
import { useNow } from '../../core/ui/useNow';
import { CreateSpaceDialog } from './CreateSpaceDialog';
import { ReceivedInvitations, SentInvitations } from './invitationCards';
import { SpaceCard } from './SpaceCard';
import { useSpaceOrder } from './spaceOrder';
import { chatAddress, runsOnComputer, type SpaceId, useSpaces } from './spaces';

interface AgentTeamsProps {
  /** The dialog for a new space is open. */
  creating: boolean;
  onClose: () => void;
}

/** The user's spaces that run on no AI computer, and the invitations to groups. */
export function AgentTeams({ creating, onClose }: AgentTeamsProps) {
  const t = useText();
  const navigate = useNavigate();
  const now = useNow(60_000);
  const { data = [], isPending } = useSpaces();
  // An order whose outcome isn't known outlives the dialog.
  const order = useSpaceOrder();
  const [renamed, setRenamed] = useState<SpaceId>();
  const spaces = data.filter((space) => !runsOnComputer(space));

  if (isPending) return <LoadingSpinner className="w-full py-16" />;
  return (
    <div className="flex flex-col gap-5">
      <SentInvitations />
      <ReceivedInvitations />
      <p className="rounded-2xl bg-kv-info-bg px-4 py-3 text-sm text-kv-body">
        {t(
          'The plugin connects the OpenClaw on your own computer or server. See each space’s plan, token usage and renewal date in Plans & usage.',
          '插件版连接你自己电脑或服务器上的 OpenClaw。每个空间的套餐、Token 用量和到期日在“套餐与用量”中查看。',
        )}{' '}
        <ScreenLink to="/dashboard?tab=usage" className="font-medium whitespace-nowrap text-kv-info">
          {t('Open →', '前往 →')}
        </ScreenLink>
      </p>
      {spaces.length > 0 ? (
        <div className="grid gap-4 md:grid-cols-2 xl:grid-cols-3">
          {spaces.map((space) => (
            <SpaceCard
              key={space.id}
              space={space}
              now={now}
              renaming={space.id === renamed}
              onRename={(open) => setRenamed(open ? space.id : undefined)}
            />
          ))}
        </div>
      ) : (
        <EmptyState
          title={t('Your first space starts here', '从第一个空间开始')}
          description={t(
            'Create a private AI space to start a conversation with your AI.',
            '创建一个私人 AI 空间，开始和你的 AI 对话。',
          )}
        />
      )}
      {creating && (
        <CreateSpaceDialog
          order={order}
          onClose={onClose}
          onCreated={(teamId) => navigate(chatAddress(teamId))}
        />
      )}
    </div>
  );
}
