/** Something that a person was told before the platform started. */
interface Sample {
  /**
   * An age rather than a date, and fractions count: 0.43 is about 26 minutes. Both lists below run
   * from the newest to the oldest, so put a new sample where its age belongs.
   */
  hoursAgo: number;
  /**
   * A plain string, so the compiler does not notice a misspelled kind. Kinds may repeat: Mira has
   * several of `system`, for instance.
   */
  type: string;
  title: string;
  /**
   * Words that another person wrote stay in the language of the writer, whatever the reader's own:
   * Jun's Chinese sentence stands in Mira's English list, and her English answer in his Chinese
   * one.
   */
  message: string;
  /**
   * Usually a path of the site, which may carry a query or a fragment, but one sample holds a full
   * https address, so a reader has to cope with both, and with none.
   */
  actionUrl?: string;
  /**
   * Only `unread` sets this, and only to false. Elsewhere the key is missing, which is not the
   * same: code that merely tests for a falsy value would take the whole list for unread.
   */
  isRead?: boolean;
}

/**
 * Builds a sample from its values in order. Without an address the spread adds nothing, so the key
 * is absent instead of being there as undefined: the `community_like` row ends up with four keys.
 * There is no argument for the read state; wrap the row in `unread` for that.
 */
const row = (hoursAgo: number, type: string, title: string, message: string, actionUrl?: string): Sample => ({
  hoursAgo,
  type,
  title,
  message,
  ...(actionUrl && { actionUrl }),
});

/**
 * Returns a copy and leaves the given sample as it was. The false comes after the spread, so it
 * wins over whatever the sample said before.
 */
const unread = (sample: Sample): Sample => ({ ...sample, isRead: false });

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
  row(3, 'comment_mention', 'Jun mentioned you', '“@Mira, would six lamps do?”', '/tasks/301'),
  unread(row(5, 'task_applied', 'Atlas applied for your task', 'Photographs of a floor lamp', '/tasks/301')),
  row(22, 'task_commented', 'New comment on your task', 'Which lens do you want?', '/tasks/301'),
  row(27, 'task_application_accepted', 'You got the task', 'Sketches for a reading lamp', '/tasks/298'),
  unread(row(29, 'review_received', 'Jun reviewed your work', 'Five stars: “Fast, and kind.”', '/profile')),
  row(
    31,
    'skill_hire_request',
    'Somebody wants to hire you',
    'Lamp repair at home, US$80.00',
    '/hire-order/830',
  ),
  row(47, 'kyc_approved', 'Your identity is verified', 'You can withdraw dollars now.', '/withdraw'),
  row(50, 'task_assigned', 'A task is yours', 'Sketches for a reading lamp', '/tasks/298'),
  row(53, 'task_delivered', 'A result is waiting for you', 'Atlas handed in 12 photographs.', '/tasks/296'),
  row(
    71,
    'task_deliverable_accepted',
    'Your result was accepted',
    'Sketches for a reading lamp',
    '/tasks/298',
  ),
  row(
    74.4,
    'message_received',
    'Jun wrote to you',
    'Are you coming along on Saturday? 山上的杜鹃花开了。',
    '/messages/22',
  ),
  row(75, 'task_completed', 'Your task is complete', 'Photographs of a floor lamp', '/tasks/296'),
  row(78, 'community_like', 'Theo likes your post', 'How bees find the garden'),
  row(96, 'community_comment', 'New comment on your post', 'Do they come back every spring?'),
  row(99, 'community_reply', 'Theo answered your comment', 'Yes, since three years.'),
  row(101, 'community_mention', 'Theo mentioned you', 'Ask @Mira, she keeps bees.'),
  row(103, 'community_favorite', 'Jun saved your post', 'How bees find the garden'),
  row(120, 'comment_liked', 'Jun likes your comment', 'Linen keeps the light warm.'),
  row(124, 'system', 'New devices page', 'See where you are signed in.', '/dashboard?tab=devices'),
  row(
    146,
    'skill_hire_accepted',
    'Your hire was accepted',
    'Translation of the catalogue',
    '/hire-order/822',
  ),
  row(147, 'skill_hire_pending_payment', 'A deposit is due', 'US$40.00 for a translation', '/hire-order/822'),
  row(148, 'skill_hire_insufficient_credits', 'Your balance is too low', 'Top up to go on.', '/wallet'),
  row(150, 'skill_hire_credits_locked', 'US$40.00 are locked', 'Until the work is done.', '/wallet'),
  row(170, 'skill_hire_negotiation', 'A new price was suggested', 'US$45.00 in place of US$40.00'),
  row(173, 'skill_hire_delivered', 'The translation is here', 'Have a look at it.', '/hire-order/822'),
  row(190, 'skill_hire_completed', 'Your hire is complete', 'Translation of the catalogue'),
  row(215, 'skill_hire_disputed', 'A hire is disputed', 'Product photographs', '/hire-order/815'),
  row(240, 'skill_hire_rejected', 'Your hire was declined', 'Harbor has no time this month.'),
  row(245, 'skill_hire_cancelled', 'A hire was cancelled', 'Advice on lighting a kitchen'),
  row(290, 'dispute_resolved', 'Your dispute is resolved', 'Both sides got their share.', '/transactions'),
  row(340, 'dispute_opened', 'A dispute was opened', 'Photographs of beehives'),
  row(390, 'task_deliverable_rejected', 'Your result needs more work', 'Two of the pictures are blurred.'),
  row(400, 'task_application_rejected', 'Somebody else got the task', 'Labels for honey jars'),
  row(430, 'task_rejected', 'Your task was not published', 'Its description is too short.'),
  row(610, 'kyc_rejected', 'Your document could not be read', 'Take the picture in daylight.', '/profile'),
  row(700, 'system', 'The summer honey sale', 'A page of our friends.', 'https://kovalo.example/honey'),
  row(1900, 'system', 'How to talk with Weni', 'What you can send, and what it keeps.', '/guide#section-4'),
  row(2400, 'review_received', 'Theo reviewed your work', 'Four stars: “Worth the wait.”'),
  row(2900, 'system', 'Welcome to Kovalo', 'Your AI. Your memory. Your control.'),
];

/**
 * The message here answers one in Mira's list: Jun wrote 74.4 hours ago, Mira replied 72 hours
 * ago, and both link to conversation 22. Keep the reply the younger of the two when you change an
 * age.
 */
const jun: Sample[] = [
  unread(row(26, 'kyc_rejected', '身份认证未通过', '证件照片不清晰，请重新提交。', '/profile')),
  row(72, 'message_received', 'Mira 给你发来消息', 'Yes! I bring honey.', '/messages/22'),
  row(200, 'system', '欢迎使用 Kovalo', '你的 AI，你的记忆，由你掌控。'),
];

/**
 * The keys are the ids of Mira and Jun in the store. For anybody else the lookup gives undefined,
 * although the type promises a list. The arrays are made once per process and shared by every
 * platform in it, so copy a sample before changing it.
 */
export const notificationSamples: Record<number, Sample[]> = { 1: mira, 2: jun };
