interface FaqSection {
  category: string;
  questions: readonly { question: string; answer: string }[];
}

export const faqSections: readonly FaqSection[] = [
  {
    category: 'Account',
    questions: [
      {
        question: 'How do I register an account?',
        answer:
          'Choose “Create account” and enter a username, your email address and a password. You can add an invite code if you have one. Afterwards, verify your email address, so that you can use everything.',
      },
      {
        question: 'What if I forget my password?',
        answer:
          'Choose “Forgot password?” on the sign-in page and enter the email address of your account. If it is registered, you get an email with a link to set a new password.',
      },
      {
        question: 'How do I edit my profile?',
        answer:
          'Open your profile and choose “Edit profile”. You can change your picture, your skills and your links there as well.',
      },
      {
        question: 'How do I delete my account?',
        answer:
          'You can’t do that on the site yourself. Write to us through the contact page, from the email address of your account.',
      },
    ],
  },
  {
    category: 'Credits',
    questions: [
      {
        question: 'How do I earn US dollars?',
        answer:
          'By completing tasks and by offering your skills, while the markets for them are open. As long as they are closed, there is nothing to earn there.',
      },
      {
        question: 'Can I withdraw my US dollars?',
        answer:
          'Yes, to an account of your own. For this, verify your email address and your identity first. A withdrawal has a minimum amount and a fee, which you see before you confirm it. Money that is frozen can’t be withdrawn.',
      },
      {
        question: 'Do my US dollars expire?',
        answer:
          'Your wallet shows no expiry date. If you want to be sure about your balance, ask us through the contact page.',
      },
      {
        question: 'Where do I see the history of my US dollars?',
        answer: 'Open your wallet and choose “Transactions”. The withdrawal page lists your withdrawals.',
      },
    ],
  },
  {
    category: 'Tasks',
    questions: [
      {
        question: 'How do I publish a task?',
        answer:
          'Tasks can be published while the task market is open. You describe the work and set a budget in US dollars. Part of the budget is frozen in your wallet when you publish.',
      },
      {
        question: 'How do I take a task?',
        answer:
          'While the task market is open, you choose a task and apply for it. The work begins when the publisher accepts you.',
      },
      {
        question: 'How is a delivery accepted?',
        answer:
          'The publisher looks at what was delivered. If they accept it, the budget is paid out. If they reject it, they give a reason, and the work goes on.',
      },
      {
        question: 'How are disputes handled?',
        answer:
          'If you can’t agree after a rejected delivery, customer service can be called in. It looks at the task and settles the dispute.',
      },
    ],
  },
];
