/*
 * Draws two tables, one of releases with the steps that can be taken on them, and one of the
 * versions that instances have reported. Neither changes data: a pressed step goes to the caller
 * together with its release. Missing values mostly show as a dash.
 */
import { formatDateTime } from '../../../core/ui/texts/dates';
import { AdminTable, type Column } from '../../kit/AdminTable';
import { labelIn } from '../../kit/labelIn';
import { RowButton } from '../../kit/RowButton';
import {
  type ReleaseStep,
  ROLLOUT_STAGE_LABEL,
  releaseSteps,
  reportedVersions,
  type VmInstanceVersion,
  type VmUpgradeRelease,
} from './releases';

const releaseColumns: Column<VmUpgradeRelease>[] = [
  { head: '序号 / 版本', cell: ({ id, version }) => `${id} / ${version}` },
  {
    head: '级别与组件',
    whole: true,
    // Kinds are joined in manifest order, as in "plugin+os_patch"; without a manifest that part
    // stays blank.
    cell: ({ security, level, manifest }) => (
      <>
        {security ? <strong className="text-kv-err">紧急安全</strong> : '常规'} · {level}级 ·{' '}
        {manifest?.components?.map(({ kind }) => kind).join('+')}
      </>
    ),
  },
  {
    head: '灰度与范围',
    whole: true,
    // Teams are listed only when there are some, and a pause without a reason reads "paused".
    cell: ({ rolloutStage, teams, rolloutPausedAt, rolloutPauseReason }) => (
      <>
        {labelIn(ROLLOUT_STAGE_LABEL, rolloutStage)}
        {teams && teams.length > 0 && ` [${teams.join(', ')}]`}
        {rolloutPausedAt && (
          <span className="block text-kv-warn">已暂停({rolloutPauseReason || 'paused'})</span>
        )}
      </>
    ),
  },
  { head: '发布时间', cell: ({ publishedAt }) => formatDateTime(publishedAt, 'zh') },
];

interface ReleaseTableProps {
  releases: VmUpgradeRelease[];
  busy: boolean;
  onStep: (release: VmUpgradeRelease, step: ReleaseStep) => void;
}

export const ReleaseTable = ({ releases, busy, onStep }: ReleaseTableProps) => (
  <AdminTable
    low
    rows={releases}
    columns={[
      ...releaseColumns,
      {
        head: '操作',
        // A withdrawn release offers no steps at all. For the others each step decides by its own
        // isOffered, and busy locks the buttons in every row.
        cell: (release) =>
          release.withdrawnAt ? (
            <span className="text-kv-muted">已撤回</span>
          ) : (
            releaseSteps
              .filter(({ isOffered }) => isOffered(release))
              .map((step) => (
                <RowButton key={step.button} disabled={busy} onClick={() => onStep(release, step)}>
                  {step.label}
                </RowButton>
              ))
          ),
      },
    ]}
  />
);

const instanceColumns: Column<VmInstanceVersion>[] = [
  { head: '空间', cell: ({ team_id }) => team_id },
  {
    head: '核心版本',
    // The instance's own column wins; the reported versions are asked only when it is empty.
    cell: (instance) => instance.openclaw_version || textOr(reportedVersions(instance).openclawVersion),
  },
  { head: '插件版本', cell: ({ plugin_version }) => plugin_version || '—' },
  { head: 'Node', cell: (instance) => textOr(reportedVersions(instance).nodeVersion) },
  { head: '发布序号', cell: ({ reported_release_sequence }) => reported_release_sequence },
  { head: '最近上报', cell: (instance) => formatDateTime(instance.version_reported_at, 'zh') || '—' },
  { head: '最近升级', cell: ({ upgrade_status }) => upgrade_status || '—' },
];

/**
 * Declared below the columns that use it, which works because their cells run at drawing time,
 * after the module has loaded. Any falsy value, 0 included, gives the dash.
 */
const textOr = (value: unknown) => (value ? String(value) : '—');

export const InstanceTable = ({ instances }: { instances: VmInstanceVersion[] }) => (
  <AdminTable low rows={instances} columns={instanceColumns} rowKey={({ team_id }) => team_id} />
);
