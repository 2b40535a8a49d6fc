/*
 * Replaces the key for calls to the Observer in a fixed order: generate, save it at the Observer
 * by hand, validate, then switch. The switch stays disabled until a validation has answered with a
 * match and while a previous key is still accepted, and the latter blocks generating too. All
 * steps run through one action, so they share a busy flag and an error line. Rotation and
 * revocation both end in finish, which brings the cached status up to date before it clears the
 * password and reports the result.
 */
import { useState } from 'react';
import { ApiError, reason } from '../../../core/api/errors';
import { apply, reload } from '../../../core/api/queries';
import { Button } from '../../../core/ui/controls/Button';
import { Notice } from '../../../core/ui/controls/Notice';
import { useAction } from '../../../core/ui/controls/useAction';
import { ask } from '../../../core/ui/dialogs/browserDialogs';
import { FailedLoad } from '../../kit/FailedLoad';
import { FormSection } from '../../kit/FormSection';
import { SecretOnce } from '../../kit/SecretOnce';
import { KeyStatusRows, PasswordField, ValidationResult } from './KeyParts';
import {
  generateKey,
  isObserverKey,
  type KeyValidation,
  keyStatusOf,
  type ObserverKeyStatus,
  revokePreviousKey,
  rotateKey,
  type Step,
  useKeyStatus,
  validateKey,
} from './observerKeys';

/**
 * Part of the request paths, such as /direction-a-key/validate, and of the query key under which
 * the status is cached.
 */
const family = 'direction-a-key';

/** Replaces the key with which the platform calls the Observer. The Observer has to accept the new one first. */
export function DirectionAKeyPanel() {
  const status = useKeyStatus(family);
  const [password, setPassword] = useState('');
  // Held in memory only, and empty when there is no new key. Leaving the page before the switch
  // loses it for good.
  const [newKey, setNewKey] = useState('');
  // Isn't tied to a key by itself, so whatever changes newKey has to reset this as well. A match
  // left over from an earlier key would enable the switch for one that was never tried.
  const [validation, setValidation] = useState<KeyValidation>();
  const [info, setInfo] = useState('');
  const { run, busy, error } = useAction((step: Step) => step.work(), {
    ask: (step) => step.question,
    confirm: ask,
    failure: (error, step) => reason(error, step.failure),
  });

  // Undefined until the status has loaded. The notices compare with true or false strictly, so
  // they claim nothing about an unknown state.
  const { configured, previousActive } = status.data ?? {};
  const isIdle = !busy && !status.isFetching;
  // Needed for generating, switching and revoking. Validation asks only for isIdle, because it
  // sends no password.
  const isProven = isIdle && password !== '';
  // The prefix obs_api_ takes 8 of the 51 characters, so 43 have to follow it. A generated key of
  // another length is still shown, but can be neither validated nor switched to.
  const hasRightForm = isObserverKey(newKey);

  function generate() {
    setInfo('');
    setValidation(undefined);
    void run({
      failure: '生成失败',
      work: async () => {
        // State changes only after the server has answered; a failure leaves the password in place
        // for another try.
        setNewKey(await generateKey(family, password));
        setPassword('');
        setInfo(
          '新 Key 仅显示一次。请保持本页面打开：复制 → us observer 保存并重启 → 返回本页验证 → 切换 us主站 active。',
        );
      },
    });
  }

  // Leaves the info text alone, since it lists the steps that are still ahead.
  function validate() {
    setValidation(undefined);
    void run({
      failure: '验证失败',
      work: async () => {
        try {
          // Without a password in the proof, operate leaves out the X-Admin-Password header. The
          // promise resolves only for an answer with success set to true, so refusals arrive in
          // the catch below.
          setValidation(await validateKey(family, { key: newKey }));
        } catch (error) {
          // A refusal says what is wrong with the key.
          if (error instanceof ApiError && error.body.success === false) setValidation(error.body);
          // Thrown again so that the action reports the failure too: a refusal shows both the
          // error line and the verdict beneath the key. Other errors, such as a lost connection,
          // leave no verdict.
          throw error;
        }
      },
    });
  }

  /** The end of a rotation or a revocation. */
  async function finish(answer: ObserverKeyStatus, text: string) {
    const { queryKey } = keyStatusOf(family);
    // An answer that carries a state serves as the new status itself. One without it, such as a
    // bare success, makes the status load again. Awaiting either keeps the buttons disabled until
    // the new state is known.
    await (answer.state ? apply(queryKey, answer) : reload(queryKey));
    setPassword('');
    setInfo(text);
  }

  function dropKey() {
    setNewKey('');
    setValidation(undefined);
  }

  const rotate = () =>
    run({
      question: '仅在 us observer 已保存、重启并验证新 Key 后继续。确认切换 us主站 active？',
      failure: '轮换失败',
      work: async () => {
        // Until this succeeds the key and its verdict stay, so a failed switch can be repeated
        // without generating and distributing another key.
        const answer = await rotateKey(family, { password, key: newKey });
        dropKey();
        await finish(
          answer,
          'us主站 active 已切换，旧 active 已保留为 previous。观察期内不要撤销任一端 previous。',
        );
      },
    });

  const revoke = () =>
    run({
      question: '仅在 us observer previous 已撤销并验证 active 正常后清除本端 previous。确认继续？',
      failure: '撤销失败',
      // The answer goes to finish as a status; its previousRevoked isn't looked at, so the message
      // is the same either way.
      work: async () => finish(await revokePreviousKey(family, password), 'us主站 previous 已清除。'),
    });

  return (
    <FormSection title="Observer API Key（Direction A）">
      <p className="text-[13px] text-kv-muted">
        方向：us主站 → us observer。普通“保存配置”不会再覆盖此 Key。
      </p>
      <KeyStatusRows status={status.data} />
      {status.isError && <FailedLoad of={status}>{reason(status.error, '加载失败')}</FailedLoad>}
      {configured === true && previousActive === false && (
        <Notice tone="success">
          当前为 active-only：us主站与 us observer 的 previous
          均已撤销，最近一轮观察已完成。仅在下一次经授权轮换时生成新 Key。
        </Notice>
      )}
      {previousActive === true && (
        <Notice tone="warning">
          双 Key 观察期进行中：不要先清除本端 previous。观察期结束后，先在 us observer 撤销 previous
          并重启，确认 us主站当前 active 访问正常，再回来清除本端 previous。
        </Notice>
      )}
      {info && (
        <Notice tone="info" role="status">
          {info}
        </Notice>
      )}
      {error && <Notice>{error}</Notice>}
      <PasswordField value={password} onChange={setPassword} />
      {newKey ? (
        <SecretOnce
          warning="⚠ 此值刷新或关闭页面后无法恢复。切换 us主站 active 前请保持本页面打开；若意外丢失，禁止撤销 us observer previous。"
          value={newKey}
          copyLabel="Copy"
        >
          <Button size="sm" variant="outline" disabled={!isIdle || !hasRightForm} onClick={validate}>
            验证 us observer 已接受
          </Button>
          <Button
            size="sm"
            variant="outline"
            disabled={!isProven || !hasRightForm || validation?.match !== true || previousActive === true}
            onClick={rotate}
          >
            切换 us主站 active
          </Button>
          <Button
            size="sm"
            variant="ghost"
            onClick={() => {
              // Cancelling only forgets the key on this page and sends nothing. The info text goes
              // too, as its instructions are about that key.
              dropKey();
              setInfo('');
            }}
          >
            取消
          </Button>
        </SecretOnce>
      ) : (
        <Button className="self-start" disabled={!isProven || previousActive === true} onClick={generate}>
          生成新 Direction A Key
        </Button>
      )}
      {newKey && validation && (
        <ValidationResult accepted={validation.match === true}>
          {validation.match === true ? '✓ accepted' : `✗ ${validation.status || 'rejected'}`}
        </ValidationResult>
      )}
      {previousActive === true && (
        <Button variant="outline" className="self-start" disabled={!isProven} onClick={revoke}>
          清除 us主站 previous
        </Button>
      )}
    </FormSection>
  );
}
