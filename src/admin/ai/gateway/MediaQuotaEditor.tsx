import { type ComponentProps, useState } from 'react';
import { Input } from '../../../core/ui/controls/fields';
import { ActionButton } from '../../kit/ActionButton';
import { AdminTable } from '../../kit/AdminTable';
import { FormSection } from '../../kit/FormSection';
import { labelIn } from '../../kit/labelIn';
import { SmallSelect } from '../../kit/SmallSelect';
import { PLAN_LABEL } from '../computers/formats';
import {
  CAPABILITY_LABEL,
  type CapabilityGatewaySnapshot,
  gatewayErrorText,
  type PlanQuota,
} from './gateway';
import { bodyOf, formOf, mediaQuotas, QUOTA_UNIT_LABEL, type QuotaForm, saveQuota } from './quotas';

const keyOf = ({ plan, capability }: PlanQuota) => `${plan} ${capability}`;

/** What each plan has in a month of everything but chat, and how large a single piece may be. */
export function MediaQuotaEditor({ gateway }: { gateway: CapabilityGatewaySnapshot }) {
  /** What was typed for each quota and isn't saved yet. */
  const [edits, setEdits] = useState<Record<string, Partial<QuotaForm>>>({});
  const valuesOf = (quota: PlanQuota) => ({ ...formOf(quota), ...edits[keyOf(quota)] });
  const change = (quota: PlanQuota) => (changes: Partial<QuotaForm>) =>
    setEdits((now) => ({ ...now, [keyOf(quota)]: { ...now[keyOf(quota)], ...changes } }));

  function drop(key: string, saved: Partial<QuotaForm>) {
    // Somebody who went on typing keeps that.
    setEdits(({ [key]: edit, ...others }) => (!edit || edit === saved ? others : { ...others, [key]: edit }));
  }

  return (
    <FormSection title="每月额度（每个空间）">
      <p className="text-[13px] text-kv-muted">
        0 表示套餐不含该能力：用户界面显示「不可用，可绑定自己的模型」；付费搜索为 0 时用免费
        DuckDuckGo；勾选「先用免费」时先用 DuckDuckGo，被拦截才扣付费额度。自定义模型不受额度限制。
      </p>
      <AdminTable
        stacked
        rows={mediaQuotas(gateway)}
        rowKey={keyOf}
        columns={[
          { head: '套餐', cell: ({ plan }) => labelIn(PLAN_LABEL, plan) },
          { head: '能力', cell: ({ capability }) => labelIn(CAPABILITY_LABEL, capability) },
          {
            head: '每月',
            cell: (quota) => (
              <>
                <NumberInput
                  aria-label="每月"
                  min={0}
                  value={valuesOf(quota).units}
                  onChange={({ target }) => change(quota)({ units: target.value })}
                  className="w-28"
                />{' '}
                {labelIn(QUOTA_UNIT_LABEL, quota.capability)}
              </>
            ),
          },
          {
            head: '单次限制',
            cell: (quota) => (
              <Limits capability={quota.capability} values={valuesOf(quota)} onChange={change(quota)} />
            ),
          },
          {
            head: '',
            cell: (quota) => {
              const edit = edits[keyOf(quota)];
              return (
                edit && (
                  <ActionButton
                    inRow
                    work={async () => {
                      await saveQuota(quota, bodyOf(quota.capability, valuesOf(quota)));
                      return edit;
                    }}
                    failure={(error) => `保存失败：${gatewayErrorText(error)}`}
                    done={(saved) => drop(keyOf(quota), saved)}
                  >
                    保存
                  </ActionButton>
                )
              );
            },
          },
        ]}
      />
    </FormSection>
  );
}

interface LimitsProps {
  capability: string;
  values: QuotaForm;
  onChange: (changes: Partial<QuotaForm>) => void;
}

function Limits({ capability, values, onChange }: LimitsProps) {
  if (capability === 'video') {
    return (
      <>
        最长{' '}
        <NumberInput
          aria-label="最长"
          min={1}
          max={10}
          value={values.maxDurationSec}
          onChange={({ target }) => onChange({ maxDurationSec: target.value })}
        />{' '}
        秒， 最高{' '}
        <SmallSelect
          aria-label="最高"
          options={Object.fromEntries(['768P', '1080P', values.maxResolution].map((one) => [one, one]))}
          value={values.maxResolution}
          onChange={({ target }) => onChange({ maxResolution: target.value })}
        />
      </>
    );
  }
  if (capability === 'speech') {
    return (
      <>
        单条最长{' '}
        <NumberInput
          aria-label="单条最长"
          min={1}
          max={60}
          value={values.maxSingleMin}
          onChange={({ target }) => onChange({ maxSingleMin: target.value })}
        />{' '}
        分钟
      </>
    );
  }
  if (capability !== 'search') return '—';
  return (
    <label className="flex items-center gap-2">
      <input
        type="checkbox"
        checked={values.freeFirst}
        onChange={({ target }) => onChange({ freeFirst: target.checked })}
      />
      先用免费 DuckDuckGo，被拦截时再用付费额度
    </label>
  );
}

const NumberInput = (props: ComponentProps<typeof Input>) => (
  <Input type="number" compact className="w-20" {...props} />
);
