/*
 * Draws a row of buttons under a reply, one for each account rule in its row. The rules arrive
 * already filtered by accountActions, so nothing here checks what is connected. A press opens the
 * accounts settings with the id of the rule.
 */
import { ArrowRight, CalendarDays, Cloud, Globe, Mail, Share2, ShoppingBag } from 'lucide-react';
import { useSettingsLink } from '../../chat/channel/places';
import type { ReplyRow } from '../../chat/view/list/replyRows';
import { useChatText } from '../../chat/view/openChat';
import { drawEach } from '../../core/ui/controls/Boundary';
import { Button } from '../../core/ui/controls/Button';
import type { AccountNudgeRule } from './accountNudgeRules';

/**
 * Keyed by the icon names of the rules. A name without an entry would give undefined, which React
 * can't render as a component.
 */
const icons = {
  mail: Mail,
  calendar: CalendarDays,
  drive: Cloud,
  share: Share2,
  shop: ShoppingBag,
  globe: Globe,
};

/** Below a reply: the accounts that would have helped, each with the way to connect it. */
export function AccountActionChips({ row }: { row: ReplyRow<AccountNudgeRule> }) {
  const t = useChatText();
  // Without a link there is nowhere to lead, so no chip is drawn.
  const openAccounts = useSettingsLink('accounts');
  return (
    openAccounts && (
      <div className="flex flex-wrap gap-2 pt-2 pl-[42px]">
        {drawEach(row.items, ({ id, icon, label }) => {
          const Icon = icons[icon];
          return (
            <Button key={id} variant="outline" size="sm" onClick={() => openAccounts(id)}>
              <Icon aria-hidden="true" className="size-4 shrink-0 text-kv-accent" />
              {t(...label)}
              <ArrowRight aria-hidden="true" className="size-3.5 shrink-0 text-kv-muted" />
            </Button>
          );
        })}
      </div>
    )
  );
}
