/*
 * Draws the inputs for one component of a release. The kind decides which texts are asked for and
 * which files the picker accepts. The row itself belongs to the parent: each input hands up just
 * the fields that it changes, and the parent merges them.
 */
import { Button, buttonClasses } from '../../../core/ui/controls/Button';
import { FilePicker } from '../../../core/ui/controls/FilePicker';
import { Input, Select } from '../../../core/ui/controls/fields';
import { type ComponentKind, UPGRADE_COMPONENT_KINDS, type UpgradeComponentRow } from './releaseForm';

interface ComponentFieldsProps {
  row: UpgradeComponentRow;
  /**
   * Gets only the changed fields, so the receiver must merge them into the row and not replace it.
   */
  onChange: (change: Partial<UpgradeComponentRow>) => void;
  /** The last one can't be removed. */
  onRemove: (() => void) | undefined;
}

/**
 * The fields of a row that are typed as plain text; the kind and the file have controls of their
 * own.
 */
type TextName = 'version' | 'commit' | 'targetTag' | 'packages';

/** One part of a release: what it is, and its file. */
export function ComponentFields({ row, onChange, onRemove }: ComponentFieldsProps) {
  const { kind, file } = row;
  const { accept, needsCommit } = UPGRADE_COMPONENT_KINDS[kind];
  // The placeholder doubles as the accessible name, as there is no visible label. The computed key
  // makes a change of one field, such as a version alone.
  const text = (name: TextName, placeholder: string, required = false) => (
    <Input
      compact
      aria-label={placeholder}
      placeholder={placeholder}
      required={required}
      value={row[name]}
      onChange={({ target }) => onChange({ [name]: target.value })}
    />
  );
  // A change of kind drops the file in the same step, so the new kind is never paired with the old
  // file. Texts already typed stay in the row, even where their input is no longer drawn.
  return (
    <div className="grid items-center gap-2 rounded-2xl bg-kv-soft p-3 sm:grid-cols-2">
      <Select
        compact
        aria-label="组件类型"
        value={kind}
        // Another kind needs another file.
        onChange={({ target }) => onChange({ kind: target.value as ComponentKind, file: undefined })}
      >
        {Object.entries(UPGRADE_COMPONENT_KINDS).map(([value, { label }]) => (
          <option key={value} value={value}>
            {label}
          </option>
        ))}
      </Select>
      {text('version', '组件版本号', true)}
      {needsCommit && text('commit', '40 位 Git Commit SHA', true)}
      {kind === 'docker_images' && text('targetTag', '目标镜像 Tag（如 kovalo-sandbox:bookworm-slim）')}
      {kind === 'os_patch' && text('packages', '包名列表（英文逗号分隔，可选）')}
      <div className="flex min-w-0 items-center gap-2 sm:col-start-1">
        <FilePicker
          accept={accept}
          onPick={(chosen) => onChange({ file: chosen })}
          className={buttonClasses('outline', 'sm')}
        >
          选择文件
        </FilePicker>
        <span className="min-w-0 truncate text-[13px] text-kv-muted">{file?.name ?? '未选择文件'}</span>
      </div>
      {onRemove && (
        <Button variant="ghost" size="sm" onClick={onRemove} className="justify-self-end">
          移除
        </Button>
      )}
    </div>
  );
}
