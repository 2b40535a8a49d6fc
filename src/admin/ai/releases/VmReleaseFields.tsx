/*
 * Draws the form of a new release from values and rows that the parent owns. The plain fields are
 * described as data and drawn by FieldTable, while each component row gets a ComponentFields. Each
 * edit goes up through onChange as new values or new rows, never as a change to the old objects.
 * Submitting needs both verification boxes ticked, and a running publication locks the inputs.
 */
import { drawEach } from '../../../core/ui/controls/Boundary';
import { Button } from '../../../core/ui/controls/Button';
import { type Field, FieldTable } from '../../../core/ui/controls/FieldTable';
import { ComponentFields } from './ComponentFields';
import { newRow, type UpgradeComponentRow, type VmReleaseForm } from './releaseForm';

type FormField = Field<keyof VmReleaseForm>;

/**
 * Shortens the entries for number fields; the limits are spread in as they are.
 */
const number = (name: FormField['name'], label: string, limits: Partial<FormField>): FormField => ({
  kind: 'number',
  name,
  label,
  ...limits,
});

const fields: FormField[] = [
  { name: 'version', label: '发布版本号', placeholder: '例如 2026.11.23-r1', required: true },
  {
    name: 'level',
    label: '升级级别',
    kind: 'select',
    options: [
      ['B', 'B 级（插件 / 配置规则，约 1 分钟）'],
      ['C', 'C 级（核心 / 依赖 / Node / 镜像，5–15 分钟）'],
      ['D', 'D 级（系统补丁 / 含整机重启，10–20 分钟）'],
    ],
  },
  {
    name: 'rolloutStage',
    label: '灰度阶段',
    kind: 'select',
    options: [
      ['canary', '灰度指定空间 (canary)'],
      ['batch_10', '10% 放量 (batch_10)'],
      ['batch_50', '50% 放量 (batch_50)'],
      ['all', '全量发布 (all)'],
    ],
  },
  number('estimatedMinutes', '预计耗时（分钟）', { required: true, min: 1, max: 120 }),
  number('failureThreshold', '自动熔断失败阈值', { required: true, min: 1, max: 100 }),
  number('minSequence', '最低升级起点序号', { min: 0 }),
  number('minDiskFreeMb', '最低磁盘余量 (MB)', { required: true, min: 128 }),
  { name: 'imageVersion', label: '目标镜像版本（可选）', placeholder: '如 kovalo-vm-20261123.1' },
  { name: 'teams', label: '灰度空间 ID（英文逗号分隔，如 456；非灰度可留空）' },
  number('autoDays', '强制自动更新天数（默认 3）', { required: true, min: 1, max: 30 }),
];

const notes: FormField[] = [
  { name: 'notesZh', label: '中文更新说明', kind: 'textarea', required: true },
  { name: 'notesEn', label: '英文更新说明', kind: 'textarea', required: true },
];

/**
 * Kept apart from the other boxes because it is shown only for level D.
 */
const reboot: FormField = {
  name: 'requiresReboot',
  label: '需要整机重启并在重启后自动自检',
  kind: 'checkbox',
};

const boxes: FormField[] = [
  { name: 'security', label: '紧急安全更新', kind: 'checkbox' },
  { name: 'verifiedFreshVm', label: '已在全新服务器验证', kind: 'checkbox' },
  { name: 'verifiedDunvar', label: '已在 dunvar 实测', kind: 'checkbox' },
];

/** How long an upgrade of a level takes. */
const minutes: Record<string, number> = { B: 1, C: 8, D: 15 };

/**
 * Values and rows change separately, so onChange gets one of the two and the parent keeps the
 * other.
 */
interface Form {
  values: VmReleaseForm;
  rows: UpgradeComponentRow[];
}

interface VmReleaseFieldsProps extends Form {
  /**
   * True during any action of the caller, and locks just the submit button. The inputs go by
   * progress instead.
   */
  busy: boolean;
  /** What goes on while a release is published. */
  progress: string;
  onChange: (change: Partial<Form>) => void;
  onSubmit: () => void;
}

/** The form of a new release. Its values outlive it. */
export function VmReleaseFields({ values, rows, busy, progress, onChange, onSubmit }: VmReleaseFieldsProps) {
  const change = (changes: Partial<VmReleaseForm>) => {
    // Set only when the change contains a level. Choosing C gives 8 and replaces the minutes typed
    // before; they can be typed over afterwards, since that change has no level. In all other
    // cases the value is undefined and its spread below adds nothing.
    const estimatedMinutes = changes.level && minutes[changes.level];
    onChange({ values: { ...values, ...changes, ...(estimatedMinutes && { estimatedMinutes }) } });
  };
  const isVerified = values.verifiedFreshVm && values.verifiedDunvar;
  // What is typed meanwhile would go with the form that was sent.
  const isPublishing = progress !== '';
  // Shared by all three field tables, so they edit the same values and are locked together.
  const table = { values, onChange: change, disabled: isPublishing };

  // Rows are found by identity when one is edited or removed, so the parent must hand back the
  // same row objects. The last row gets no onRemove, which keeps at least one component in the
  // release.
  return (
    <form
      className="flex flex-col gap-5"
      onSubmit={(event) => {
        // Without this the browser would submit the form itself and load a page, losing what was
        // typed.
        event.preventDefault();
        // Repeats the condition of the button, so the handler holds to it by itself.
        if (isVerified) onSubmit();
      }}
    >
      <FieldTable fields={fields} {...table} />
      <fieldset disabled={isPublishing} className="flex flex-col gap-3">
        <legend className="mb-2 text-[13px] font-medium text-kv-body">升级组件列表（可多选组合）</legend>
        {drawEach(rows, (row) => (
          <ComponentFields
            key={row.id}
            row={row}
            onChange={(changes) =>
              onChange({ rows: rows.map((one) => (one === row ? { ...row, ...changes } : one)) })
            }
            onRemove={
              rows.length > 1 ? () => onChange({ rows: rows.filter((one) => one !== row) }) : undefined
            }
          />
        ))}
        <div>
          <Button
            variant="outline"
            size="sm"
            onClick={() => onChange({ rows: [...rows, newRow('config_pack')] })}
          >
            + 添加组件
          </Button>
        </div>
      </fieldset>
      <FieldTable fields={notes} {...table} />
      <FieldTable fields={values.level === 'D' ? [reboot, ...boxes] : boxes} {...table} />
      {progress && (
        <p role="status" className="text-sm text-kv-info">
          {progress}
        </p>
      )}
      <div>
        <Button type="submit" disabled={busy || !isVerified}>
          {busy ? progress || '处理中…' : '上传、校验并签名发布'}
        </Button>
      </div>
    </form>
  );
}
