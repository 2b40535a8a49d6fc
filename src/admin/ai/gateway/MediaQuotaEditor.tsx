/*
 * Draws a table with a row for each plan and capability other than chat, in which operators edit
 * the monthly amount and the limits of a single piece. The cells of a row each call useQuotaForm
 * through quotaCell, and its place, made of plan and capability, is what ties them to one form. An
 * edit travels through change into that form, and the saving column offers to send it. Amounts are
 * edited as texts in the units of the page, and bodyOf turns them back for the server.
 */
import type { ComponentProps } from 'react';
import { NumberInput } from '../../../core/ui/controls/NumberInput';
import { AdminTable, type Column } from '../../kit/AdminTable';
import type { FieldName } from '../../kit/edits';
import { FormSection } from '../../kit/FormSection';
import { labelIn } from '../../kit/labelIn';
import { SmallSelect } from '../../kit/SmallSelect';
import { PLAN_LABEL } from '../computers/formats';
import { CAPABILITY_LABEL, type CapabilityGatewaySnapshot, type PlanQuota } from './gateway';
import { quotaCell, savingColumn } from './quotaCells';
import { mediaQuotas, numberOf, QUOTA_UNIT_LABEL, type QuotaForm } from './quotas';

/**
 * Speech is stored in seconds and edited in minutes: 3600 shows as 60 分钟 and is sent as 3600
 * again. numberOf marks the amount as required, since an emptied field would otherwise count as 0
 * and take the capability from the plan.
 */
const columns: Column<PlanQuota>[] = [
  { head: '套餐', cell: ({ plan }) => labelIn(PLAN_LABEL, plan) },
  { head: '能力', cell: ({ capability }) => labelIn(CAPABILITY_LABEL, capability) },
  {
    head: '每月',
    cell: quotaCell(({ values, change }, { capability }) => (
      <>
        <SmallNumber
          aria-label="每月"
          min={0}
          value={values.units}
          onChange={(units) => change({ units }, numberOf('每月'))}
          className="w-28"
        />{' '}
        {labelIn(QUOTA_UNIT_LABEL, capability)}
      </>
    )),
  },
  {
    head: '单次限制',
    cell: quotaCell(({ values, change }, { capability }) => (
      <Limits capability={capability} values={values} onChange={change} />
    )),
  },
  savingColumn,
];

/** What each plan has in a month of everything but chat, and how large a single piece may be. */
export const MediaQuotaEditor = ({ gateway }: { gateway: CapabilityGatewaySnapshot }) => (
  <FormSection title="每月额度（每个空间）">
    <p className="text-[13px] text-kv-muted">
      0 表示套餐不含该能力：用户界面显示「不可用，可绑定自己的模型」；付费搜索为 0 时用免费
      DuckDuckGo；勾选「先用免费」时先用 DuckDuckGo，被拦截才扣付费额度。自定义模型不受额度限制。
    </p>
    <AdminTable
      stacked
      rows={mediaQuotas(gateway)}
      rowKey={({ plan, capability }) => `${plan} ${capability}`}
      columns={columns}
    />
  </FormSection>
);

interface LimitsProps {
  capability: string;
  values: QuotaForm;
  /**
   * The second argument names the edited field and, for numbers, adds that it must be filled in.
   */
  onChange: (changes: Partial<QuotaForm>, field: FieldName) => void;
}

function Limits({ capability, values, onChange }: LimitsProps) {
  // Without stored limits, formOf supplies 6 seconds and 768P. The current resolution is added to
  // the options so that an unusual one can still be shown and kept; when it is one of the two
  // listed, Object.fromEntries merges the equal keys and no option appears twice.
  if (capability === 'video') {
    return (
      <>
        最长{' '}
        <SmallNumber
          aria-label="最长"
          min={1}
          max={10}
          value={values.maxDurationSec}
          onChange={(maxDurationSec) => onChange({ maxDurationSec }, numberOf('最长'))}
        />{' '}
        秒， 最高{' '}
        <SmallSelect
          aria-label="最高"
          options={Object.fromEntries(['768P', '1080P', values.maxResolution].map((one) => [one, one]))}
          value={values.maxResolution}
          onChange={({ target }) => onChange({ maxResolution: target.value }, { label: '最高' })}
        />
      </>
    );
  }
  // Edited in minutes but kept in seconds, so 5 here is sent as 300. A missing or zero limit also
  // starts at 5.
  if (capability === 'speech') {
    return (
      <>
        单条最长{' '}
        <SmallNumber
          aria-label="单条最长"
          min={1}
          max={60}
          value={values.maxSingleMin}
          onChange={(maxSingleMin) => onChange({ maxSingleMin }, numberOf('单条最长'))}
        />{' '}
        分钟
      </>
    );
  }
  // Images and music end here, as their quotas have no limit for a single piece.
  if (capability !== 'search') return '—';
  return (
    <label className="flex items-center gap-2">
      <input
        type="checkbox"
        checked={values.freeFirst}
        onChange={({ target }) => onChange({ freeFirst: target.checked }, { label: '先用免费 DuckDuckGo' })}
      />
      先用免费 DuckDuckGo，被拦截时再用付费额度
    </label>
  );
}

/**
 * The props come last, so a className passed in replaces w-20 instead of adding to it, as the
 * monthly field does with w-28.
 */
const SmallNumber = (props: ComponentProps<typeof NumberInput>) => (
  <NumberInput compact className="w-20" {...props} />
);
