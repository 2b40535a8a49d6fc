/*
 * Walks an operator through replacing the callback key: a new key is generated and shown once,
 * saved by hand at the Observer, then pasted back here, and the rotation sends the pasted text.
 * The server's status decides which notices appear and whether the previous key can be revoked.
 * The password, the new key, the pasted text and the last verdict live only in this panel's state.
 * Generating, rotating and revoking share one action, with one busy flag and one error line, while
 * validation runs beside it. Inputs are cleared only after the server has agreed, so a failed step
 * can be repeated.
 */
import { useState } from 'react';
import { callbackService } from '../../../config';
import { wasDeclined } from '../../../core/api/errors';
import { Button } from '../../../core/ui/controls/Button';
import { FieldTable } from '../../../core/ui/controls/FieldTable';
import { Notice } from '../../../core/ui/controls/Notice';
import { useAction } from '../../../core/ui/controls/useAction';
import { ask, tell } from '../../../core/ui/dialogs/browserDialogs';
import { failureDetail } from '../../kit/consoleFailure';
import { FailedLoad } from '../../kit/FailedLoad';
import { FormSection } from '../../kit/FormSection';
import { SecretOnce } from '../../kit/SecretOnce';
import { useAdminAction } from '../../kit/useAdminAction';
import { WaitingLine } from '../../kit/WaitingLine';
import { KeyStatusRows, PasswordField, ValidationResult } from './KeyParts';
import {
  generateKey,
  isCallbackKey,
  keyStatusOf,
  revokePreviousKey,
  rotateKey,
  type Step,
  useKeyStatus,
  validateKey,
} from './observerKeys';

/**
 * Names this key in the request paths, such as /callback-key/rotate, and in the query key of its
 * status, so its cached status stays apart from that of the other key family.
 */
const family = 'callback-key';

/** Replaces the key with which the Observer calls the platform back. */
export function CallbackKeyPanel() {
  const status = useKeyStatus(family);
  const [password, setPassword] = useState('');
  // An empty string means that no new key is at hand: the panel then offers to generate one
  // instead of showing the key and the rotation.
  const [newKey, setNewKey] = useState('');
  const [pasted, setPasted] = useState('');
  // The verdict is stored with the key it was given for, because the pasted text can change while
  // the request is under way. If key A is validated and B is typed meanwhile, the result for A
  // stays hidden as long as B is in the field.
  const [validated, setValidated] = useState<{ key: string; accepted: boolean }>();

  // The three belong together: a pasted text or a verdict left behind would otherwise meet the
  // next key that is generated. Nothing is sent, so the server doesn't learn that a key was
  // dropped here.
  function dropKey() {
    setNewKey('');
    setPasted('');
    setValidated(undefined);
  }

  // Each button hands over its own step, and the options below read the question and the failure
  // text from that step.
  const { run, busy, error, clearError } = useAction((step: Step) => step.work(), {
    // Only the revocation brings a question; generating and rotating leave it undefined.
    ask: (step) => step.question,
    confirm: ask,
    failure: (error, step) => `${step.failure}: ${failureDetail(error)}`,
    reloads: [keyStatusOf(family).queryKey],
  });
  // By itself: a validation that takes long holds back no rotation.
  const validation = useAdminAction((key: string) => validateKey(family, { password, key }), {
    failure: '',
    // An answer without a match counts as a rejection, as does one where it is anything but true.
    done: ({ match }, key) => setValidated({ key, accepted: match === true }),
    failed: (_, key) => setValidated({ key, accepted: false }),
  });

  // Both are undefined until a status has loaded. The checks further down compare previousActive
  // with true and with false, so neither of its two notices appears while the state is unknown.
  const { previousActive, restartRequired } = status.data ?? {};
  // Reloading the status counts as busy too, so generating and revoking wait until the state they
  // depend on is up to date.
  const isBusy = status.isFetching || busy || validation.busy;
  const isProven = !isBusy && password !== '';
  // Looks at the prefix alone: a text that begins with obs_cb_ enables Validate and the rotation,
  // while one that begins with obs_api_ doesn't. Whether the key is the right one is left to the
  // server.
  const isPasted = isCallbackKey(pasted);

  const generate = () =>
    run({
      failure: '生成失败',
      work: async () => {
        // If this throws, the lines below don't run, and the typed password stays for another try.
        const key = await generateKey(family, password);
        dropKey();
        setNewKey(key);
        setPassword('');
      },
    });

  function validate() {
    // Validation doesn't go through run, so the error of an earlier step has to be cleared by
    // hand.
    clearError();
    // Hides the old verdict while the same key is tried again; the comparison with the pasted text
    // alone would keep it on the screen.
    setValidated(undefined);
    // The password stays in its field afterwards, since the rotation that follows sends it as
    // well.
    void validation.run(pasted);
  }

  const rotate = () =>
    run({
      failure: '轮换失败',
      work: async () => {
        // Sends what was pasted, not the generated value held in state. The key is dropped only
        // after this succeeds, because a failed rotation still needs it and it can't be shown a
        // second time.
        await rotateKey(family, { password, key: pasted });
        dropKey();
        setPassword('');
      },
    });

  const revoke = () =>
    run({
      question: '确认撤销 previous Key？撤销后旧 Key 将立即失效，active Key 不受影响。',
      failure: '撤销 previous 失败',
      work: async () => {
        // An answer without previousRevoked is no failure: it reads as a previous key that was
        // already out of use, and the message says so.
        const { previousRevoked } = await revokePreviousKey(family, password);
        setPassword('');
        tell(
          previousRevoked ? 'previous Key 已撤销，active Key 未改变。' : 'previous Key 已经处于停用状态。',
        );
      },
    });

  // A failed load is reported unless an earlier status is still there and wasDeclined holds for
  // the error; in that case the old rows simply stay.
  return (
    <FormSection title="Observer Callback Receiver Key">
      <p className="text-[13px] text-kv-muted">
        方向：us observer → us主站。这是与 Observer API Key 完全独立的凭据族。
      </p>
      <div className="flex min-h-6 flex-wrap items-center gap-x-4 [&>p]:py-0">
        <h3 className="text-sm">当前状态</h3>
        {isBusy && <WaitingLine />}
      </div>
      {status.data && <KeyStatusRows status={status.data} />}
      {status.isError && !(status.data && wasDeclined(status.error)) && (
        <FailedLoad of={status}>加载状态失败：{failureDetail(status.error)}</FailedLoad>
      )}
      {error && <Notice>{error}</Notice>}
      {previousActive === true && (
        <div className="text-[13px] text-kv-muted">
          <p>受影响服务：us主站 {callbackService}（接收方向 B 回调时接受 active 或 previous）。</p>
          <p>previous 当前仍启用；观察期结束后需单独清除，不会自动过期。</p>
        </div>
      )}
      {previousActive === false && (
        <p className="text-[13px] text-kv-muted">
          受影响服务：us主站 {callbackService}（接收方向 B 回调时仅接受 active）。previous 已撤销，最近一轮
          active-only 观察已完成；仅在下一次经授权轮换时执行生成与切换。
        </p>
      )}
      {restartRequired && (
        <div className="rounded-2xl bg-kv-warn-bg px-4 py-3 text-sm text-kv-warn">
          <p>⚠ 轮换已完成。us observer 端 API/Worker 必须重启才能加载新 Key（Batch B 尚未开放重启按钮）。</p>
          <Button variant="outline" size="sm" disabled className="mt-3">
            重启 (Batch B 尚未开放)
          </Button>
        </div>
      )}
      <PasswordField
        value={password}
        onChange={setPassword}
        placeholder="输入当前管理员密码"
        hint="每次生成/轮换/验证操作都需要重新认证"
      />
      {newKey ? (
        <>
          <SecretOnce
            warning={
              <>
                ⚠ 警告：此值刷新后无法恢复。必须立即复制到安全位置。
                <br />
                新生成的 Callback Receiver Key（仅显示一次）：
              </>
            }
            value={newKey}
            copyLabel="Copy"
          >
            <Button size="sm" variant="ghost" onClick={dropKey}>
              取消（重新生成）
            </Button>
          </SecretOnce>
          <p className="text-[13px] text-kv-muted">
            下一步：登录 us observer → /admin/credential-overview，在 Callback Sender Key 区域粘贴并保存。
            然后返回此页面点击"确认开始轮换"完成 us主站 active 切换。
          </p>
          <div className="flex flex-col gap-3 border-t border-kv-line pt-4">
            <FieldTable
              className="sm:grid-cols-1"
              fields={[
                {
                  name: 'key',
                  label: '请确认：已收到通知 us observer 已保存相同的 key。准备开始轮换？',
                  placeholder: '粘贴从 us observer 端保存的同一 Key 以确认',
                  autoComplete: 'off',
                  mono: true,
                },
              ]}
              values={{ key: pasted }}
              onChange={({ key = '' }) => setPasted(key)}
            />
            <div className="flex flex-wrap items-center gap-2">
              <Button size="sm" variant="outline" disabled={!isPasted} onClick={validate}>
                Validate
              </Button>
              <Button size="sm" loading={busy} disabled={!isPasted} onClick={rotate}>
                确认开始轮换
              </Button>
              {/* It speaks of the key that was tried, and of no other. */}
              {validated?.key === pasted && (
                <ValidationResult accepted={validated.accepted}>
                  {validated.accepted ? '✓ Key accepted' : '✗ Key rejected'}
                </ValidationResult>
              )}
            </div>
          </div>
        </>
      ) : (
        <Button className="self-start" disabled={!isProven} onClick={generate}>
          生成新 Key
        </Button>
      )}
      {previousActive === true && (
        <Button variant="outline" className="self-start" disabled={!isProven} onClick={revoke}>
          撤销 previous Key
        </Button>
      )}
    </FormSection>
  );
}
