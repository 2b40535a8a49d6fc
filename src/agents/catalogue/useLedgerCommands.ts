/*
 * Builds the ledger suggestions of the "/" menu from two queries in a row: the accounting status
 * comes first, and its result decides whether the summary is enabled. The returned function stays
 * the same until the status, the groups or the language change.
 */
import { useMemo } from 'react';
import { useAccountingStatus } from '../../chat/channel/channelSettings';
import type { SlashSource } from '../../chat/model/slashCommands';
import { useOpenChat } from '../../chat/view/openChat';
import { buildLedgerList } from '../../memory/ledgers/ledgerList';
import { useLedgerSummary } from '../../memory/ledgers/ledgers';
import { accountingCommandSuggestions } from './ledgerCommands';

/** The ledgers of the open channel, for the "/" menu. */
export function useLedgerCommands(): SlashSource {
  const { teamId, isPrivate, isOwner, language } = useOpenChat().channel;
  const status = useAccountingStatus(teamId, isPrivate).data;
  // While the status is still undefined, the strict comparison gives false and keeps the summary
  // off.
  const groups = useLedgerSummary(teamId, isOwner && status?.enabled === true).data?.ledgerGroups;
  return useMemo(() => {
    const ledgers = buildLedgerList(status, groups);
    return (query) => (status ? accountingCommandSuggestions(query, status, ledgers, language) : []);
  }, [status, groups, language]);
}
