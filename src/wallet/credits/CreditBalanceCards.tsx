/*
 * Turns one `CreditBalance` into text for two layouts: the summary cards, and the detailed view
 * with its notes on use. Both read their amounts through `amountsOf`, which binds a balance first
 * and then looks up fields by name. A balance that never loaded thus shows dashes throughout, not
 * zeros that could pass for an empty account. Nothing is calculated or stored here.
 */
import { CircleCheck, Lock, Wallet } from 'lucide-react';
import { Card } from '../../core/ui/controls/Card';
import { AmountList } from '../AmountList';
import { Figure } from '../Figure';
import { formatAmount } from '../money';
import type { CreditBalance } from './credits';

/** An amount that a balance leaves out is 0. Nobody knows those of one that could not be read. */
const amountsOf = (balance: CreditBalance | undefined) => (name: keyof CreditBalance) =>
  balance ? formatAmount(balance[name]) : '—';

/** What the account holds, and what was spent and recharged so far. */
export function CreditBalanceCards({ balance }: { balance?: CreditBalance }) {
  // Binding the balance once lets the rows below name just a field. Without a balance each call
  // gives '—'; with `{ totalCredits: 12 }`, `amount('totalCredits')` formats 12.
  const amount = amountsOf(balance);
  // The colour follows the field and not its value, so spending looks the same at 0 or as a dash.
  const spent = (name: keyof CreditBalance) => <span className="text-kv-err">{amount(name)}</span>;
  const recharged = (name: keyof CreditBalance) => <span className="text-kv-ok">{amount(name)}</span>;
  // A fragment adds no element, so both cards become children of the caller's flex column and take
  // their spacing from it.
  return (
    <>
      <Card as="section">
        <h2>USD Balance</h2>
        <p className="mt-3 text-4xl font-semibold tracking-tight wrap-anywhere tabular-nums">
          {amount('availableCredits')}
        </p>
        <p className="mt-1 mb-4 text-sm text-kv-muted">AvailableUSD</p>
        <AmountList
          rows={[
            ['FrozenUSD', amount('frozenCredits')],
            ['USD', amount('totalCredits')],
          ]}
        />
      </Card>
      <Card as="section" className="flex flex-col gap-4">
        <h2>USDUse</h2>
        <AmountList
          rows={[
            ['thisUse', spent('monthlyUsage')],
            ['This month recharge', recharged('monthlyRecharge')],
            ['Use', spent('totalUsage')],
            ['Total recharge', recharged('totalRecharge')],
          ]}
        />
      </Card>
    </>
  );
}

/**
 * Each sentence is also the React key of its list item, so no two may be equal.
 */
const uses = [
  'USDAvailableatDonePlatformTask',
  'Tasks CompletedcangetgetUSD',
  'USD can be withdrawn to Alipay or bank card',
  'USD can be transferred to other users',
];

/** The balance in full, with what it is good for. */
export const CreditBalanceDetails = ({ balance }: { balance?: CreditBalance }) => (
  <div className="flex flex-col gap-5">
    <dl className="grid gap-3 sm:grid-cols-2">
      <Figure Icon={Wallet} label="AvailableUSD">
        {amountsOf(balance)('availableCredits')}
        <Caption>AvailableatTasks CompletedService</Caption>
      </Figure>
      <Figure Icon={Lock} label="FrozenUSD">
        {amountsOf(balance)('frozenCredits')}
        <Caption>ProcessingAmount</Caption>
      </Figure>
    </dl>
    <section className="rounded-2xl bg-kv-soft p-4 text-sm text-kv-body">
      <h3 className="text-base text-kv-ink">USDUseDescription</h3>
      <ul className="mt-3 flex flex-col gap-2.5">
        {uses.map((use) => (
          <li key={use} className="flex gap-2.5 wrap-anywhere">
            <CircleCheck aria-hidden="true" className="mt-0.5 size-[18px] shrink-0 text-kv-ok" />
            {use}
          </li>
        ))}
      </ul>
    </section>
  </div>
);

/**
 * Declared below the component that uses it, which works because that component runs at render
 * time, when the whole module has been evaluated.
 */
const Caption = ({ children }: { children: string }) => (
  <span className="mt-0.5 block text-[13px] font-normal text-kv-muted">{children}</span>
);
