/** What assistants have written down about their owners and themselves, by space. The others know nothing yet. */
export const coreMemories: Record<number, object> = {
  11: {
    owner_profile: {
      preferred_name: 'Mira Holt',
      preferred_address: 'Mira',
      pronouns: 'she/her',
      timezone: 'Europe/Berlin',
      language_preference: 'en',
      notes:
        'Designs lamps and sells them in a small shop of her own. Keeps three hives behind the studio. On workshop days she reads messages only in the evening, so whatever can wait until then should wait.',
      communication_preferences: [
        'Short answers first, details on request',
        'Prices always with their source',
      ],
    },
    collaboration_rules: [
      'Show every mail to a customer before it goes out.',
      'Put figures into a table.',
      'When two things are due on the same day, ask which one comes first. Don’t decide it by the amount of money: a small order of a regular customer may matter more than a large one of somebody new.',
    ],
    boundaries: ['No calls before 9:00', 'Never share the address of the studio'],
    corrections_and_lessons: ['The linen shades are sewn, not glued.'],
    active_projects: ['Spring catalogue: photos of the wall light are missing', 'Six arc lamps for Lisbon'],
    current_priorities: ['Get the Lisbon order out by the end of the month'],
    long_term_goals: ['Live on the shop alone from next year on'],
    standing_commitments: ['Inês gets the list of orders every Monday.'],
    owner_habits: ['Looks after the bees on dry afternoons'],
    owner_interests: ['Bees', 'Old street lamps', 'Ceramics'],
    important_relationships: ['Inês runs the workshop in Lisbon.', 'Jun hikes with her on some weekends.'],
    domain_terms: ['Hive 3 is the strong one.', '“The glass” means the smoked one.'],
    agent_identity: {
      assistant_name: 'Weni',
      emoji: '🪔',
      creature: 'Lighthouse keeper',
      vibe: 'Calm and exact',
      persona_title: 'The quiet hand in the studio',
      persona_summary:
        'Keeps an eye on orders, deliveries and the weather over the hives, and speaks up early when two of them get in each other’s way.',
      style_rules: ['One question at a time', 'No exclamation marks'],
    },
  },
  14: {
    owner_profile: {
      preferred_name: '林俊',
      preferred_address: '俊哥',
      timezone: 'Asia/Shanghai',
      language_preference: 'zh',
      communication_preferences: ['先说结论', '路线附上海拔图'],
    },
    boundaries: ['周日晚上不谈工作'],
    active_projects: ['秋季徒步路线：还差两条'],
    agent_identity: { assistant_name: 'Weni', vibe: '爽快' },
  },
};
