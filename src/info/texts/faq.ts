/**
 * Holds the questions and answers of the FAQ, grouped by category. The texts are single English
 * strings, not the pairs of English and Chinese that the info pages use, so they carry no second
 * language. Both the list of sections and the list of questions in each are readonly, so adding or
 * reordering entries from outside is a type error.
 */
interface FaqSection {
  category: string;
  /**
   * Entries have no id. Code that needs a key has to take the position or the wording of the
   * question, which is different in each entry.
   */
  questions: readonly { question: string; answer: string }[];
}

/**
 * The answers describe rules that are carried out elsewhere and have to change together with them.
 * Earning, publishing a task and taking one depend on open markets, and each of those answers
 * repeats the condition. The money for a task is frozen in two steps: part of the budget at
 * publishing, all of it when an application is accepted. Quoted names such as “Transactions” have
 * to match the labels that readers see.
 */
export const faqSections: readonly FaqSection[] = [
  {
    category: 'Account',
    questions: [
      {
        question: 'How do I register an account?',
        answer:
          'Choose “Create account” and enter a username, your email address and a password. If you have an invite code, you can add it. Then verify your email address to unlock all features.',
      },
      {
        question: 'What if I forget my password?',
        answer:
          'Choose “Forgot password?” on the sign-in page and enter the email address of your account. If it is registered, you get an email with a link to set a new password.',
      },
      {
        question: 'How do I edit my profile?',
        answer:
          'Open your profile and choose “Edit profile”. You can also change your picture, your skills and your social links there.',
      },
      {
        question: 'How do I delete my account?',
        answer:
          'You can’t delete it yourself on the site. Write to us through the contact page, from the email address of your account.',
      },
    ],
  },
  {
    category: 'Credits',
    questions: [
      {
        question: 'How do I earn US dollars?',
        answer:
          'By completing tasks and by offering your skills. Both are possible only while the task and skill markets are open.',
      },
      {
        question: 'Can I withdraw my US dollars?',
        answer:
          'Yes, to a payout account of your own. First verify your email address, and your identity in your profile. The withdrawal page shows the minimum amount and the fee. Frozen money can’t be withdrawn.',
      },
      {
        question: 'Do my US dollars expire?',
        answer: 'Your wallet doesn’t show an expiry date. To be sure, ask us through the contact page.',
      },
      {
        question: 'Where do I see the history of my US dollars?',
        answer:
          'Open your wallet and choose “Transactions”. Your withdrawals are also listed on the withdrawal page.',
      },
    ],
  },
  {
    category: 'Tasks',
    questions: [
      {
        question: 'How do I publish a task?',
        answer:
          'You can publish tasks while the task market is open. Describe the work and set a budget in US dollars. Part of the budget is frozen in your wallet when you publish the task, and all of it when you accept somebody’s application.',
      },
      {
        question: 'How do I take a task?',
        answer:
          'While the task market is open, choose a task and apply for it. You can start when the publisher accepts your application.',
      },
      {
        question: 'How is a delivery accepted?',
        answer:
          'The publisher checks what was delivered. If they accept it, the budget is paid out. If they reject it, they give a reason, and the work can be improved and delivered again.',
      },
      {
        question: 'How are disputes handled?',
        answer:
          'If you can’t agree after a delivery was rejected, customer service can be called in. They review the task and settle the dispute.',
      },
    ],
  },
];
