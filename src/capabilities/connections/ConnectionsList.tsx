import { type Language, textIn } from '../../core/session/texts';
import { drawEach } from '../../core/ui/controls/Boundary';
import { Badge } from '../../core/ui/controls/Card';
import type { CapabilitiesSnapshot } from '../records';
import { AccountRow } from './AccountRow';
import { type ConnectionActions, type ConnectionProps, ConnectionRow } from './ConnectionRow';
import { connectionSections, isConnected } from './catalog';
import { LocalCalendarLink } from './LocalCalendarLink';
import { useLocalCalendar } from './localCalendar';
import { SiteRow } from './SiteRow';

/** The accounts of an assistant on an AI computer, and what their owner may do with them. */
interface Accounts {
  snapshot: CapabilitiesSnapshot;
  actions: ConnectionActions;
  siteActions: ConnectionActions;
}

interface ConnectionsListProps {
  language: Language;
  focusAccount?: string;
  /** Without it there is no AI computer, and the list only shows what one could reach. */
  accounts?: Accounts;
}

/** All outside accounts that an assistant can be given, the connected ones first. */
export function ConnectionsList({ language, focusAccount, accounts }: ConnectionsListProps) {
  const t = textIn(language);
  const hasLocalCalendar = !!useLocalCalendar().data?.binding?.deviceId;
  const sections = connectionSections(
    language,
    (item) => !!accounts && isConnected(item, accounts.snapshot, hasLocalCalendar),
  );
  // All in one row of siblings: an account that is connected keeps the focus on its way to the top.
  return (
    <div className="pt-2 text-sm">
      {sections.flatMap(({ title, items, isCounted }) => [
        <h3 key={title[0]} className="mt-6 flex items-center gap-2 pb-1 first:mt-0">
          {t(...title)}
          {isCounted && <Badge>{items.length}</Badge>}
        </h3>,
        ...drawEach(items, (item) => {
          const row = { item, language, isFocused: item.id === focusAccount };
          return <Account key={item.id} {...row} accounts={accounts} />;
        }),
      ])}
    </div>
  );
}

function Account({ accounts, ...row }: ConnectionProps & Pick<ConnectionsListProps, 'accounts'>) {
  const { id, kind } = row.item;
  if (kind === 'device_local_calendar') return <LocalCalendarLink {...row} />;
  if (!accounts) {
    const only = textIn(row.language)('AI Computer only', '仅限 AI 电脑');
    return <ConnectionRow {...row} facts={<Badge>{only}</Badge>} />;
  }
  const { snapshot, actions, siteActions } = accounts;
  return kind === 'browser' ? (
    <SiteRow {...row} {...siteActions} site={snapshot.browserAccounts[id]} />
  ) : (
    <AccountRow {...row} {...actions} account={snapshot.oauthAccounts[id]} />
  );
}
