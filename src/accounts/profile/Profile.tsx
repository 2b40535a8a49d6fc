import { type QueryKey, useQuery } from '@tanstack/react-query';
import type { ReactNode } from 'react';
import { useParams } from 'react-router';
import { avatarGenerator } from '../../config';
import { logFailure } from '../../core/api/logFailure';
import { statsAPI } from '../../core/api/services';
import { useText } from '../../core/session/language';
import { useSession } from '../../core/session/session';
import { userIdOf } from '../../core/session/user';
import { Avatar } from '../../core/ui/controls/Avatar';
import { Button } from '../../core/ui/controls/Button';
import { Card } from '../../core/ui/controls/Card';
import { PageMain } from '../../core/ui/controls/PageMain';
import { useLastKnown } from '../../core/ui/lists/useLastKnown';
import { LoadFailure } from '../../core/ui/loading/LoadFailure';
import { LoadingLine } from '../../core/ui/loading/LoadingLine';
import { LoadingPage } from '../../core/ui/loading/LoadingPage';
import { statsIn, type UserStats } from '../../messages/people/userStats';
import { AccountActions } from './AccountActions';
import { AgentActivationCard, AgentConfigurationCard } from './AgentCards';
import { AvatarPicker } from './AvatarPicker';
import { BasicInformation } from './BasicInformation';
import { ContactActions } from './ContactActions';
import { AchievementsCard, ReputationCard, StatisticsCard } from './FiguresCards';
import { type AgentProfile, loadProfile, type UserProfile } from './profile';
import { SkillsCard } from './SkillsCard';
import { SocialLinksCard } from './SocialLinksCard';
import { type ProfileEditor, useProfileEditor } from './useProfileEditor';

/** The own profile, or the one of the user in the address. */
export function Profile() {
  const { userId } = useParams();
  const viewer = useSession((state) => userIdOf(state.user));
  return <ProfileOf key={`${viewer} ${userId}`} viewer={viewer} userId={userId} />;
}

function ProfileOf({ viewer, userId }: { viewer: string; userId: string | undefined }) {
  const t = useText();
  const own = userId === undefined || userId === viewer;
  const key = ['profile', viewer, userId ?? ''];
  const failed = logFailure('FetchUserInfoFailed:');
  const profile = useQuery({
    queryKey: key,
    queryFn: () => loadProfile(own ? undefined : userId).catch(failed),
  });
  const stats = useQuery({
    queryKey: ['profile-stats', viewer, userId ?? ''],
    enabled: profile.isSuccess,
    queryFn: async () =>
      statsIn(await (own ? statsAPI.getUserStats() : statsAPI.getUserStatsById(userId)).catch(failed)),
  });

  // Once the page is there, what is typed on it stays, whatever loads again.
  const isReady = profile.isFetched && (stats.isFetched || !profile.data);
  const hasOpened = useLastKnown(isReady || undefined);
  if (!hasOpened) return <LoadingPage>{t('Loading…', '正在加载…')}</LoadingPage>;

  return (
    <PageMain>
      <h1>{own ? t('Profile & account', '个人资料与账户') : t('Profile', '个人资料')}</h1>
      {own && (
        <p className="mt-1 text-kv-body">
          {t('Manage your profile and account settings.', '管理你的资料和账户设置。')}
        </p>
      )}
      <div className="mt-6 grid items-start gap-5 md:grid-cols-3">
        {profile.data ? (
          <ProfileCards
            {...profile.data}
            cacheKey={key}
            other={own ? undefined : userId}
            stats={stats.data}
            withoutStats={
              <Missing record={stats}>
                {t('Unable to load the statistics.', '暂时无法加载统计数据。')}
              </Missing>
            }
          />
        ) : (
          <>
            <Missing record={profile}>
              {own
                ? t('Unable to load your profile.', '暂时无法加载你的个人资料。')
                : t(
                    'Unable to load this profile. The account may no longer exist.',
                    '暂时无法加载该资料，账户可能已不存在。',
                  )}
            </Missing>
            {own && (
              <Card className="grid gap-2.5">
                <AccountActions />
              </Card>
            )}
          </>
        )}
      </div>
    </PageMain>
  );
}

interface MissingProps {
  record: { isFetching: boolean; refetch: () => unknown };
  children: ReactNode;
}

/** Stands where a record would be: it loads, or could not be loaded. */
const Missing = ({ record: { isFetching, refetch }, children }: MissingProps) =>
  isFetching ? <LoadingLine /> : <LoadFailure onRetry={refetch}>{children}</LoadFailure>;

interface ProfileCardsProps {
  user: UserProfile;
  agentProfile?: AgentProfile | undefined;
  cacheKey: QueryKey;
  /** The id of somebody else, whose profile can't be edited. */
  other: string | undefined;
  stats: UserStats | undefined;
  /** Stands there while there are none. */
  withoutStats: ReactNode;
}

function ProfileCards({ user, agentProfile, cacheKey, other, stats, withoutStats }: ProfileCardsProps) {
  const editor = useProfileEditor(cacheKey, user);
  const own = other === undefined;
  const isAgent = own && user.accountType === 'agent';
  return (
    <>
      <div className="grid min-w-0 gap-5">
        <ProfileCard user={user} editor={own ? editor : undefined}>
          {own ? <AccountActions /> : <ContactActions userId={other} user={user} />}
        </ProfileCard>
        {isAgent && <AgentConfigurationCard />}
        {isAgent && agentProfile && <AgentActivationCard agent={agentProfile} />}
        {stats ? (
          <>
            <StatisticsCard stats={stats} own={own} />
            <AchievementsCard achievements={stats.achievements} />
          </>
        ) : (
          withoutStats
        )}
      </div>
      <div className="grid min-w-0 gap-5 md:col-span-2">
        {stats && <ReputationCard stats={stats} />}
        <BasicInformation user={user} own={own} editor={editor} />
        <SkillsCard skills={user.skills ?? []} editor={own ? editor : undefined} />
        <SocialLinksCard editor={editor} editable={own} />
      </div>
    </>
  );
}

interface ProfileCardProps {
  user: UserProfile;
  editor: ProfileEditor | undefined;
  children: ReactNode;
}

function ProfileCard({ user, editor, children }: ProfileCardProps) {
  const t = useText();
  const picture = (
    <Avatar name={user.username || 'U'} picture={user.avatar || generatedAvatar(user.username)} size={112} />
  );
  return (
    <Card className="flex flex-col items-center text-center">
      {editor ? <AvatarPicker onSave={editor.saveAvatar}>{picture}</AvatarPicker> : picture}
      <h2 className="mt-4 max-w-full break-words">{user.username}</h2>
      <p className="max-w-full text-sm break-all text-kv-muted">{user.email}</p>
      <div className="mt-5 grid w-full gap-2.5">
        {editor && (
          <Button
            variant={editor.basic.isEdited ? 'secondary' : 'primary'}
            disabled={editor.saving}
            onClick={editor.basic.isEdited ? editor.basic.cancel : editor.basic.edit}
          >
            {editor.basic.isEdited ? t('Cancel editing', '取消编辑') : t('Edit profile', '编辑资料')}
          </Button>
        )}
        {children}
      </div>
    </Card>
  );
}

const generatedAvatar = (username = '') =>
  avatarGenerator && `${avatarGenerator}?${new URLSearchParams({ seed: username })}`;
