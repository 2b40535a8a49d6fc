/*
 * Draws the plans side by side in a table, with a column for each plan and a row for each feature.
 * A row is a label and a function from plan to text, and the body calls that function once for
 * each column. Prices and setup times come from the quotes passed in; the other cells come from
 * the plan list or are the same for every plan. On a narrow screen the table scrolls sideways
 * under its fixed row heads.
 */
import { useText } from '../../core/session/language';
import { drawEach } from '../../core/ui/controls/Boundary';
import { Card } from '../../core/ui/controls/Card';
import { mergeClasses } from '../../core/ui/controls/mergeClasses';
import { ScrollArea } from '../../core/ui/controls/ScrollArea';
import { useArrival } from '../../core/ui/focus/useArrival';
import { planLabel, priceText } from '../plans';
import { aiComputerPlans, setupTimeText } from './computerPlans';
import type { AiComputerQuotes } from './computers';

/** Stays in view while the plans move by below it on a phone. */
const rowHead = 'sticky left-0 bg-white py-3 pr-3 pl-5 sm:pl-6 font-medium text-kv-muted';

interface AiComputerPlanComparisonProps {
  quotes: AiComputerQuotes;
  /** The user was led here. */
  arrival: object | undefined;
}

export function AiComputerPlanComparison({ quotes, arrival }: AiComputerPlanComparisonProps) {
  const t = useText();
  // Takes the place of a link target: the section can be focused from code through its `tabIndex`
  // of -1.
  const place = useArrival<HTMLDivElement>(arrival);
  // Derived from the list itself, so the cells below can read a new field of a plan without a
  // second type to keep up.
  type Plan = (typeof aiComputerPlans)[number];
  // The label is also the React key of its row, so no two rows may share one. Quotes are read with
  // `?.` because a plan may not have its quote yet, and the table is drawn all the same. In the
  // last row the separator is translated as well: two uses A and B read "A, B" in English and
  // "A、B" in Chinese.
  const rows: [name: string, cell: (plan: Plan) => string][] = [
    [t('Price', '价格'), ({ id }) => `${priceText(quotes[id]?.amount)} / ${t('month', '月')}`],
    [t('Server', '服务器'), ({ server }) => t(...server)],
    [t('Setup time', '开通时效'), ({ id }) => setupTimeText(quotes[id], t)],
    [t('AI quota', 'AI 额度'), ({ quota }) => t(...quota)],
    [t('Usage shown as', '用量显示'), () => t('Weekly % and 5-hour %', '每周 % 与每 5 小时 %')],
    [t('Dedicated cloud computer', '专属云电脑'), () => '✓'],
    [t('Long-term memory and persona', '长期记忆与人格'), () => '✓'],
    [t('Free trial', '免费试用'), () => t('None', '无')],
    [t('Good for', '适合场景'), ({ uses }) => uses.map((use) => t(...use)).join(t(', ', '、'))],
  ];
  return (
    <Card as="section" ref={place} tabIndex={-1} className="scroll-mt-20 outline-none">
      <h2>{t('Compare plans', '套餐对比')}</h2>
      <ScrollArea
        label={t('Compare plans', '套餐对比')}
        className="kovalo-wide -mx-5 mt-3 outline-offset-0! sm:-mx-6"
      >
        <table className="w-full min-w-[560px] text-left text-sm">
          <thead>
            <tr>
              <th scope="col" className={mergeClasses(rowHead, 'w-1/6')}>
                <span className="sr-only">{t('Feature', '项目')}</span>
              </th>
              {drawEach(aiComputerPlans, ({ id }) => (
                <th key={id} scope="col" className="p-3 text-base font-semibold">
                  {planLabel(id)}
                </th>
              ))}
            </tr>
          </thead>
          <tbody className="align-top">
            {drawEach(rows, ([name, cell]) => (
              <tr key={name} className="border-t border-kv-hair">
                <th scope="row" className={rowHead}>
                  {name}
                </th>
                {drawEach(aiComputerPlans, (plan) => (
                  <td key={plan.id} className="p-3">
                    {cell(plan)}
                  </td>
                ))}
              </tr>
            ))}
          </tbody>
        </table>
      </ScrollArea>
    </Card>
  );
}
