/*
 * Draws a card that compares two versions of Weni from the data in versionComparisonRows: the
 * highlights as pills, then the rows. The rows become a table on wide screens and a list of
 * stacked pairs on narrow ones. Both layouts hand their values to Cell, so a new form of cell has
 * to be handled only there. Texts travel as pairs that are spread into t, and the first text of a
 * pair is also the React key, which therefore stays the same when the language changes.
 */
import { Check } from 'lucide-react';
import { useText } from '../../core/session/language';
import { Card } from '../../core/ui/controls/Card';
import { EzuSystemImage } from '../../core/ui/controls/pictures';
import { useMediaQuery } from '../../core/ui/controls/useMediaQuery';
import { type ComparisonCell, computerHighlights, versionComparisonRows } from './versionComparisonRows';

/** What the two versions of Weni can do, side by side. */
export function VersionComparison() {
  // At exactly 768 px the table is already in use. Just one layout is rendered at a time, so a
  // change to how a row looks has to be made in both branches.
  const wide = useMediaQuery('(min-width:768px)');
  const t = useText();
  // Translated up here because both layouts need them: once as column heads in the table, and
  // again inside each item of the list, where no column says which version a value belongs to.
  const computer = t('AI computer (Official release)', 'AI 电脑版（正式版）');
  const plugin = t('Plugin (Private beta)', '插件版（内测中）');
  return (
    <Card as="section" className="mt-5">
      <div className="flex items-start gap-4">
        <EzuSystemImage mood="love" className="mx-0 size-14 shrink-0" />
        <div>
          <h2>{t('AI computer vs plugin: what’s different', 'AI 电脑版和插件版有什么不同')}</h2>
          <p className="mt-1 text-sm text-kv-muted">
            {t(
              'Both kinds of Weni have long-term memory and a personality. The AI computer adds a dedicated computer and a full set of proactive abilities built by Kovalo.',
              '两个版本的 Weni 都有长期记忆和人格。AI 电脑版多了一台专属电脑，还有 Kovalo 自研的一整套主动能力。',
            )}
          </p>
        </div>
      </div>
      <div className="my-6 rounded-2xl bg-kv-accent-bg p-4 sm:p-5">
        <p className="text-sm font-medium">
          {t('Built by Kovalo, only on (or better on) the AI computer', 'Kovalo 自研，AI 电脑版独有或增强')}
        </p>
        <ul className="mt-3 flex flex-wrap gap-2">
          {computerHighlights.map((highlight) => (
            <li key={highlight[0]} className="rounded-full bg-white px-3 py-1 text-[13px]">
              {t(...highlight)}
            </li>
          ))}
        </ul>
      </div>
      {wide ? (
        <table className="w-full table-fixed text-left text-sm">
          <thead>
            <tr className="align-bottom">
              <th scope="col" className="w-1/4 p-3 font-medium text-kv-muted">
                {t('Feature', '功能')}
              </th>
              <th scope="col" className="rounded-t-2xl bg-kv-accent-bg p-3 font-semibold">
                {computer}
              </th>
              <th scope="col" className="p-3 font-semibold">
                {plugin}
              </th>
            </tr>
          </thead>
          <tbody className="align-top">
            {versionComparisonRows.map((row) => (
              <tr key={row.feature[0]} className="border-t border-kv-hair">
                <th scope="row" className="p-3 font-medium">
                  {t(...row.feature)}
                </th>
                <td className="bg-kv-accent-bg/50 p-3">
                  <Cell value={row.computer} />
                </td>
                <td className="p-3">
                  <Cell value={row.plugin} />
                </td>
              </tr>
            ))}
          </tbody>
        </table>
      ) : (
        <ul className="flex flex-col gap-5">
          {versionComparisonRows.map((row) => (
            <li key={row.feature[0]} className="text-sm">
              <h3 className="mb-2 text-sm">{t(...row.feature)}</h3>
              <div className="rounded-t-2xl bg-kv-accent-bg p-3">
                <p className="mb-1 text-xs text-kv-muted">{computer}</p>
                <Cell value={row.computer} />
              </div>
              <div className="rounded-b-2xl border border-t-0 border-kv-line p-3">
                <p className="mb-1 text-xs text-kv-muted">{plugin}</p>
                <Cell value={row.plugin} />
              </div>
            </li>
          ))}
        </ul>
      )}
    </Card>
  );
}

/**
 * Turns one value into the content of its cell by ruling out one form after another; the order of
 * the tests matters.
 */
function Cell({ value }: { value: ComparisonCell }) {
  const t = useText();
  // The dash is hidden from screen readers, which get the words beside it instead.
  if (value === 'no')
    return (
      <>
        <span aria-hidden="true" className="text-kv-faint">
          —
        </span>
        <span className="sr-only">{t('Not available', '没有')}</span>
      </>
    );
  // The test for 'yes' has to come before `in`, which throws on a string. A pair is an array
  // without a `check` property, so it ends here as plain text with no tick.
  if (value !== 'yes' && !('check' in value)) return t(...value);
  // Left are 'yes' and { check }: both get the tick and a spoken "Yes", and only the object adds
  // its text.
  return (
    <span className="flex items-start gap-2">
      <Check aria-hidden="true" className="mt-0.5 size-4 shrink-0 text-kv-ok" strokeWidth={3} />
      <span className="sr-only">{t('Yes', '有')}</span>
      {value !== 'yes' && <span>{t(...value.check)}</span>}
    </span>
  );
}
