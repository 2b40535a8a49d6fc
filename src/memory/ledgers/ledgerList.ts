import type { AccountingStatus } from '../../chat/channel/channelSettings';
import { type Labels, labelOf } from '../../core/ui/texts/labels';

/** A file in which the assistant keeps records of one kind, and where a row of it belongs. */
export interface LedgerPlace {
  ledgerKey?: string;
  ledgerType?: string;
  /** "discovered": the assistant has set it up itself; else it is one of the standard ledgers. */
  ownership?: string;
  sourceFile?: string;
}

/** A ledger as the summary has it. */
export interface LedgerGroup extends LedgerPlace {
  /** The number of its records. */
  count?: number;
  description?: string;
}

export interface Ledger extends LedgerGroup {
  /** Its identity. */
  key: string;
  /** It is only expected: nobody has reported it yet. */
  isPlaceholder: boolean;
}

const ledgerNames: Labels = {
  financial: ['Financial', '财务记账'],
  classes: ['Class', '课时记账'],
  subscriptions: ['Subscriptions', '订阅记账'],
  project_costs: ['Project Costs', '项目成本'],
  reading: ['Reading', '阅读'],
  daily_review: ['Daily Review', '每日复盘'],
  health: ['Health', '健康'],
  nutrition: ['Nutrition', '饮食'],
  todos: ['Todos', '待办'],
  ideas: ['Ideas', '灵感'],
  bugs: ['Bugs', '错误'],
  digital_assets: ['Digital Assets', '数字资产'],
  contacts: ['Contacts', '联系人'],
  self_correction: ['Self-Correction', '自我纠错'],
  resources: ['Resources', '资源'],
};

/** The assistant keeps these for itself: they show only where there is something in them. */
const hidden = ['resources', 'self_correction', 'self-correction'];

export const ledgerName = ({ ledgerKey, key }: Ledger) =>
  labelOf(ledgerNames, ledgerKey || key, 'itself')?.text ?? ['', ''];

const identityOf = ({ ownership, ledgerKey, ledgerType, sourceFile }: LedgerPlace) =>
  ownership === 'discovered' ? `discovered:${ledgerKey || sourceFile}` : ledgerKey || ledgerType || '';

/** The ledgers of a channel: the standard ones in their order, then whatever else the summary names. */
export function buildLedgerList(
  status: AccountingStatus | null | undefined,
  groups: readonly LedgerGroup[] = [],
): Ledger[] {
  const ledgers = new Map<string, Ledger>();
  const expect = (keys: readonly string[], isPlaceholder: boolean) => {
    for (const key of keys.filter((one) => !hidden.includes(one)))
      ledgers.set(key, { key, ledgerKey: key, ledgerType: key, ownership: 'canonical', isPlaceholder });
  };
  if (status?.enabled) expect(Object.keys(ledgerNames), true);
  expect(status?.enabledLedgers ?? [], false);
  for (const group of groups) {
    const key = identityOf(group);
    ledgers.set(key, { ...group, key, isPlaceholder: false });
  }
  return [...ledgers.values()];
}
