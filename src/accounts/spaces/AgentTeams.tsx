/*
 * Lists the user's spaces that don't run on a computer, along with invitations, and opens the
 * dialog that creates a new one. `AgentTeams` holds the paid list and hands it to `Spaces`, which
 * draws the cards. A finished order either leads straight to the chat of the new space or, when
 * its id is missing, goes by name into the paid list. `Spaces` then asks that list about each card
 * by name and about the time of the last successful load.
 */
import { type ReactNode, useState } from 'react';
import { useNavigate } from 'react-router';
import { runsOnComputer } from '../../chat/model/spaces';
import { chatAddress } from '../../core/session/chatAddress';
import { useText } from '../../core/session/language';
import { drawEach } from '../../core/ui/controls/Boundary';
import { EmptyState } from '../../core/ui/controls/EmptyState';
import { InSight } from '../../core/ui/controls/InSight';
import { Notice } from '../../core/ui/controls/Notice';
import { ScreenLink } from '../../core/ui/controls/ScreenLink';
import { LoadFailure } from '../../core/ui/loading/LoadFailure';
import { LoadingLine } from '../../core/ui/loading/LoadingLine';
import { useNow } from '../../core/ui/texts/useNow';
import { type PaidList, usePaidList } from '../usePaidList';
import { CreateSpaceDialog } from './CreateSpaceDialog';
import { ReceivedInvitations, SentInvitations } from './invitationCards';
import { SpaceCard } from './SpaceCard';
import { spacesKey, useSpaces } from './spaces';

interface AgentTeamsProps {
  /** The dialog for a new space is open. */
  creating: boolean;
  onClose: () => void;
  /** Stands below the spaces, once they are there. */
  children?: ReactNode;
}

/** The user's spaces that run on no AI computer, and the invitations to groups. */
export function AgentTeams({ creating, onClose, children }: AgentTeamsProps) {
  const navigate = useNavigate();
  const paid = usePaidList(spacesKey);
  return (
    <>
      <Spaces paid={paid}>{children}</Spaces>
      {creating && (
        <CreateSpaceDialog
          onClose={onClose}
          onCreated={(name, teamId) => {
            // With an id the user goes to the new chat, and neither `onClose` nor `onPaid` is
            // called.
            if (teamId) return navigate(chatAddress(teamId));
            onClose();
            // Without an id only the name is known, which is why `arrivalAt` below is asked by
            // `space.name`.
            paid.onPaid(name);
          }}
        />
      )}
    </>
  );
}

function Spaces({ paid, children }: { paid: PaidList; children: ReactNode }) {
  const t = useText();
  // One clock for all cards, so they reckon from the same moment.
  const now = useNow(60_000);
  // `isPending` holds until the first load succeeds or fails. `isLoadingError` means that load
  // failed and there is nothing to show; a failed later refresh keeps the old list on screen.
  const { data = [], dataUpdatedAt, isPending, isLoadingError, refetch } = useSpaces();
  // This text comes with its own retry button, so the general load failure further down is shown
  // only when it is absent.
  const unread = paid.unlessReadSince(dataUpdatedAt);
  // Holds a single id, so starting to rename one space ends the renaming of another.
  const [renamed, setRenamed] = useState<string>();
  // The empty state depends on this filtered list: a user whose spaces all run on a computer still
  // sees it.
  const spaces = data.filter((space) => !runsOnComputer(space));

  // Has to stay below the hooks, which must run in the same order on every render.
  if (isPending) return <LoadingLine />;
  return (
    <div className="flex flex-col gap-5">
      {unread && (
        <InSight>
          <LoadFailure onRetry={refetch}>{unread}</LoadFailure>
        </InSight>
      )}
      <SentInvitations />
      <ReceivedInvitations />
      <Notice tone="info">
        {t(
          'The plugin connects the OpenClaw on your own computer or server. See each space’s plan, token usage and renewal date in Plans & usage.',
          '插件版连接你自己电脑或服务器上的 OpenClaw。每个空间的套餐、Token 用量和到期日在“套餐与用量”中查看。',
        )}{' '}
        <ScreenLink
          to="/dashboard?tab=usage"
          className="font-medium whitespace-nowrap text-kv-info underline underline-offset-4"
        >
          {t('Open →', '前往 →')}
        </ScreenLink>
      </Notice>
      <h2 className="sr-only">{t('My spaces', '我的空间')}</h2>
      {spaces.length > 0 ? (
        <div className="grid gap-4 lg:grid-cols-2 2xl:grid-cols-3">
          {drawEach(spaces, (space) => (
            <SpaceCard
              key={space.id}
              space={space}
              now={now}
              arrival={paid.arrivalAt(space.name)}
              renaming={space.id === renamed}
              onRename={(open) => setRenamed(open ? space.id : undefined)}
            />
          ))}
        </div>
      ) : isLoadingError ? (
        !unread && (
          <LoadFailure onRetry={refetch}>
            {t('Unable to load spaces. Please retry.', '暂时无法加载空间，请重试。')}
          </LoadFailure>
        )
      ) : (
        <EmptyState
          title={t('Your first space starts here', '从第一个空间开始')}
          description={t(
            'Create a private AI space to start a conversation with your AI.',
            '创建一个私人 AI 空间，开始和你的 AI 对话。',
          )}
        />
      )}
      {children}
    </div>
  );
}
