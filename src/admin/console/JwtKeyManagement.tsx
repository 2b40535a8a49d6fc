/*
 * Lets an operator see the state of the JWT signing keys and replace both after entering a
 * password and a fixed phrase. The hook owns the status, the rotation in progress and the sending;
 * the page derives from them what blocks a rotation and whether it may start. Typing and resetting
 * go through dispatch, submitting goes through rotate, and the phase and error that come back
 * appear below the form. The form stays visible when the status can't be read, but then nothing
 * can be sent.
 */
import { type FormEvent, type ReactNode, useEffect, useRef } from 'react';
import { keyRotationPhrase } from '../../config';
import { Button } from '../../core/ui/controls/Button';
import { DetailRows } from '../../core/ui/controls/DetailRows';
import { type Field, FieldTable } from '../../core/ui/controls/FieldTable';
import { Notice } from '../../core/ui/controls/Notice';
import { smoothly } from '../../core/ui/focus/smoothly';
import { LoadFailure } from '../../core/ui/loading/LoadFailure';
import { AdminPage } from '../kit/AdminPage';
import { FormSection } from '../kit/FormSection';
import { passwordInHeader } from '../kit/operations';
import { WaitingLine } from '../kit/WaitingLine';
import { isBusy, type JwtKeyStatus, mayRotate, newRotation, rotationBlockers } from './keyRotation';
import { useKeyRotation } from './useKeyRotation';

/**
 * The names must match fields of the rotation, because the rotation itself is handed to the table
 * as its values and each change is dispatched as "typed". passwordInHeader comes last, so whatever
 * it sets wins over the lines before it.
 */
const fields: Field<'password' | 'phrase'>[] = [
  {
    name: 'password',
    label: '管理员密码（重新认证）',
    kind: 'password',
    autoComplete: 'current-password',
    ...passwordInHeader,
  },
  { name: 'phrase', placeholder: '输入确认短语', autoComplete: 'off', mono: true },
];

/** Shows the state of the keys that sign every session, and replaces both. */
export function JwtKeyManagement() {
  // status.isFetched also becomes true after a failed request. So the page leaves the waiting line
  // then too, and shows the failure with a retry above the form.
  const { status, rotation, dispatch, rotate } = useKeyRotation();
  // The operation ID belongs to the rotation from the start and is shown before anything is sent.
  // A reset puts a new rotation in place of the old one.
  const { phase, error, operationId } = rotation;
  // The data is undefined when the status couldn't be read. That is a blocker of its own, listed
  // above the form.
  const blockers = rotationBlockers(status.data);
  const isReady = mayRotate(rotation, blockers);

  // What became of it stands below the form. The page goes there, and the buttons stay free.
  const outcome = useRef<HTMLDivElement>(null);
  // Reduced to yes or no on purpose: the phase changes several times during a rotation, and with
  // it as a dependency the page would scroll at each change.
  const isBegun = phase !== 'idle';
  // Runs when a rotation begins, is reset, or its error changes. The block "nearest" moves the
  // page no further than needed, and the ref is null as long as the waiting line is shown.
  useEffect(() => {
    if (isBegun || error) outcome.current?.scrollIntoView({ behavior: smoothly(), block: 'nearest' });
  }, [isBegun, error]);

  function submit(event: FormEvent) {
    // Without this the browser would submit the form itself and reload the page, and the
    // rotation's state would be lost.
    event.preventDefault();
    // This check is what holds a rotation back. The button is merely aria-disabled, so it can
    // still be clicked, and Enter in a field submits as well.
    if (isReady) void rotate();
  }

  return (
    <AdminPage
      title="JWT 签名密钥"
      line="管理 access / refresh 签名密钥。密钥仅在后端生成与保存，浏览器永不接触密钥明文。"
    >
      {status.isFetched ? (
        <>
          {(status.isError || status.data === undefined) && (
            <LoadFailure language="zh" onRetry={status.refetch}>
              无法读取状态：JWT_STATUS_UNAVAILABLE
            </LoadFailure>
          )}
          {status.data && (
            <FormSection title="当前状态">
              <DetailRows rows={statusRows(status.data)} />
            </FormSection>
          )}
          <Notice tone="warning">
            <h2 className="text-sm">轮换影响</h2>
            <ul className="mt-1 list-disc space-y-1 pl-5">
              <li>
                轮换后<strong>全部现有普通用户与管理员会话立即失效</strong>，需要重新登录。
              </li>
              <li>access 与 refresh 使用两个不同的新随机密钥。</li>
              <li>不保留 previous 密钥，不使用 kid。</li>
              <li>执行期间 API 会重启，本页会自动轮询操作状态。</li>
            </ul>
          </Notice>
          <FormSection title="执行轮换">
            {blockers.length > 0 && (
              <ul className="text-sm text-kv-err">
                {blockers.map((blocker) => (
                  <li key={blocker}>• {blocker}</li>
                ))}
              </ul>
            )}
            <p className="text-sm">
              请输入固定确认短语以继续：
              <code className="mt-1.5 block rounded-xl bg-kv-soft px-3 py-2 text-[13px] break-all">
                {keyRotationPhrase}
              </code>
            </p>
            <form onSubmit={submit} className="flex flex-col gap-4">
              <FieldTable
                className="max-w-lg sm:grid-cols-1"
                fields={fields}
                values={rotation}
                onChange={(change) => dispatch({ type: 'typed', fields: change })}
              />
              <div className="flex flex-wrap gap-2">
                <Button type="submit" variant="danger" loading={isBusy(rotation)} aria-disabled={!isReady}>
                  生成并轮换 JWT Keys
                </Button>
                <Button
                  variant="outline"
                  onClick={() => dispatch({ type: 'reset', rotation: newRotation() })}
                >
                  重置
                </Button>
              </div>
            </form>
            <p className="text-[13px] text-kv-muted">
              操作 ID：<code className="break-all">{operationId}</code>
            </p>
          </FormSection>
          <div ref={outcome} className="flex scroll-mb-3 flex-col gap-2 empty:hidden">
            {phase !== 'idle' && (
              <Notice tone="info" role="status">
                当前状态：<code>{phase}</code>
              </Notice>
            )}
            {error && (
              <Notice>
                操作未完成：<code>{error}</code>
                <br />
                密钥与配置未对外暴露；回滚失败或结果未知时，请勿重试，需检查服务器恢复记录。
              </Notice>
            )}
          </div>
        </>
      ) : (
        <WaitingLine>加载中…</WaitingLine>
      )}
    </AdminPage>
  );
}

/**
 * Turns the status into label and value pairs for the table. Values that may be unknown are worded
 * apart from a plain no, so the operator doesn't take a gap in the answer for a fault.
 */
function statusRows(status: JwtKeyStatus): [label: string, value: ReactNode][] {
  const { accessAndRefreshDistinct, keyFingerprints, rotationMode, serviceHealthy } = status;
  // Takes unknown because fields may be absent; an absent one reads as no.
  const yes = (value: unknown) => (value ? '是' : '否');
  const supported = (value: unknown) => (value ? '支持' : '不支持');
  // For accessAndRefreshDistinct null means unknown, while false means the keys are the same.
  // serviceHealthy counts only as a true boolean; otherwise the row says that this interface gave
  // no result. The last row is fixed text and doesn't depend on the status.
  return [
    ['已配置', yes(status.configured)],
    ['access / refresh 互异', accessAndRefreshDistinct === null ? '未知' : yes(accessAndRefreshDistinct)],
    [
      '密钥标识',
      <code key="prints" className="text-[13px]">
        access {keyFingerprints?.access || '—'} / refresh {keyFingerprints?.refresh || '—'}
      </code>,
    ],
    ['轮换方式', rotationMode === 'direct_rotation' ? '直接轮换（direct rotation）' : rotationMode],
    ['previous / kid', `${supported(status.previousSupported)} / ${supported(status.kidSupported)}`],
    ['Authority', status.authority?.file],
    ['PM2 authority migration', status.authorityMigrationComplete ? '已完成' : '待完成'],
    ['生产执行开关', status.productionExecutionEnabled ? '已启用' : '未启用'],
    [
      '服务健康',
      typeof serviceHealthy === 'boolean' ? (serviceHealthy ? '正常' : '异常') : '此接口未提供健康检查结果',
    ],
    ['源码 / 生产状态', '运行时配置已读取；轮换结果以操作记录为准'],
  ];
}
