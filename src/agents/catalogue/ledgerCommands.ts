/*
 * Makes the "/" menu entries for ledgers. First the existing ledgers are gathered; without one,
 * nothing is offered. A half-typed command word then gives the one root entry, and the word with a
 * space after it gives the ledgers whose key or name holds the rest.
 */
import type { AccountingStatus } from '../../chat/channel/channelSettings';
import type { SlashItem } from '../../chat/model/slashCommands';
import type { Language } from '../../core/session/texts';
import { type Ledger, ledgerName } from '../../memory/ledgers/ledgerList';

const LONGEST_DESCRIPTION = 1024;

/** The ledgers that exist: those that were switched on, and those that the assistant has set up itself. */
function existingLedgers(enabled: readonly string[], groups: readonly Ledger[]) {
  // Keyed by ledger, so one that is both switched on and reported appears once.
  const ledgers = new Map<string, Ledger>();
  for (const key of enabled) if (key.trim()) ledgers.set(key, { key, ledgerKey: key, isPlaceholder: false });
  for (const group of groups) {
    const { ledgerKey: key, ownership, isPlaceholder } = group;
    const isOwn = ownership === 'discovered' && !isPlaceholder;
    // Replacing an entry keeps its place in the map. A switched-on ledger thus takes over the
    // fuller data of its group, while a group that is neither switched on nor discovered is left
    // out.
    if (key && (isOwn || ledgers.has(key))) ledgers.set(key, group);
  }
  return [...ledgers];
}

/** The ledgers that the "/" menu offers for what was typed. The assistant knows them by their Chinese names. */
export function accountingCommandSuggestions(
  query: string,
  { enabled, enabledLedgers = [] }: AccountingStatus,
  groups: readonly Ledger[],
  language: Language,
): readonly SlashItem[] {
  const ledgers = enabled === true ? existingLedgers(enabledLedgers, groups) : [];
  if (!ledgers.length) return [];
  const text = query.replace(/^\//, '').toLowerCase();
  const word = language === 'zh' ? '记账' : 'accounting';
  // True for an empty text too, so a bare "/" offers the root entry.
  if (word.startsWith(text)) {
    return [
      {
        id: 'accounting-root',
        command: `/${word}`,
        labelEn: 'Accounting',
        labelZh: '记账',
        descriptionEn: 'Choose an enabled ledger',
        descriptionZh: '选择已开启的账本',
        capabilityRoot: true,
      },
    ];
  }
  // Either word is accepted in both languages. "accounting " gives an empty `wanted`, which every
  // name contains, so all ledgers match.
  const wanted = /^(?:记账|accounting)[ \t]+([^\r\n]*)$/.exec(text)?.[1]?.trim();
  if (wanted === undefined) return [];
  return ledgers.flatMap(([key, ledger]) => {
    const [labelEn, labelZh] = ledgerName(ledger);
    const isWanted = [key, labelEn, labelZh].some((name) => name.toLowerCase().includes(wanted));
    // A command stands on one line.
    if (!isWanted || /[\r\n\0]/.test(labelZh)) return [];
    const description = String(ledger.description ?? '').slice(0, LONGEST_DESCRIPTION);
    return {
      id: `accounting-${key}`,
      command: `/${word} ${labelZh}`,
      ...{ labelEn, labelZh, descriptionEn: description, descriptionZh: description },
    };
  });
}
