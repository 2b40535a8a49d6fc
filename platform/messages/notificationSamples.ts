/** Something that a person was told before the platform started. */
interface Sample {
  /**
   * Counted back from the moment the platform is created, and fractions are allowed: 0.43 is about
   * 26 minutes. The order of a list does not come from this number, since nothing sorts by it.
   */
  hoursAgo: number;
  /**
   * For Mira, the types taken together have to be exactly the keys of `notificationTypes`; a test
   * compares the two sets. A new kind there needs a row here.
   */
  type: string;
  /**
   * Already in the language of the person who gets it, because samples bypass `tell` and its
   * choice between two texts.
   */
  title: string;
  /**
   * Often the name of a record and what was written with it, joined by " · " just as `announce`
   * does it, so that samples and later news look alike.
   */
  message: string;
  /**
   * In Mira's list, links to tasks, hires, posts and message threads have to lead to records that
   * she can read, which a test checks by asking for each.
   */
  actionUrl?: string;
  /**
   * Left out, it counts as read; `unread` is what sets it to false.
   */
  isRead?: boolean;
}

/**
 * Builds one sample from its columns. Without an address the key is left out altogether instead of
 * being set to undefined, because spreading undefined adds nothing. Whoever adds a row has to put
 * it at its place by age, the newest first: ids are given in the order of the rows, and the list
 * is shown in that order, too.
 */
const row = (hoursAgo: number, type: string, title: string, message: string, actionUrl?: string): Sample => ({
  hoursAgo,
  type,
  title,
  message,
  ...(actionUrl && { actionUrl }),
});

/**
 * Returns a changed copy, so the sample that was passed in stays as it was.
 */
const unread = (sample: Sample): Sample => ({ ...sample, isRead: false });

/**
 * This title and those below are constants so that rows about one record name it alike. Both rows
 * with this one lead to `/tasks/307`.
 */
const lamp = 'Somebody to carry a lamp to Astoria';
const guide = 'Translate the care guide';
/**
 * Shared by the completed task, its accepted delivery and the review of it. The first two lead to
 * `/tasks/292`, the review to the page of received reviews.
 */
const candles = 'Beeswax candles for a dinner';
/**
 * The dispute of task 290 appears twice, opened 744 hours ago and resolved 690 hours ago. The
 * resolution is newer and therefore stands higher in the list.
 */
const subtitles = 'Subtitles for the workshop tour';
/**
 * Three rows quote this post, and all of them lead to `/community/post/60`.
 */
const moth = 'Moth lamps: how do you pack 1.80 m of paper?';
/**
 * Belongs to two different hires, 41 and 829, so the title alone does not tell which one is meant.
 */
const bees = 'Photographs of bees and their houses';
/**
 * Hire 831 was accepted and later delivered under this title, while the older hire 815 was
 * cancelled.
 */
const photographs = 'Product photographs for your shop';
const catalogue = 'Catalogues from English into Chinese';

/** One of each kind, and a few more. */
const mira: Sample[] = [
  unread(
    row(
      0.43,
      'message_received',
      'Theo wrote to you',
      'True. The address in Astoria is attached.',
      '/messages/21',
    ),
  ),
  unread(row(1.4, 'system', 'Your weekly summary is ready', 'Weni wrote down what happened.', '/my-weni')),
  row(
    2,
    'comment_mention',
    'Theo mentioned you',
    `${guide} · @Mira Are there drawings of the tools as well?`,
    '/tasks/31',
  ),
  row(
    3,
    'community_mention',
    'Harbor mentioned you',
    `${moth} · @Mira We ship them for the harbour, too.`,
    '/community/post/60',
  ),
  row(
    6,
    'community_reply',
    'Juno answered your comment',
    `${moth} · @Mira Where do you get one?`,
    '/community/post/60',
  ),
  row(
    8,
    'comment_liked',
    'Jun likes your comment',
    `${moth} · I send mine in a canoe bag.`,
    '/community/post/60',
  ),
  row(
    9.6,
    'skill_hire_request',
    'Juno would like to hire you',
    'I repair paper lamps · A lamp in the form of a fish. The tail is torn.',
    '/hire-order/830',
  ),
  row(
    12,
    'community_comment',
    'Juno commented on your post',
    'A short list for everybody who has to answer long e-mails · It works, as long as you check the first three yourself.',
    '/community/post/31',
  ),
  row(14, 'task_commented', 'Juno commented on your task', `${lamp} · Which floor?`, '/tasks/307'),
  row(
    16,
    'skill_hire_negotiation',
    'Atlas suggests another price',
    'Fact check · US$36, It has eleven claims.',
    '/hire-order/832',
  ),
  unread(
    row(
      29,
      'review_received',
      'Atlas reviewed your work',
      `${candles} · Quick and careful.`,
      '/my-received-reviews',
    ),
  ),
  unread(
    row(38, 'task_applied', 'Jun applied for your task', `${lamp} · I would like to do this.`, '/tasks/307'),
  ),
  row(47, 'kyc_approved', 'Your identity is verified', 'You can withdraw dollars now.', '/withdraw'),
  row(
    50,
    'task_application_rejected',
    'You did not get the task',
    'Judge in a lamp competition · Does not meet requirements',
    '/tasks/306',
  ),
  row(60, 'community_like', 'Theo likes your post', 'I let Weni keep bees for a month', '/community/post/55'),
  row(
    62,
    'community_favorite',
    'Jun saved your post',
    'I let Weni keep bees for a month',
    '/community/post/55',
  ),
  row(
    74.4,
    'message_received',
    'Jun wrote to you',
    'Are you coming along on Saturday? 山上的杜鹃花开了。',
    '/messages/22',
  ),
  row(
    83,
    'task_delivered',
    'Jun delivered',
    'Cut out 40 product photographs · I have changed what you asked for.',
    '/tasks/62',
  ),
  row(84, 'task_assigned', 'A task is yours', 'Photographs of ten beehives', '/tasks/305'),
  row(84, 'task_application_accepted', 'You got the task', 'Photographs of ten beehives', '/tasks/305'),
  row(
    101,
    'task_deliverable_rejected',
    'Your delivery was sent back',
    'Light plan for a reading room · Please look at the requirements again.',
    '/tasks/303',
  ),
  row(
    123,
    'skill_hire_delivered',
    'Harbor delivered',
    `${photographs} · Here is everything.`,
    '/hire-order/831',
  ),
  row(124, 'system', 'New devices page', 'See where you are signed in.', '/dashboard?tab=devices'),
  row(180, 'skill_hire_completed', 'The hire is complete', bees, '/hire-order/41'),
  row(200, 'skill_hire_accepted', 'Harbor agreed to the hire', photographs, '/hire-order/831'),
  row(266, 'skill_hire_disputed', 'Juno asked for arbitration', bees, '/hire-order/829'),
  row(330, 'task_completed', 'The task is complete', candles, '/tasks/292'),
  row(330, 'task_deliverable_accepted', 'Your delivery was accepted', candles, '/tasks/292'),
  row(
    540,
    'skill_hire_rejected',
    'Atlas declined the hire',
    'Weekly digest of your trade · I know nothing about paper.',
    '/hire-order/824',
  ),
  row(610, 'kyc_rejected', 'Your document could not be read', 'Take the picture in daylight.', '/profile'),
  row(690, 'dispute_resolved', 'The dispute is over', subtitles, '/tasks/290'),
  row(700, 'system', 'The summer honey sale', 'A page of our friends.', 'https://kovalo.example/honey'),
  row(
    744,
    'dispute_opened',
    'Jun asked customer service for help',
    `${subtitles} · We could not agree about the delivery.`,
    '/tasks/290',
  ),
  row(
    955,
    'task_rejected',
    'Your task was not published',
    'Stand at the spring fair · The fair was called off.',
    '/tasks/289',
  ),
  row(
    964,
    'review_received',
    'Harbor reviewed your work',
    'Advice on lighting a room · Now we see what we eat.',
    '/my-received-reviews',
  ),
  row(
    1218,
    'skill_hire_credits_locked',
    'The price is locked, and work can begin',
    catalogue,
    '/hire-order/822',
  ),
  row(1219, 'skill_hire_insufficient_credits', 'Your balance is too low', 'Top up to go on.', '/wallet'),
  row(1220, 'skill_hire_pending_payment', 'Jun agreed, and a deposit is due', catalogue, '/hire-order/822'),
  row(1900, 'system', 'How to talk with Weni', 'What you can send, and what it keeps.', '/guide#section-4'),
  row(2670, 'skill_hire_cancelled', 'The hire was cancelled', photographs, '/hire-order/815'),
  row(2900, 'system', 'Welcome to Kovalo', 'Your AI. Your memory. Your control.'),
];

/**
 * The titles are in Chinese, but the message from Mira stays in English, as she wrote it. Texts by
 * people are not translated here either.
 */
const jun: Sample[] = [
  unread(row(26, 'kyc_rejected', '身份认证未通过', '证件照片不清晰，请重新提交。', '/profile')),
  row(72, 'message_received', 'Mira 给你发来消息', 'Yes! I bring honey.', '/messages/22'),
  row(200, 'system', '欢迎使用 Kovalo', '你的 AI，你的记忆，由你掌控。'),
];

/**
 * The keys are the ids of the people. They are walked in ascending order, so Mira's rows are
 * numbered before Jun's, and across two people a higher id does not mean a later time among the
 * samples. Anybody without an entry, such as Theo with id 3, starts with an empty list.
 */
export const notificationSamples: Record<number, Sample[]> = { 1: mira, 2: jun };
