/*
 * Tells how much of a balance is frozen and, below that, what holds it. Both arrive as props and
 * are judged apart, so the sum can be shown while the list is unknown, and the other way round.
 * Each item becomes a FrozenFunds entry, whose wording depends on whether it is a hire or a task.
 */
import { useLanguage, useText } from '../core/session/language';
import { drawEach } from '../core/ui/controls/Boundary';
import { buttonClasses } from '../core/ui/controls/Button';
import { Badge, Card } from '../core/ui/controls/Card';
import { EmptyState } from '../core/ui/controls/EmptyState';
import { mergeClasses } from '../core/ui/controls/mergeClasses';
import { ScreenLink } from '../core/ui/controls/ScreenLink';
import { formatDateTime } from '../core/ui/texts/dates';
import { labelOf } from '../core/ui/texts/labels';
import { type FrozenFundsItem, freezeTypes, isHire, orderAddress, taskStatuses } from './frozenFunds';
import { formatUsd } from './money';
import { Value } from './Value';

interface FrozenFundsCardProps {
  /** The frozen part of the balance; like the items, unknown where it couldn't be loaded. */
  locked: number | undefined;
  /**
   * Undefined leaves the list out altogether, while an empty array says that nothing is frozen.
   */
  items: FrozenFundsItem[] | undefined;
}

/** What is held for which task or hire. */
export function FrozenFundsCard({ locked, items }: FrozenFundsCardProps) {
  const t = useText();
  // The check for undefined has to come first: undefined > 0 is false, so an unknown sum would
  // otherwise be told as no frozen balance. A locked of 0 gets that sentence, 25 gets the one with
  // the amount.
  return (
    <Card as="section">
      <h2>{t('Frozen balance', '冻结余额')}</h2>
      <p className="mt-1 text-sm text-kv-muted">
        {locked === undefined
          ? '—'
          : locked > 0
            ? t(
                `${formatUsd(locked)} is frozen; historical settlement rules apply.`,
                `有 ${formatUsd(locked)} 处于冻结状态，按历史结算规则处理。`,
              )
            : t('No frozen USD balance at present.', '目前没有冻结的美元余额。')}
      </p>
      {!items ? null : items.length > 0 ? (
        <ul className="mt-4 divide-y divide-kv-hair border-t border-kv-hair">
          {drawEach(items, (item) => (
            <FrozenFunds key={item.freezeId} item={item} />
          ))}
        </ul>
      ) : (
        <EmptyState
          title={t('Nothing frozen', '没有冻结余额')}
          description={t(
            'No locked balance to show. Any existing reserved funds remain in your account records.',
            '没有需要显示的锁定余额，已有的预留资金仍保留在账户记录中。',
          )}
        />
      )}
    </Card>
  );
}

/**
 * Works out wording, badge and link before drawing, since badge and link can each be missing.
 */
function FrozenFunds({ item }: { item: FrozenFundsItem }) {
  const t = useText();
  const { language } = useLanguage();
  // Decides the label of the first value and the words on the link.
  const hire = isHire(item);
  // An active task is the ordinary case and gets no badge; other statuses are looked up for a text
  // and a tone.
  const status = item.taskStatus === 'active' ? undefined : labelOf(taskStatuses, item.taskStatus, 'itself');
  // Without a label for the type, the entry shows a dash.
  const type = labelOf(freezeTypes, item.freezeType, 'itself');
  // Without an address the entry has no link. With one, reloadDocument asks for a full page load
  // instead of a change of route within the running application.
  const address = orderAddress(item);
  return (
    <li className="py-5 last:pb-0">
      <div className="flex flex-wrap items-center gap-x-3 gap-y-2">
        <h3 className="min-w-0 wrap-anywhere">{item.taskTitle}</h3>
        {status && <Badge tone={status.tone}>{t(...status.text)}</Badge>}
      </div>
      <dl className="mt-3 grid grid-cols-2 gap-x-4 gap-y-3 text-sm lg:grid-cols-4">
        <Value label={hire ? t('Skill', '技能') : t('Task budget', '任务预算')}>
          {formatUsd(item.taskBudget)}
        </Value>
        <Value label={t('Frozen amount', '冻结金额')}>{formatUsd(item.amount)}</Value>
        <Value label={t('Frozen type', '冻结类型')}>{type ? t(...type.text) : '—'}</Value>
        <Value label={t('Frozen at', '冻结时间')}>{formatDateTime(item.frozenAt, language) || '—'}</Value>
        {item.remark && (
          <Value label={t('Note', '备注')} className="col-span-full">
            {item.remark}
          </Value>
        )}
      </dl>
      {address && (
        <ScreenLink
          to={address}
          reloadDocument
          className={mergeClasses(buttonClasses('outline', 'sm'), 'mt-4')}
        >
          {hire ? t('View hire order', '查看雇佣订单') : t('View task', '查看任务')}
        </ScreenLink>
      )}
    </li>
  );
}
