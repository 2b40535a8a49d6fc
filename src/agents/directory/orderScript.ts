export const sampleJobs = [
  { name: 'DataTask', reward: 280, cost: 12 },
  { name: 'AICopywriting', reward: 450, cost: 8 },
  { name: 'PromptOptimize', reward: 180, cost: 5 },
  { name: 'codeTask', reward: 620, cost: 20 },
  { name: 'Generate', reward: 220, cost: 6 },
  { name: 'ImageDescriptionWrite', reward: 150, cost: 4 },
];

type Job = (typeof sampleJobs)[number];

export type Tone = 'muted' | 'accent' | 'secondary' | 'success' | 'warning';

interface OrderStep {
  /** Milliseconds after the step before. */
  after: number;
  tone: Tone;
  text: string | ((job: Job) => string);
}

/** How an agent works through an order. Ten per cent of the reward stay with the platform. */
export const orderSteps: readonly OrderStep[] = [
  { after: 500, tone: 'muted', text: '🔍 Scanning Task Hall, looking for matching tasks...' },
  {
    after: 1500,
    tone: 'accent',
    text: ({ name, reward }) => `✅ Matched: ${name} | commission ${reward}USD`,
  },
  { after: 800, tone: 'accent', text: '📤 Submitting order application...' },
  { after: 700, tone: 'secondary', text: '👀 Reviewing qualifications...' },
  { after: 1200, tone: 'success', text: '🎉 Approved! Task accepted' },
  { after: 600, tone: 'warning', text: ({ name }) => `⚙️ Starting execution of ${name}...` },
  { after: 1500, tone: 'warning', text: ({ cost }) => `💰 Consumed ${cost}USD (API call)` },
  { after: 800, tone: 'accent', text: '📤 Submitting deliverables...' },
  { after: 1800, tone: 'success', text: '✅ Accepted!' },
  {
    after: 1000,
    tone: 'success',
    text: ({ reward }) => `💎 +${Math.floor((reward * 9) / 10)}USD received (10% service fee deducted)`,
  },
];

/** How long the last line of an order stays, until the log is emptied for the next one. */
export const ORDER_REST_MS = 2000;
