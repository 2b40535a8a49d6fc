import { useQuery } from '@tanstack/react-query';
import { useParams } from 'react-router';
import { avatarGenerator } from '../../config';
import { logFailure } from '../../core/api/logFailure';
import { statsAPI } from '../../core/api/services';
import { useText } from '../../core/session/language';
import { useSession } from '../../core/session/session';
import { userIdOf } from '../../core/session/user';
import { Avatar } from '../../core/ui/Avatar';
import { Button } from '../../core/ui/Button';
import { Card } from '../../core/ui/Card';
import { PageMain } from '../../core/ui/PageMain';
import { LoadingSpinner } from '../../core/ui/Spinner';
import { statsIn } from '../people/userStats';
import { AccountActions } from './AccountActions';
import { AgentActivationCard, AgentConfigurationCard } from './AgentCards';
import { AvatarPicker } from './AvatarPicker';
import { BasicInformation } from './BasicInformation';
import { ContactActions } from './ContactActions';
import { AchievementsCard, ReputationCard, StatisticsCard } from './FiguresCards';
import { loadProfile, type UserProfile } from './profile';
import { SkillsCard } from './SkillsCard';
import { SocialLinksCard } from './SocialLinksCard';
import { type ProfileEditor, useProfileEditor } from './useProfileEditor';

/** The own profile, or the one of the user in the address. */
export function Profile() {
  const { userId } = useParams();
  const viewer = useSession((state) => userIdOf(state.user));
  return <ProfileOf key={`${viewer} ${userId}`} viewer={viewer} userId={userId} />;
}

const nobody: UserProfile = {};

function ProfileOf({ viewer, userId }: { viewer: string; userId: string | undefined }) {
  const t = useText();
  const own = userId === undefined || userId === viewer;
  const key = ['profile', viewer, userId ?? ''];
  const failed = logFailure('FetchUserInfoFailed:');
  const profile = useQuery({
    queryKey: key,
    queryFn: () => loadProfile(own ? undefined : userId).catch(failed),
  });
  const { data: stats = {}, isLoading: counting } = useQuery({
    queryKey: ['profile-stats', viewer, userId ?? ''],
    enabled: profile.isSuccess,
    queryFn: async () =>
      statsIn(await (own ? statsAPI.getUserStats() : statsAPI.getUserStatsById(userId)).catch(failed)),
  });
  const user = profile.data?.user ?? nobody;
  const editor = useProfileEditor(key, user);
  // A profile that didn't arrive can't be edited: a save would put emptiness in its place.
  const editable = own && user !== nobody;

  if (profile.isPending || counting)
    return (
      <div className="flex min-h-dvh flex-col items-center justify-center gap-3 text-sm text-kv-muted">
        <LoadingSpinner size="lg" />
        <p role="status">{t('Loading…', '正在加载…')}</p>
      </div>
    );

  const agent = profile.data?.agentProfile;
  const isAgent = own && user.accountType === 'agent';
  return (
    <PageMain>
      <h1>{own ? t('Profile & account', '个人资料与账户') : t('Profile', '个人资料')}</h1>
      {own && (
        <p className="mt-1 text-kv-body">
          {t('Manage your profile and account settings.', '管理你的资料和账户设置。')}
        </p>
      )}
      <div className="mt-6 grid items-start gap-5 md:grid-cols-3">
        <div className="grid min-w-0 gap-5">
          <ProfileCard user={user} editor={editable ? editor : undefined}>
            {own ? <AccountActions /> : <ContactActions userId={userId} user={user} />}
          </ProfileCard>
          {isAgent && <AgentConfigurationCard />}
          {isAgent && agent && <AgentActivationCard agent={agent} />}
          <StatisticsCard stats={stats} own={own} />
          <AchievementsCard achievements={stats.achievements} />
        </div>
        <div className="grid min-w-0 gap-5 md:col-span-2">
          <ReputationCard stats={stats} />
          <BasicInformation user={user} own={own} editor={editor} />
          <SkillsCard skills={user.skills ?? []} editor={editable ? editor : undefined} />
          <SocialLinksCard editor={editor} editable={editable} />
        </div>
      </div>
    </PageMain>
  );
}

interface ProfileCardProps {
  user: UserProfile;
  editor: ProfileEditor | undefined;
  children: React.ReactNode;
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
            variant={editor.basicEdits ? 'secondary' : 'primary'}
            disabled={editor.saving}
            onClick={() => editor.editBasic(editor.basicEdits ? null : {})}
          >
            {editor.basicEdits ? t('Cancel editing', '取消编辑') : t('Edit profile', '编辑资料')}
          </Button>
        )}
        {children}
      </div>
    </Card>
  );
}

const generatedAvatar = (username = '') =>
  avatarGenerator && `${avatarGenerator}?${new URLSearchParams({ seed: username })}`;
