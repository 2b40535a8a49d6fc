import type { ReactNode } from 'react';
import { ActionButton } from '../../kit/ActionButton';
import type { Column } from '../../kit/AdminTable';
import { RowButton } from '../../kit/RowButton';
import { SmallLine } from '../../kit/SmallLine';
import { gatewayErrorText, type PlanQuota } from './gateway';
import { useQuotaForm } from './quotas';

type Draw = (form: ReturnType<typeof useQuotaForm>, quota: PlanQuota) => ReactNode;

/** A cell that shows the quota of its row as somebody edits it, or edits it itself. */
export const quotaCell = (draw: Draw) => (quota: PlanQuota) => <QuotaCell quota={quota} draw={draw} />;

const QuotaCell = ({ quota, draw }: { quota: PlanQuota; draw: Draw }) => draw(useQuotaForm(quota), quota);

/** Saves what was changed in a row. */
export const savingColumn: Column<PlanQuota> = {
  head: '',
  cell: quotaCell(
    ({ isChanged, isFound, save, forgetFound }) =>
      isChanged && (
        <>
          <ActionButton inRow work={save} failure={(error) => `保存失败：${gatewayErrorText(error)}`}>
            保存
          </ActionButton>
          {isFound && (
            <>
              <RowButton onClick={forgetFound}>放弃修改</RowButton>
              <SmallLine>之前的修改，尚未保存</SmallLine>
            </>
          )}
        </>
      ),
  ),
};
