/*
 * Shows the moderation policy as a form and saves it. The values and their saving come from
 * `usePolicy`, while the outcome is reported through `useModeration`, so it stands with the
 * messages of the other decisions. A save also reloads the event list, whose load fetches the
 * summary again.
 */
import { Button } from '../../../core/ui/controls/Button';
import { type Field, FieldTable } from '../../../core/ui/controls/FieldTable';
import { useAction } from '../../../core/ui/controls/useAction';
import { ConsoleUnsavedNote } from '../../kit/ConsoleUnsavedNote';
import { FormSection } from '../../kit/FormSection';
import type { ModerationSettings } from '../../kit/moderationSummary';
import { durations, failureOf } from './records';
import type { Moderation } from './useModeration';
import type { Policy } from './usePolicy';

/**
 * Spread into both threshold fields, each of which adds its own `max`. `as const` keeps `kind` as
 * the literal `'number'`; as a plain string it would not fit a union of field kinds.
 */
const threshold = { kind: 'number', required: true, min: 1, step: 1 } as const;

/**
 * Each `name` is a key of `ModerationSettings`, by which the table finds the value and reports a
 * change. The durations for automatic protection are the first five of `durations`, from `1h` to
 * `1w`, so 30 days and the permanent ban are not offered here. Reordering that list changes this
 * choice.
 */
const fields: Field<keyof ModerationSettings>[] = [
  { name: 'enabled', label: '启用实时内容审查', kind: 'checkbox' },
  { name: 'l2Enabled', label: '启用 L2 轻量语义模型复审（防误杀）', kind: 'checkbox' },
  { name: 'autoProtectEnabled', label: '开启高危动作自动保护性冻结', kind: 'checkbox' },
  {
    name: 'enforcementMode',
    label: '处置模式',
    kind: 'select',
    options: [
      ['shadow_warn', '仅标记 + 弹窗提醒 + 后台告警（推荐试运行）'],
      ['block_high', '高危消息同步拦截 + 弹窗提醒'],
    ],
  },
  {
    name: 'autoProtectDuration',
    label: '自动保护默认暂停时长',
    kind: 'select',
    options: durations.slice(0, 5),
  },
  { name: 'autoProtectHigh1hThreshold', label: '自动保护：1 小时内高危阈值', ...threshold, max: 100 },
  { name: 'autoProtectHigh24hThreshold', label: '自动保护：24 小时内高危阈值', ...threshold, max: 500 },
];

interface PolicyFormProps {
  moderation: Moderation;
  policy: Policy;
  mayAct: boolean;
}

/** By which rules messages are checked, and when the platform suspends somebody by itself. */
export function PolicyForm({ moderation, policy, mayAct }: PolicyFormProps) {
  const { list, told, forgetOutcome } = moderation;
  const { run, busy: saving } = useAction(
    () => {
      // `told` sets either the error or the success and leaves the other alone. Without clearing
      // both first, an old failure would stay beside the news of this save.
      forgetOutcome();
      return policy.save();
    },
    {
      report: told,
      failure: failureOf,
      success: '风控策略配置已保存并立即生效',
      reloads: [list.key],
    },
  );

  return (
    <FormSection title="内容审查策略与自动保护配置">
      <form
        onSubmit={(event) => {
          // Keeps the browser from submitting the form itself, which would load the page anew.
          event.preventDefault();
          // Whoever may not act gets no button, and a submit that arrives all the same sends
          // nothing.
          if (mayAct) void run();
        }}
        className="flex flex-col gap-5"
      >
        <ConsoleUnsavedNote of={policy} />
        <FieldTable fields={fields} values={policy.values} onChange={policy.change} disabled={saving} />
        {mayAct && (
          <Button type="submit" size="sm" loading={saving} disabled={saving} className="self-end">
            {saving ? '保存中…' : '保存配置'}
          </Button>
        )}
      </form>
    </FormSection>
  );
}
