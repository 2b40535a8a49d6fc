/*
 * Shows what the check of one package found and offers to install it. The facts come from `check`
 * and are only drawn here; whether the button works depends on `installable`, on the checkbox
 * where a risk must be acknowledged, and on `busy`. Pressing it hands the same `check` object back
 * to the owner together with the state of the checkbox. Packages from GitHub also get a notice
 * with repository, author and commit.
 */
import { useState } from 'react';
import { useChatText } from '../../chat/view/openChat';
import { Button } from '../../core/ui/controls/Button';
import { Card } from '../../core/ui/controls/Card';
import { mergeClasses } from '../../core/ui/controls/mergeClasses';
import { Notice } from '../../core/ui/controls/Notice';
import { useArrival } from '../../core/ui/focus/useArrival';
import { SkillBadge } from './SkillBadge';
import { packageFacts, type SkillFinding, type SkillPackageCheck } from './skills';

interface SkillCheckProps {
  /**
   * The owner compares this object by identity after an install, so it has to be handed back as it
   * came and not as a copy.
   */
  check: SkillPackageCheck;
  /** A skill is being installed, and no other can be. */
  busy: boolean;
  /** `acknowledgeRisk`: the owner has said that they know the risk. */
  onInstall: (check: SkillPackageCheck, acknowledgeRisk: boolean) => void;
  /**
   * Can't be called from the button while `busy`, so the card stays open during an install.
   */
  onCancel: () => void;
}

/** What was found in a package, and the way to install exactly that one. */
export function SkillCheck({ check, busy, onInstall, onCancel }: SkillCheckProps) {
  const t = useChatText();
  // The ref sits on the Card, whose `tabIndex` of -1 lets script focus it without making it a Tab
  // stop.
  const place = useArrival<HTMLDivElement>(check);
  // Starts unticked with each mount but is not reset when `check` changes. `SkillStore` clears its
  // check before preparing another, which unmounts this card; without that, a tick given for one
  // package would carry over to the next.
  const [acknowledged, acknowledge] = useState(false);
  const { name, ref, version, reviewed, summary, clawhub, domains, findings, installable } = check;
  // The checkbox appears only if the package can be installed and its risk has to be acknowledged.
  // With `installable` false and `requiresAck` true this is false: there is no checkbox, and the
  // button stays disabled because of `installable`. With `installable` true and no `requiresAck`,
  // the button works at once and `onInstall` gets false as its second argument.
  const needsWord = installable === true && check.requiresAck === true;

  return (
    <Card
      as="section"
      ref={place}
      tabIndex={-1}
      aria-label={name}
      tone="elevated"
      className="flex scroll-mt-6 flex-col gap-3 outline-none"
    >
      <header className="flex flex-wrap items-start justify-between gap-x-4 gap-y-2">
        <p className="min-w-0 wrap-anywhere">
          <strong className="font-semibold">{name}</strong>
          <span className="text-kv-muted">
            {ref && ` · ${ref}`}
            {version && ` · v${version}`}
          </span>
        </p>
        <SkillBadge {...check} />
      </header>
      {reviewed && (
        <p className="text-kv-ok">
          {t(
            'Kovalo read every file of this version before listing it.',
            'Kovalo 上架前逐个读过这个版本的全部文件。',
          )}
        </p>
      )}
      {summary && <p className="max-w-[75ch] break-words text-kv-body">{summary}</p>}
      {check.source === 'github' && <RepositoryNotice check={check} />}
      {clawhub && (
        <p className="wrap-anywhere">
          {clawhub.status === 'clean' ? '✓' : '⚠'} {t('ClawHub scan: ', 'ClawHub 扫描：')}
          {clawhub.status || '—'}
          {clawhub.summary && ` — ${clawhub.summary}`}
        </p>
      )}
      <p className="text-[13px] text-kv-muted">{packageFacts(check, t)}</p>
      {domains.length > 0 && (
        <p className="wrap-anywhere">
          {t('Contacts: ', '会访问：')}
          {domains.join(', ')}
        </p>
      )}
      {findings.length > 0 && (
        <ul className="flex flex-col gap-1">
          {findings.map((finding, index) => (
            // biome-ignore lint/suspicious/noArrayIndexKey: a finding has no other name, and stays where it is
            <Finding key={index} {...finding} />
          ))}
        </ul>
      )}
      {needsWord && (
        <label className="flex max-w-[75ch] items-start gap-2.5">
          <input
            type="checkbox"
            checked={acknowledged}
            disabled={busy}
            onChange={({ target }) => acknowledge(target.checked)}
            className="mt-0.5"
          />
          {check.source === 'github'
            ? t(
                'This GitHub skill has not been reviewed by Kovalo. I have read its source, commit and risk notes, and confirm installation.',
                '此 GitHub 技能未经 Kovalo 审核。我已阅读来源、固定提交和风险说明，确认安装。',
              )
            : t(
                'ClawHub flags this skill. It runs in your AI’s sandbox, but anything you give it (tokens, cookies, account access) is at risk. I have read the notes above and still want to install it.',
                'ClawHub 标记了这个技能。它在 AI 的沙箱里运行，但你交给它的令牌、cookie、账号权限可能有风险。我已看过上面的说明，仍要安装。',
              )}
        </label>
      )}
      <div className="mt-1 flex flex-wrap gap-2">
        <Button
          size="sm"
          loading={busy}
          disabled={!installable || (needsWord && !acknowledged) || busy}
          onClick={() => onInstall(check, acknowledged)}
        >
          {installable
            ? t('Install on my AI', '安装到我的 AI')
            : t('Blocked by the safety check', '安全检查未通过，不能安装')}
        </Button>
        <Button size="sm" variant="outline" disabled={busy} onClick={onCancel}>
          {t('Cancel', '取消')}
        </Button>
      </div>
    </Card>
  );
}

/** Whose work a package from outside is, and which state of it. */
function RepositoryNotice({ check: { github, ref, version } }: { check: SkillPackageCheck }) {
  // Each fact has a fallback, used for an empty string as well as a missing one: the repository
  // falls back to `ref`, the commit to `version` and the author to a dash. So the notice is drawn
  // even if `github` is absent.
  const t = useChatText();
  return (
    <Notice tone="warning" className="wrap-anywhere">
      <p className="font-medium">
        {t('From GitHub — not reviewed by Kovalo', '来自 GitHub，未经 Kovalo 审核')}
      </p>
      <p>
        {t('Repository: ', '仓库：')}
        {github?.repository || ref} · {t('Author: ', '作者：')}
        {github?.author || '—'}
      </p>
      <p>
        {t('Pinned commit: ', '固定提交：')}
        {github?.commit || version}
      </p>
      <p>
        {t(
          'The rule scan may miss risks. Only this checked commit is installed; it will not update automatically.',
          '规则检查可能遗漏风险。只安装本次检查的固定提交，不会自动更新。',
        )}
      </p>
    </Notice>
  );
}

/**
 * The level only changes the look: 'block' gets the ⛔ sign and the error colour, 'ack' keeps ⚠ but
 * in bold, and other levels are a plain ⚠. Whether the package can be installed is decided by the
 * fields of the check, not by counting these.
 */
function Finding({ level, what, file }: SkillFinding) {
  return (
    <li
      className={mergeClasses(
        'wrap-anywhere text-kv-warn',
        level === 'block' && 'text-kv-err',
        level === 'ack' && 'font-semibold',
      )}
    >
      {level === 'block' ? '⛔' : '⚠'} {what}
      {file && ` (${file})`}
    </li>
  );
}
