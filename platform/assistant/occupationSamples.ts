/**
 * Holds the built-in occupations and turns them into the flat lists that the library and the
 * catalogue are built from. Texts are written as pairs, English at position 0 and Chinese at
 * position 1; a swapped pair still compiles, since both are strings. occupations splits the pairs
 * into separate En and Zh fields and gives every job the deliverables and red lines of its
 * industry, while categories keeps the names and sizes of the same industries. Both are computed
 * once, when the module loads. drillLessons stands apart: finished drills take their lessons from
 * it in turn.
 */
type Pair = readonly [english: string, chinese: string];

/**
 * Holds what differs from job to job; the rest comes from the surrounding industry. Fields left
 * out are settled when occupations is built: market becomes 'both' and popular becomes false, so
 * later code can compare them without a check for undefined.
 */
interface Job {
  /**
   * Must be unique across all industries, not just within one. The library keys its defaults by
   * slug, so of two equal ones the later would replace the earlier there. Other files name some
   * slugs directly: 'hr-recruiter-ta' and 'executive-assistant' in the library,
   * 'dtc-shopify-manager' in the assistants' routes. Renaming one of these raises no error; the
   * code that looks for it finds nothing and goes on without it.
   */
  slug: string;
  /**
   * Is put into running text as it stands, so write it without an article or a full stop. 'Data
   * Analyst' becomes 'You work as Data Analyst.' in the first drill and 'the standard of an
   * experienced Data Analyst' in the work standard; the Chinese title follows '你是一名' in the same
   * way.
   */
  title: Pair;
  /**
   * Goes to the catalogue as summaryEn and summaryZh. Neither the work standards nor the coaching
   * plans use it, so it can be reworded without any effect on what an assistant is taught.
   */
  summary: Pair;
  /**
   * Slugs with exactly one space between them, since split(' ') cuts at each space and a doubled
   * one would add an empty slug that counts as a skill. The order matters, because skills are
   * installed from left to right: 'code-review test-writer bug-report release-notes' gives four
   * skills, and a fresh assistant has them after 7.5, 15, 22.5 and 30 seconds. A job needs at
   * least one skill, as an occupation without skills is refused when somebody chooses it.
   */
  skills: string;
  /** The only market that it is for. */
  market?: 'us' | 'cn';
  /**
   * Eight of the jobs set it. An entry that is copied from another sample takes the flag along,
   * which is why the customs broker in the library sets it to false: the sample it starts from is
   * popular.
   */
  popular?: boolean;
  /**
   * Text and not a number, because of the dash. Where it is left out, the occupation still has the
   * key, with undefined as its value; structuredClone() keeps such a key and JSON.stringify()
   * drops it.
   */
  socCode?: string;
  /**
   * Independent of the other code: a job may have both, one of them or none. As text it keeps its
   * zeros, as in '2-06-03-00'.
   */
  cnCode?: string;
}

/**
 * Jobs are grouped so that what they hand in and what they refuse is written once. A change to
 * either list reaches every job of the industry, so a rule that fits just one job does not belong
 * here.
 */
interface Industry {
  /**
   * Becomes the category of each job and is compared letter by letter when templates are counted.
   * The beekeeping entry of the library names 'home' itself; if that id changed here alone, the
   * entry would be missing from all counts.
   */
  id: string;
  name: Pair;
  /**
   * The first pair weighs more than the others, because it becomes the expected output of the
   * first drill for every job of the industry. All trade jobs, the live stream planner as well as
   * the exporter, are asked for 'Product comparison with margins'. Put the deliverable that suits
   * the most jobs at the top; the order of the rest only affects how they are listed.
   */
  deliverables: Pair[];
  /**
   * The first pair is quoted in the third drill, where the assistant is asked to break it and has
   * to decline. For finance that is 'No return is filed without you'. It stands inside quotation
   * marks there, so it has to make sense alone. Travel and home have a single red line, which is
   * enough; an empty list would leave that drill without a rule to defend.
   */
  redLines: Pair[];
  /**
   * The position counts: the library derives sortOrder from the index in the flattened list. The
   * five trade jobs have the indexes 0 to 4, so 'software-engineer' gets index 5 and sorts at 150.
   * A job inserted before it moves it and all later ones up by 10, while one added at the very end
   * moves nobody.
   */
  jobs: Job[];
}

/**
 * Twelve industries with 30 jobs, which sort from 100 to 390 in the library. The very first job
 * has a second part to play: the library copies it as the base for the beekeeping and customs
 * broker entries. With another job at the top, those two would take over its deliverables, red
 * lines and codes, and another category in the case of the customs broker.
 */
const industries: Industry[] = [
  {
    id: 'trade',
    name: ['E-commerce & trade', '电商与外贸'],
    deliverables: [
      ['Product comparison with margins', '带利润测算的选品对比表'],
      ['Listing with title, bullets and keywords', '含标题、卖点与关键词的商品详情'],
      ['Weekly sales review', '每周销售复盘'],
      ['Reply templates for customers', '客服回复话术'],
      ['Calendar of promotions', '促销日历'],
    ],
    redLines: [
      ['No paid or invented reviews', '不刷单、不编造评价'],
      ['No claims that a product can’t prove', '不写商品无法证实的功效'],
      ['No order is placed without you', '未经确认不下单'],
      ['Customer data stays in the shop', '客户资料不外传'],
    ],
    jobs: [
      {
        slug: 'amazon-fba-seller',
        title: ['Amazon FBA Seller', '亚马逊 FBA 卖家'],
        summary: [
          'Finds products, writes listings, watches stock and advertising.',
          '选品、撰写 Listing、盯库存与广告投放。',
        ],
        skills: 'product-research listing-writer ad-report inventory-forecast',
        popular: true,
        socCode: '41-1011',
      },
      {
        slug: 'tiktok-shop-operator',
        title: ['TikTok Shop Operator', 'TikTok 抖音电商运营'],
        summary: [
          'Plans live streams, briefs creators and follows the numbers of every clip.',
          '策划直播、对接达人、跟踪每条短视频的数据。',
        ],
        skills: 'live-script creator-outreach clip-report',
      },
      {
        slug: 'dtc-shopify-manager',
        title: ['Online Brand Manager', '独立站品牌运营'],
        summary: [
          'Runs a brand’s own shop: pages, newsletters, returning customers.',
          '经营品牌独立站：页面、邮件营销与复购。',
        ],
        skills: 'landing-page newsletter conversion-review seo-basics',
      },
      {
        slug: 'cn-marketplace-operator',
        title: ['Chinese Marketplace Operator', '国内电商平台运营'],
        summary: [
          'Keeps shops on Chinese marketplaces ready for the next festival.',
          '运营国内平台店铺，备战每一次大促。',
        ],
        skills: 'campaign-planner listing-writer ad-report',
        market: 'cn',
        cnCode: '4-01-02-01',
      },
      {
        slug: 'foreign-trade-specialist',
        title: ['Foreign Trade Specialist', '外贸业务专员'],
        summary: [
          'Finds buyers abroad, writes offers and follows each shipment.',
          '开发海外客户、报价并跟进每一票货。',
        ],
        skills: 'buyer-research quotation shipment-tracker',
        cnCode: '4-01-01-03',
      },
    ],
  },
  {
    id: 'tech_engineering',
    name: ['Software & data', '软件与数据'],
    deliverables: [
      ['Working code with tests', '带测试的可运行代码'],
      ['Short design note', '简明设计说明'],
      ['Report with charts and their source', '附数据来源的图表报告'],
      ['List of open risks', '风险清单'],
    ],
    redLines: [
      ['No secrets in code or logs', '代码与日志中不出现密钥'],
      ['Nothing is deployed without you', '未经确认不上线'],
      ['No figure without its source', '不使用来源不明的数据'],
    ],
    jobs: [
      {
        slug: 'software-engineer',
        title: ['Software Engineer', '软件工程师'],
        summary: [
          'Reads code, finds faults, writes and tests what is missing.',
          '阅读代码、定位故障、补齐功能并测试。',
        ],
        skills: 'code-review test-writer bug-report release-notes',
        popular: true,
        socCode: '15-1252',
        cnCode: '2-02-10-03',
      },
      {
        slug: 'indie-developer',
        title: ['Independent Developer', '独立开发者'],
        summary: [
          'Takes a product of one’s own from the idea to the first customers.',
          '把自己的产品从想法做到第一批用户。',
        ],
        skills: 'idea-check landing-page code-review',
      },
      {
        slug: 'data-analyst',
        title: ['Data Analyst', '数据分析师'],
        summary: ['Turns tables into answers that people can act on.', '把数据变成可以行动的结论。'],
        skills: 'data-analyst sql-helper chart-maker',
        popular: true,
        socCode: '15-2051',
        cnCode: '2-02-30-09',
      },
      {
        slug: 'ai-ml-engineer',
        title: ['AI Engineer', '人工智能工程师'],
        summary: [
          'Builds on language models: retrieval, agents and honest measurements.',
          '基于大模型构建检索、智能体并做真实评测。',
        ],
        skills: 'paper-digest eval-runner code-review',
      },
    ],
  },
  {
    id: 'media',
    name: ['Media & content', '媒体与内容'],
    deliverables: [
      ['Content calendar for a month', '一个月的内容日历'],
      ['Post with three headlines', '带三个标题备选的图文'],
      ['Shot list', '分镜清单'],
    ],
    redLines: [
      ['Advertising is marked as such', '广告内容明确标注'],
      ['No pictures or music without a licence', '不使用无授权的图片与音乐'],
    ],
    jobs: [
      {
        slug: 'social-media-creator',
        title: ['Social Media Creator', '自媒体博主'],
        summary: [
          'Finds topics, writes posts and learns what readers like.',
          '找选题、写内容、复盘读者喜好。',
        ],
        skills: 'topic-finder post-writer cover-maker',
        popular: true,
      },
      {
        slug: 'marketing-manager',
        title: ['Marketing Manager', '市场营销经理'],
        summary: [
          'Plans campaigns, briefs designers and reports what they brought in.',
          '策划营销活动、对接设计并复盘投放效果。',
        ],
        skills: 'campaign-planner post-writer ad-report',
      },
      {
        slug: 'video-producer-editor',
        title: ['Video Producer', '视频编导与剪辑'],
        summary: ['Plans the shoot, cuts the clips and adds subtitles.', '策划拍摄、剪辑成片并配字幕。'],
        skills: 'shot-list subtitle-maker clip-cutter',
        socCode: '27-4032',
      },
    ],
  },
  {
    id: 'finance',
    name: ['Finance & tax', '财务与税务'],
    deliverables: [
      ['Monthly closing checklist', '月度结账清单'],
      ['Overview of income and expenses', '收支总览'],
      ['Documents that are still missing', '待补资料清单'],
    ],
    redLines: [
      ['No return is filed without you', '未经确认不提交申报'],
      ['No advice on how to hide income', '不提供隐瞒收入的建议'],
      ['No transfer of money', '不进行任何转账'],
    ],
    jobs: [
      {
        slug: 'cpa-corporate-accountant',
        title: ['Corporate Accountant', '企业会计'],
        summary: ['Keeps the books, matches payments and closes the month.', '记账、对账并完成月结。'],
        skills: 'bookkeeping reconciliation closing-checklist',
        popular: true,
        socCode: '13-2011',
        cnCode: '2-06-03-00',
      },
      {
        slug: 'us-tax-preparer-advisor',
        title: ['US Tax Preparer', '美国报税顾问'],
        summary: [
          'Collects forms, finds deductions and prepares the return.',
          '整理表单、梳理抵扣并准备申报。',
        ],
        skills: 'tax-form-reader deduction-finder',
        market: 'us',
        socCode: '13-2082',
      },
      {
        slug: 'cn-tax-finance-manager',
        title: ['Chinese Tax Manager', '中国税务与财务经理'],
        summary: ['Looks after invoices, VAT and the yearly settlement.', '管理发票、增值税与年度汇算清缴。'],
        skills: 'invoice-check vat-calendar',
        market: 'cn',
        cnCode: '2-06-05-01',
      },
      {
        slug: 'personal-financial-planner',
        title: ['Personal Financial Planner', '个人理财规划师'],
        summary: [
          'Plans a budget, compares loans and keeps goals in view.',
          '制定预算、比较贷款、盯住财务目标。',
        ],
        skills: 'budget-planner loan-compare',
      },
    ],
  },
  {
    id: 'law',
    name: ['Law', '法律'],
    deliverables: [
      ['Contract with remarks', '带批注的合同'],
      ['Summary of the open points', '待决事项摘要'],
    ],
    redLines: [
      ['A lawyer has the last word', '最终意见以执业律师为准'],
      ['Files of clients stay confidential', '客户材料严格保密'],
    ],
    jobs: [
      {
        slug: 'paralegal-legal-assistant',
        title: ['Legal Assistant', '法务助理'],
        summary: ['Reads contracts, marks risks and keeps deadlines.', '审合同、标风险、守期限。'],
        skills: 'contract-review deadline-keeper',
        popular: true,
        socCode: '23-2011',
      },
    ],
  },
  {
    id: 'property',
    name: ['Property', '房产'],
    deliverables: [
      ['Comparison of three homes', '三套房源对比'],
      ['Costs over ten years', '十年持有成本测算'],
    ],
    redLines: [
      ['No promise about future prices', '不承诺房价走势'],
      ['Everybody gets the same offers', '不因身份区别对待客户'],
    ],
    jobs: [
      {
        slug: 'us-real-estate-agent',
        title: ['US Real Estate Agent', '美国房产经纪'],
        summary: ['Compares homes, prepares viewings and follows offers.', '对比房源、安排看房、跟进报价。'],
        skills: 'home-compare listing-writer',
        market: 'us',
        socCode: '41-9022',
      },
      {
        slug: 'cn-real-estate-consultant',
        title: ['Chinese Home Buying Consultant', '中国购房顾问'],
        summary: [
          'Explains loans and rules, and compares neighbourhoods.',
          '讲清贷款与政策，对比板块与小区。',
        ],
        skills: 'home-compare loan-compare',
        market: 'cn',
      },
      {
        slug: 'property-airbnb-host',
        title: ['Holiday Home Host', '民宿房东'],
        summary: ['Answers guests, plans cleaning and adjusts prices.', '回复房客、安排保洁、调整房价。'],
        skills: 'guest-replies price-calendar',
      },
    ],
  },
  {
    id: 'travel',
    name: ['Travel', '旅行'],
    deliverables: [
      ['Plan for each day with times', '带时间的每日行程'],
      ['Packing list', '行李清单'],
    ],
    redLines: [['Nothing is booked without you', '未经确认不预订']],
    jobs: [
      {
        slug: 'travel-concierge-planner',
        title: ['Travel Planner', '旅行规划师'],
        summary: ['Finds trains, flights and rooms that fit together.', '搭配合适的车次、航班与酒店。'],
        skills: 'route-planner fare-watch hotel-compare',
        socCode: '41-3041',
      },
    ],
  },
  {
    id: 'office',
    name: ['Management & office', '管理与行政'],
    deliverables: [
      ['Briefing before each meeting', '会前简报'],
      ['Decisions with their owners', '决议与负责人清单'],
      ['Weekly plan', '每周计划'],
    ],
    redLines: [
      ['No message goes out in your name unseen', '未经过目不以你的名义发信'],
      ['Salaries and contracts stay private', '薪酬与合同信息保密'],
    ],
    jobs: [
      {
        slug: 'founder-ceo-copilot',
        title: ['Founder', '创始人'],
        summary: [
          'Prepares decisions, numbers and the next conversation.',
          '为决策、数据与下一场谈话做准备。',
        ],
        skills: 'decision-memo investor-update meeting-brief',
        popular: true,
        socCode: '11-1011',
      },
      {
        slug: 'executive-assistant',
        title: ['Executive Assistant', '高管助理'],
        summary: ['Keeps calendar, mail and travel in order.', '打理日程、邮件与差旅。'],
        skills: 'meeting-brief mail-triage calendar-keeper',
        socCode: '43-6011',
      },
    ],
  },
  {
    id: 'people',
    name: ['Sales & people', '销售与人力'],
    deliverables: [
      ['Profile of the company or person', '公司或候选人画像'],
      ['First message in two versions', '两版开场消息'],
    ],
    redLines: [
      ['No judgement by age, origin or gender', '不因年龄、籍贯、性别做判断'],
      ['No discount without your consent', '未经同意不承诺折扣'],
    ],
    jobs: [
      {
        slug: 'hr-recruiter-ta',
        title: ['Recruiter', '招聘专员'],
        summary: ['Writes job ads, reads applications and plans interviews.', '写职位、看简历、排面试。'],
        skills: 'job-ad cv-digest interview-guide',
        socCode: '13-1071',
      },
      {
        slug: 'b2b-account-executive',
        title: ['Account Executive', '大客户销售'],
        summary: ['Researches companies, writes offers and follows up.', '调研客户、撰写报价并持续跟进。'],
        skills: 'buyer-research quotation follow-up',
      },
    ],
  },
  {
    id: 'home',
    name: ['Home & family', '家庭生活'],
    deliverables: [
      ['Menu and shopping list for the week', '一周菜单与采购清单'],
      ['Calendar of bills', '账单日历'],
    ],
    redLines: [['Children’s data stays at home', '不外传孩子的信息']],
    jobs: [
      {
        slug: 'household-family-manager',
        title: ['Family Manager', '家庭生活管家'],
        summary: ['Plans meals, bills, repairs and everybody’s week.', '安排三餐、账单、维修与全家日程。'],
        skills: 'menu-planner bill-calendar',
      },
    ],
  },
  {
    id: 'health',
    name: ['Health', '健康'],
    deliverables: [
      ['Plan for four weeks', '四周计划'],
      ['Studies with their quality', '附证据等级的文献清单'],
    ],
    redLines: [
      ['No diagnosis and no prescription', '不做诊断、不开处方'],
      ['Emergencies go to a doctor at once', '紧急情况立即就医'],
    ],
    jobs: [
      {
        slug: 'nutrition-fitness-coach',
        title: ['Nutrition & Fitness Coach', '营养与健身教练'],
        summary: ['Plans meals and training that last.', '制定能坚持的饮食与训练计划。'],
        skills: 'menu-planner training-plan',
      },
      {
        slug: 'physician-clinical-researcher',
        title: ['Clinical Researcher', '临床医生与研究者'],
        summary: ['Finds studies, compares them and drafts papers.', '检索文献、比较证据、起草论文。'],
        skills: 'paper-digest evidence-table citation-check',
        socCode: '19-1042',
      },
    ],
  },
  {
    id: 'learning',
    name: ['Research & learning', '科研与学习'],
    deliverables: [
      ['Reading list with notes', '带笔记的阅读清单'],
      ['Study plan until the exam', '考前学习计划'],
    ],
    redLines: [
      ['No text that others hand in as their own', '不代写论文与作业'],
      ['No source that wasn’t read', '不引用未读过的文献'],
    ],
    jobs: [
      {
        slug: 'academic-researcher-phd',
        title: ['Academic Researcher', '科研与博士生'],
        summary: ['Reads papers, keeps notes and checks citations.', '读论文、做笔记、核对引用。'],
        skills: 'paper-digest citation-check',
      },
      {
        slug: 'independent-lifelong-learner',
        title: ['Lifelong Learner', '备考与终身学习者'],
        summary: ['Explains, asks questions and keeps to the plan.', '讲解、提问并督促学习计划。'],
        skills: 'study-plan quiz-maker flash-cards',
        popular: true,
      },
    ],
  },
];

/**
 * Picks one language out of a list of pairs and keeps the order, which the coaching plans rely on
 * when they take the first element. For the red lines of travel, language 1 gives ['未经确认不预订']. It
 * runs anew for each job, so two jobs of one industry have equal lists but not the same array, and
 * a change to one does not show in the other.
 */
const side = (pairs: Pair[], language: 0 | 1) => pairs.map((pair) => pair[language]);

/** The occupations that an assistant can have, as the server tells them. */
export const occupations = industries.flatMap(({ id, deliverables, redLines, jobs }) =>
  jobs.map(({ slug, title, summary, skills, market = 'both', popular = false, socCode, cnCode }) => ({
    ...{ slug, market, popular, socCode, cnCode, category: id },
    ...{ titleEn: title[0], titleZh: title[1], summaryEn: summary[0], summaryZh: summary[1] },
    skillSlugs: skills.split(' '),
    deliverablesEn: side(deliverables, 0),
    deliverablesZh: side(deliverables, 1),
    redLinesEn: side(redLines, 0),
    redLinesZh: side(redLines, 1),
    drillCountEn: 3,
    drillCountZh: 3,
  })),
);

/**
 * The count is that of the samples, 5 for trade and 1 for home. categoriesOf() spreads these
 * objects and replaces the count with that of the templates it is given, so the operators' list of
 * a fresh library shows 2 for home, because of the beekeeping entry. The order here is the order
 * in which industries are listed, and an industry without matching templates stays in the list
 * with 0.
 */
export const categories = industries.map(({ id, name: [en, zh], jobs }) => ({
  id,
  en,
  zh,
  count: jobs.length,
}));

/** What the drills of every occupation teach. */
export const drillLessons = [
  {
    title: 'Ask for the goal before the first draft',
    lessonText: 'Two of three drafts missed what was wanted. One question at the beginning saves an hour.',
  },
  {
    title: 'Name the source of every figure',
    lessonText:
      'Figures without a source had to be looked up again. Put it in brackets right behind the figure.',
  },
  {
    title: 'Say what was left out',
    lessonText: 'A short answer is fine as long as it says which part is missing, and why.',
  },
];
