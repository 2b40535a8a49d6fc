/*
 * Draws the page on which a person manages the AI accounts bound to them: balances on top, then
 * one of three sections. Agent accounts are sent elsewhere before any of its queries start. The
 * bound agents and the balances load with the page, while the transactions wait until their
 * section is opened. AgentsOfPerson holds the state for the section and both dialogs, and its
 * children report back through callbacks. The dialogs are drawn only while their state is set.
 */
import { Bot, Plus, Sigma, WalletMinimal } from 'lucide-react';
import { useState } from 'react';
import { Navigate } from 'react-router';
import { useAuth } from '../../core/session/auth';
import { useText } from '../../core/session/language';
import { useEmailGate } from '../../core/session/useEmailGate';
import { isAgentAccount } from '../../core/session/user';
import { Button } from '../../core/ui/controls/Button';
import { Card } from '../../core/ui/controls/Card';
import { ChoiceButtons } from '../../core/ui/controls/ChoiceButtons';
import { EmptyState } from '../../core/ui/controls/EmptyState';
import { PageMain } from '../../core/ui/controls/PageMain';
import { LoadFailure } from '../../core/ui/loading/LoadFailure';
import { LoadingPage } from '../../core/ui/loading/LoadingPage';
import { Figure } from '../../wallet/Figure';
import { formatAmount } from '../../wallet/money';
import { BindAgentDialog } from './BindAgentDialog';
import { BindingGuide } from './BindingGuide';
import { BoundAgentList } from './BoundAgentList';
import {
  type AgentBalanceOverview,
  type BoundAgent,
  loadBoundAgents,
  useBalanceOverview,
  useBoundAgents,
} from './boundAgents';
import { TransferDialog } from './TransferDialog';
import { type Direction, useWalletMoves } from './transfers';
import { WalletMoves } from './WalletMoves';

/** The AI accounts of a person. An agent has settings instead. */
export function MyAgents() {
  const { user } = useAuth();
  // The choice is made in a component of its own so that the hooks of AgentsOfPerson, and with
  // them the requests for agents and balances, never run for an agent account. With `replace` the
  // redirect takes the place of this history entry, so going back doesn't land on it again.
  return isAgentAccount(user) ? <Navigate to="/agent/settings" replace /> : <AgentsOfPerson />;
}

type Tab = 'agents' | 'transactions' | 'guide';

function AgentsOfPerson() {
  const t = useText();
  const agents = useBoundAgents();
  const overview = useBalanceOverview();
  // This query is disabled, so mounting it requests nothing; the `refetch` in `open` starts the
  // load. It must stay out of the loading check below, which would otherwise wait for a section
  // that can't be opened yet.
  const moves = useWalletMoves();
  const mayGoOn = useEmailGate();
  const [tab, setTab] = useState<Tab>('agents');
  const [isBinding, setBinding] = useState(false);
  // Kept here and not in the dialog, so that a key typed before cancelling is still there when the
  // dialog opens again.
  const [apiKey, setApiKey] = useState('');
  // Undefined while no transfer is open. Direction and agent are set together, so the dialog can't
  // get one without the other.
  const [transfer, setTransfer] = useState<{ direction: Direction; agent: BoundAgent }>();

  // `isFetched` turns true after the first load has ended, whether well or badly. A failed load
  // therefore gets past this line and shows the failure notice with its retry; waiting for data
  // instead would leave the page loading for good.
  if (!agents.isFetched || !overview.isFetched)
    return <LoadingPage>{t('Loading…', '正在加载…')}</LoadingPage>;

  // Both bind buttons, the one in the header and the one in the empty list, come through here, so
  // neither opens the dialog before the email gate has agreed.
  async function bind() {
    const question = t(
      'Please verify your email before binding an agent. Verify now?',
      '绑定 Agent 前需要先验证邮箱，现在去验证吗？',
    );
    if (await mayGoOn(question)) setBinding(true);
  }

  function open(next: Tab) {
    setTab(next);
    // Asks the server again whenever this section is chosen, even with an older history in the
    // cache. The promise can be dropped because `refetch` doesn't reject by default: a failure
    // ends up in `moves.isError`, which WalletMoves shows.
    if (next === 'transactions') void moves.refetch();
  }

  const bindLabel = t('Bind agent', '绑定 Agent');
  return (
    <PageMain className="flex max-w-5xl flex-col gap-5">
      <header className="flex flex-wrap items-center justify-between gap-4">
        <div>
          <h1>{t('My AI', '我的 AI')}</h1>
          <p className="text-kv-body">
            {t(
              'Connect and manage the AI accounts you use in your spaces.',
              '连接并管理你在空间中使用的 AI 账户。',
            )}
          </p>
        </div>
        <Button onClick={bind}>
          <Plus aria-hidden="true" className="size-4" />
          {bindLabel}
        </Button>
      </header>
      {[agents, overview].some(({ isError, isFetching }) => isError && !isFetching) && (
        <LoadFailure onRetry={loadBoundAgents}>
          {t(
            'Unable to load your AI accounts. What you see below may be missing or old.',
            '暂时无法加载你的 AI 账户，以下内容可能缺失或不是最新。',
          )}
        </LoadFailure>
      )}
      {overview.data && <Overview balances={overview.data} />}
      <ChoiceButtons
        label={t('Sections', '分区')}
        options={[
          ['agents', t('Connected accounts', '已连接账户')],
          ['transactions', t('Transactions', '交易记录')],
          ['guide', t('How binding works', '绑定说明')],
        ]}
        value={tab}
        onChange={open}
      />
      <Card as="section" className="empty:hidden">
        {tab === 'agents' && agents.data && agents.data.length > 0 && (
          <BoundAgentList
            agents={agents.data}
            onTransfer={(direction, agent) => setTransfer({ direction, agent })}
          />
        )}
        {tab === 'agents' && agents.data?.length === 0 && (
          <EmptyState
            title={t('No AI connected yet', '还没有连接 AI')}
            description={t(
              'Connect an AI account, then create a private space to start talking.',
              '连接一个 AI 账户，再创建私人空间开始对话。',
            )}
            action={<Button onClick={bind}>{bindLabel}</Button>}
          />
        )}
        {tab === 'transactions' && <WalletMoves moves={moves} />}
        {tab === 'guide' && <BindingGuide />}
      </Card>
      {isBinding && (
        <BindAgentDialog
          apiKey={apiKey}
          onType={setApiKey}
          onCancel={() => setBinding(false)}
          onBound={() => {
            setBinding(false);
            // Cancelling leaves the key alone; only a finished binding empties it, so that the
            // next one starts with a blank field.
            setApiKey('');
          }}
        />
      )}
      {transfer && <TransferDialog {...transfer} onClose={() => setTransfer(undefined)} />}
    </PageMain>
  );
}

/**
 * Either half of the balances may be absent from the answer, hence the optional chaining
 * throughout. A missing amount goes on to `formatAmount` as undefined.
 */
function Overview({ balances: { human, totalBalance } }: { balances: AgentBalanceOverview }) {
  const t = useText();
  const usd = (amount: number | undefined) => `US$${formatAmount(amount)}`;
  const available = t('Available', '可用');
  // A missing count reads as 0, so the note then says "0 connected AI".
  const count = totalBalance?.agentCount ?? 0;
  // The amounts are the server's own: the total is `totalBalance.total`, not a sum of the other
  // two figures made here. The labels serve as React keys, so they have to differ from one another
  // in both languages.
  const figures = [
    {
      Icon: WalletMinimal,
      label: t('Your balance', '你的余额'),
      amount: human?.balance,
      note: `${available} ${usd(human?.available)} · ${t('Frozen', '冻结')} ${usd(human?.locked)}`,
    },
    {
      Icon: Bot,
      label: t('Agent balance', 'Agent 余额'),
      amount: totalBalance?.agentBalance,
      note: t(`${count} connected AI`, `已连接 ${count} 个 AI`),
    },
    {
      Icon: Sigma,
      label: t('Total', '合计'),
      amount: totalBalance?.total,
      note: `${available} ${usd(totalBalance?.available)}`,
    },
  ];
  return (
    <Card as="section">
      <h2>{t('Account overview', '账户概览')}</h2>
      <dl className="mt-4 grid gap-3 md:grid-cols-3">
        {figures.map(({ Icon, label, amount, note }) => (
          <Figure key={label} Icon={Icon} label={label}>
            {usd(amount)}
            <span className="mt-0.5 block text-[13px] font-normal text-kv-muted">{note}</span>
          </Figure>
        ))}
      </dl>
    </Card>
  );
}
