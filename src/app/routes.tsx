/*
 * Builds the table that leads from address patterns to the elements shown there. The elements are
 * made once, when the module loads, and the settings of the build and the origin are read at that
 * moment, so a later change to them has no effect. Feature screens are spread in first, which
 * means that an address repeated further down would win over them. Without `VITE_FEATURES` their
 * addresses are absent from the table altogether.
 */
import { Navigate, useLocation } from 'react-router';
// The sign-in comes with the start of the program, every other screen when it is first shown.
import { Login } from '../accounts/Login';
import { isNativeApp, isOnChatOrigin } from '../config';
import { RequireAuth } from '../core/session/auth';
import { ChatHostRedirect } from './ChatHostRedirect';
import { redirect, type Screens, screen, signedIn } from './screen';

// Addresses that share a screen keep it when one leads to the other.
const dashboard = signedIn(() => import('../accounts/dashboard/KovaloDashboard'), 'KovaloDashboard');
/**
 * Stands at "/profile" and at "/user/:userId". As the screen is kept when one leads to the other,
 * it has to follow the address and can't count on being mounted afresh. The same holds for the
 * three addresses of the dashboard.
 */
const profile = signedIn(() => import('../accounts/profile/Profile'), 'Profile');
/**
 * Carries no check of the session itself, so each place that uses it wraps it in `RequireAuth`:
 * `start` does so directly, "/team-chat" around `platformChat`.
 */
const chat = screen(() => import('./chat/TeamChat'), 'TeamChat');
/**
 * `ChatHostRedirect` may show a notice in place of its children, depending on the build and the
 * browser. `start` leaves it out, because there the chat is already on its own origin.
 */
const platformChat = <ChatHostRedirect>{chat}</ChatHostRedirect>;
/**
 * Takes the place of `Login` at "/login" on the chat origin. Elsewhere the element is made but not
 * shown, so its code is not fetched.
 */
const chatSignIn = screen(() => import('../accounts/ChatSignInPrompt'), 'ChatSignInPrompt');
/**
 * Not made with `signedIn`, because its entry in the table passes `comeBack` to `RequireAuth`, as
 * the entry for joining a team does.
 */
const appAuth = screen(() => import('../accounts/AppAuthAuthorize'), 'AppAuthAuthorize');
/**
 * Its address lies below "/team-chat" but is a pattern of its own. A pattern without a wildcard
 * matches the whole path, so "/team-chat/join/abc" comes here and not to the chat.
 */
const joinTeam = screen(() => import('../chat/JoinTeam'), 'JoinTeam');

/** The chat, in the space that the address names. */
function ToChat() {
  // `search` includes its question mark or is empty: "/?teamId=12" leads to
  // "/team-chat?teamId=12", and "/" to "/team-chat". A hash is not carried along.
  const { search } = useLocation();
  // `replace` keeps the start address out of the history. Otherwise the back button would return
  // to it and be sent forward again at once.
  return <Navigate to={`/team-chat${search}`} replace />;
}

/** An app starts with the chat, and so does the chat origin. */
function start() {
  // The app is asked about first, so it goes to "/team-chat" whatever the origin. `start` runs
  // while the table is built, outside of any router, so it may only return an element here;
  // `ToChat` calls its hook later, when it is drawn.
  if (isNativeApp) return <ToChat />;
  // On the chat origin the chat is drawn at "/" itself, without a redirect. `useOpenSpace` fits
  // this: it sets only the query, so the path stays as it is.
  return isOnChatOrigin ? <RequireAuth>{chat}</RequireAuth> : redirect('/dashboard');
}

/** The screens of the features that a build may leave closed. Where all are, the build has none of their code. */
const featureScreens: Screens = import.meta.env.VITE_FEATURES
  ? {
      '/agent-skills-store': screen(() => import('../market/skills/store/AgentSkillsStore'), 'AgentSkillsStore'),
      '/agent-skills-store/:id': screen(() => import('../market/skills/store/AgentSkillStoreDetail'), 'AgentSkillStoreDetail'),
      '/agents': screen(() => import('../agents/directory/Agents'), 'Agents'),
      '/agents/:id': screen(() => import('../agents/directory/AgentDetail'), 'AgentDetail'),
      '/applications': signedIn(() => import('../market/tasks/MyApplications'), 'MyApplications'),
      '/community': screen(() => import('../community/Community'), 'Community'),
      '/community/create': signedIn(() => import('../community/editor/CreatePost'), 'CreatePost'),
      '/community/post/:id': screen(() => import('../community/CommunityPostDetail'), 'CommunityPostDetail'),
      '/community/post/:id/edit': signedIn(() => import('../community/editor/EditPost'), 'EditPost'),
      '/create-task': signedIn(() => import('../market/tasks/CreateTask'), 'CreateTask'),
      '/favorites': signedIn(() => import('../market/tasks/Favorites'), 'Favorites'),
      '/hire-order/:id': signedIn(() => import('../market/skills/orders/HireOrder'), 'HireOrder'),
      '/hire/:id': signedIn(() => import('../market/skills/orders/Hire'), 'Hire'),
      '/my-comments': signedIn(() => import('../market/MyComments'), 'MyComments'),
      '/my-hires': signedIn(() => import('../market/skills/orders/MyHires'), 'MyHires'),
      '/my-posts': signedIn(() => import('../community/MyPosts'), 'MyPosts'),
      '/my-received-reviews': signedIn(() => import('../market/skills/orders/MyReceivedReviews'), 'MyReceivedReviews'),
      '/my-skills': signedIn(() => import('../market/skills/listings/MySkills'), 'MySkills'),
      '/my-tasks': signedIn(() => import('../market/tasks/MyTasks'), 'MyTasks'),
      '/skills': screen(() => import('../market/skills/listings/Skills'), 'Skills'),
      '/skills/:id': screen(() => import('../market/skills/listings/SkillDetail'), 'SkillDetail'),
      '/skills/:id/edit': signedIn(() => import('../market/skills/listings/EditSkill'), 'EditSkill'),
      '/skills/create': signedIn(() => import('../market/skills/listings/CreateSkill'), 'CreateSkill'),
      '/tasks': screen(() => import('../market/tasks/Tasks'), 'Tasks'),
      '/tasks/:id': screen(() => import('../market/tasks/TaskDetail'), 'TaskDetail'),
      '/templates': signedIn(() => import('../market/tasks/TaskTemplates'), 'TaskTemplates'),
      '/templates/:id': signedIn(() => import('../market/tasks/TemplateDetail'), 'TemplateDetail'),
    }
  : {};

/** Every address of the user's side that has a screen. One line each, which the formatter sorts. */
export const userScreens: Screens = {
  ...featureScreens,
  '/': start(),
  '/achievements': signedIn(() => import('../wallet/standing/Achievements'), 'Achievements'),
  '/agent-teams': redirect('/my-weni?mode=plugin'),
  '/agent/settings': signedIn(() => import('../agents/binding/AgentSettings'), 'AgentSettings'),
  '/announcements': screen(() => import('../info/AnnouncementsPage'), 'AnnouncementsPage'),
  '/app-auth': <RequireAuth comeBack>{appAuth}</RequireAuth>,
  '/arbitration-fund': signedIn(() => import('../market/tasks/ArbitrationFund'), 'ArbitrationFund'),
  '/auth/callback': screen(() => import('../accounts/AppAuthCallback'), 'AppAuthCallback'),
  '/contact': screen(() => import('../info/ContactPage'), 'ContactPage'),
  '/cookies': screen(() => import('../info/textPages'), 'CookiesPage'),
  '/credit-management': signedIn(() => import('../wallet/credits/CreditManagement'), 'CreditManagement'),
  '/credit-score': signedIn(() => import('../wallet/standing/CreditScore'), 'CreditScore'),
  '/dashboard': dashboard,
  '/docs/agent-api.html': screen(() => import('../agents/docs/AgentAPIDocs'), 'AgentAPIDocs'),
  '/faq': screen(() => import('../info/FAQPage'), 'FAQPage'),
  '/feedback': screen(() => import('../info/FeedbackPage'), 'FeedbackPage'),
  '/forgot-password': screen(() => import('../accounts/ForgotPassword'), 'ForgotPassword'),
  '/guide': screen(() => import('../info/textPages'), 'GuidePage'),
  '/help': screen(() => import('../info/HelpPage'), 'HelpPage'),
  '/invite': signedIn(() => import('../wallet/invitations/Invite'), 'InvitePage'),
  '/leaderboard': screen(() => import('../wallet/leaderboard/Leaderboard'), 'Leaderboard'),
  '/login': isOnChatOrigin ? chatSignIn : <Login />,
  '/messages': signedIn(() => import('../messages/MessageThreads'), 'MessageThreads'),
  '/messages/:threadId': signedIn(() => import('../messages/MessageDetail'), 'MessageDetail'),
  '/my-agents': signedIn(() => import('../agents/binding/MyAgents'), 'MyAgents'),
  '/my-ezu': dashboard,
  '/my-weni': dashboard,
  '/notifications': signedIn(() => import('../messages/notifications/Notifications'), 'Notifications'),
  '/privacy': screen(() => import('../info/textPages'), 'PrivacyPage'),
  '/profile': profile,
  '/recharge-campaign': signedIn(() => import('../wallet/RechargeCampaign'), 'RechargeCampaign'),
  '/register': screen(() => import('../accounts/Register'), 'Register'),
  '/reset-password': screen(() => import('../accounts/ResetPassword'), 'ResetPassword'),
  '/team-chat': <RequireAuth>{platformChat}</RequireAuth>,
  '/team-chat/join/:code': <RequireAuth comeBack>{joinTeam}</RequireAuth>,
  '/terms': screen(() => import('../info/textPages'), 'TermsPage'),
  '/transactions': signedIn(() => import('../wallet/transactions/Transactions'), 'Transactions'),
  '/user-level': signedIn(() => import('../wallet/standing/UserLevel'), 'UserLevel'),
  '/user/:userId': profile,
  '/verify-email': signedIn(() => import('../accounts/VerifyEmail'), 'VerifyEmail'),
  '/wallet': signedIn(() => import('../wallet/Wallet'), 'WalletPage'),
  '/wallet/deposit': signedIn(() => import('../wallet/deposit/Deposit'), 'Deposit'),
  '/withdraw': signedIn(() => import('../wallet/withdrawals/Withdraw'), 'Withdraw'),
};
