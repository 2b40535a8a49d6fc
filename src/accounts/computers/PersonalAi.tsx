/*
 * Shows the user's AI computers and holds together what the cards and the purchase dialog share.
 * The computers and the quotes are loaded here and passed down, as are one deletion and one set of
 * subscriptions. Purchases and renewals both report to the same paid list, which then tells the
 * page which card to lead the user to and whether the list still has to be read. Whether the
 * purchase dialog is open belongs to the caller; the two panels below the cards are toggled here.
 */
import { type ReactNode, useState } from 'react';
import { useText } from '../../core/session/language';
import { drawEach } from '../../core/ui/controls/Boundary';
import { Button } from '../../core/ui/controls/Button';
import { Card } from '../../core/ui/controls/Card';
import { InSight } from '../../core/ui/controls/InSight';
import { Notice } from '../../core/ui/controls/Notice';
import { LoadFailure } from '../../core/ui/loading/LoadFailure';
import { LoadingLine } from '../../core/ui/loading/LoadingLine';
import { usePaidList } from '../usePaidList';
import { AiComputerCard } from './AiComputerCard';
import { AiComputerPlanComparison } from './AiComputerPlanComparison';
import { CreateAiComputerDialog } from './CreateAiComputerDialog';
import { computersKey, titleOf, useComputerQuotes, useComputers } from './computers';
import { useDeletion } from './useDeletion';
import { useSubscriptions } from './useSubscriptions';

interface PersonalAiProps {
  /** The dialog for a new computer is open. */
  creating: boolean;
  /**
   * Called with true to open the dialog and with false to close it. This component doesn't
   * remember the answer, so the caller has to pass it back as `creating`.
   */
  onCreating: (open: boolean) => void;
  /** Leads to the other version of the assistant, where there is one. */
  onUsePlugin?: () => void;
  /** Stands below the computers, once they are there. */
  children?: ReactNode;
}

/** The user's AI computers: bought, watched while they are set up, renewed and deleted here. */
export function PersonalAi({ creating, onCreating, onUsePlugin, children }: PersonalAiProps) {
  const t = useText();
  // The default keeps `data.length` readable before the first load. An empty list therefore means
  // "none" only together with `isPending` and `isLoadingError`.
  const { data = [], dataUpdatedAt, isPending, isLoadingError, refetch } = useComputers();
  const paid = usePaidList(computersKey);
  // Compares with the time of the last successful load. The text it gives takes precedence over
  // the general loading error, so only one of the two is shown.
  const unread = paid.unlessReadSince(dataUpdatedAt);
  const quotes = useComputerQuotes();
  const subscriptions = useSubscriptions(quotes, paid.onPaid);
  // Created once for the whole list and not per card, which is what lets one running deletion lock
  // the button on the others.
  const deletion = useDeletion();
  // An order whose outcome isn't known outlives the dialog.
  const [open, setOpen] = useState({ plans: false, guide: false });
  // The dialog led there when it closed.
  const [ledToPlans, setLedToPlans] = useState<object>();
  // `as const` keeps the keys as the literals `plans` and `guide`, so they can index `open`.
  const toggles = [
    ['plans', t('Compare plans', '套餐对比')],
    ['guide', t('Getting started', '使用引导')],
  ] as const;

  // The welcome needs a finished load that found nothing, so a failed load never looks like having
  // no computers. The cards depend only on the data being there, so they stay in place when a
  // later reload fails.
  return (
    <section className="flex flex-col gap-5">
      <h2 className="sr-only">{t('My AI computers', '我的 AI 电脑')}</h2>
      <Notice tone="info">
        {t(
          'The AI computer runs on a dedicated computer that Kovalo hosts for you. Nothing to install, no token to copy: once it shows “Available”, just start chatting.',
          'AI 电脑版运行在 Kovalo 为你托管的专属电脑上，无需安装插件，也不需要复制 Token。显示“可用”后直接开始对话。',
        )}
      </Notice>
      {isPending && <LoadingLine />}
      {unread && (
        <InSight>
          <LoadFailure onRetry={refetch}>{unread}</LoadFailure>
        </InSight>
      )}
      {isLoadingError && !unread && (
        <LoadFailure onRetry={refetch}>
          {t('Unable to load your AI computers. Please retry.', '暂时无法加载 AI 电脑，请重试。')}
        </LoadFailure>
      )}
      {!isPending && !isLoadingError && data.length === 0 && (
        <Welcome onCreate={() => onCreating(true)} onUsePlugin={onUsePlugin} />
      )}
      {data.length > 0 && (
        <div className="grid items-start gap-4 lg:grid-cols-2">
          {drawEach(data, (computer) => (
            <AiComputerCard
              key={computer.teamId}
              computer={computer}
              arrival={paid.arrivalAt(titleOf(computer))}
              deletion={deletion}
              subscriptions={subscriptions}
            />
          ))}
        </div>
      )}
      {!isPending && (
        <div className="flex flex-wrap gap-2">
          {toggles.map(([key, label]) => (
            <Button
              key={key}
              variant="secondary"
              size="sm"
              aria-expanded={open[key]}
              onClick={() => {
                // Flips one panel and leaves the other: with both closed, pressing "Compare plans"
                // gives `plans: true, guide: false`.
                setOpen({ ...open, [key]: !open[key] });
                // Whoever opens the comparison by hand wasn't led there, so an earlier arrival
                // must not count again.
                setLedToPlans(undefined);
              }}
            >
              {label}
            </Button>
          ))}
        </div>
      )}
      {open.plans && <AiComputerPlanComparison quotes={quotes} arrival={ledToPlans} />}
      {open.guide && <AiComputerGuide />}
      {!isPending && children}
      {creating && (
        <CreateAiComputerDialog
          onClose={() => onCreating(false)}
          onCompare={() => {
            // The dialog has to go first, since the comparison stands on the page behind it.
            onCreating(false);
            // Sets `plans` to true instead of flipping it, because the comparison may already be
            // open.
            setOpen({ ...open, plans: true });
            // A fresh object each time, so a second visit differs from the first even though both
            // are empty.
            setLedToPlans({});
          }}
          onBought={(name) => {
            onCreating(false);
            // The name passed here is matched through `arrivalAt` with the title of a card, so the
            // new computer can be found once the list has it.
            paid.onPaid(name);
          }}
        />
      )}
    </section>
  );
}

/**
 * Takes the place of the cards for a user without computers. The button for the plugin appears
 * only when the caller has somewhere to lead to.
 */
function Welcome({ onCreate, onUsePlugin }: { onCreate: () => void; onUsePlugin?: () => void }) {
  const t = useText();
  return (
    <Card className="flex flex-col items-center gap-3 text-center sm:py-10">
      <img
        src="/kovalo/ezu/ezu-happy.webp"
        alt={t('Weni waving hello', 'Weni 开心地欢迎你')}
        width={220}
        height={220}
      />
      <p className="text-sm font-medium text-kv-accent">Hi, I’m Weni</p>
      <h3 className="text-[22px]">{t('Create your first Weni', '创建你的第一个 Weni')}</h3>
      <p className="max-w-lg text-kv-body">
        {t(
          'Weni is an AI with memory: it remembers you, understands you, and stays with you in life, study and work. Pick an AI computer hosted by Kovalo and start chatting in minutes.',
          'Weni 是有记忆的 AI：记住你、理解你，在生活、学习和工作里陪着你。选一台 Kovalo 托管的 AI 电脑，几分钟后就能开始对话。',
        )}
      </p>
      <div className="mt-3 flex flex-wrap justify-center gap-3">
        <Button onClick={onCreate}>{t('Create Weni', '创建 Weni')}</Button>
        {onUsePlugin && (
          <Button variant="outline" onClick={onUsePlugin}>
            {t('I have my own OpenClaw: use the plugin', '我有自己的 OpenClaw，用插件版')}
          </Button>
        )}
      </div>
    </Card>
  );
}

/**
 * Fixed text that needs no data, so it can be opened while the list is empty or failed to load.
 */
function AiComputerGuide() {
  const t = useText();
  return (
    <Card as="section">
      <h2>{t('Getting started', '使用引导')}</h2>
      <ul className="mt-3 list-disc space-y-1.5 pl-5 text-sm text-kv-body">
        <li>
          {t(
            'Start a conversation from the chat page, the same as your other spaces.',
            '在聊天页面开始对话，和其他空间一样。',
          )}
        </li>
        <li>
          {t(
            'Browser, email, scheduled tasks, approvals and usage details will be explained here as each one opens.',
            '浏览器、邮箱、定时任务、审批和用量明细会在开放后逐项补充说明。',
          )}
        </li>
      </ul>
    </Card>
  );
}
