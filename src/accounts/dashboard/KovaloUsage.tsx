/*
 * Lets the user pick a space and shows its plan and usage. The pick decides between two views:
 * spaces on an AI computer get their plan with the assistant's quotas, the others a token bar and
 * a table. Token usage is requested here and handed down, so that the list and the usage share one
 * loading line, one failure text and one retry.
 */
import { useState } from 'react';
import { Link } from 'react-router';
import { HelperUsageLine } from '../../capabilities/helpers/HelperUsageLine';
import { PacCapabilityPanel } from '../../capabilities/PacCapabilityPanel';
import type { TeamGroup } from '../../chat/model/records';
import { runsOnComputer } from '../../chat/model/spaces';
import { reload } from '../../core/api/queries';
import { useText, useUiLanguage } from '../../core/session/language';
import { drawEach } from '../../core/ui/controls/Boundary';
import { Card } from '../../core/ui/controls/Card';
import { FieldLabel, Select } from '../../core/ui/controls/fields';
import { UsageBar } from '../../core/ui/controls/UsageBar';
import { LoadFailure } from '../../core/ui/loading/LoadFailure';
import { LoadingLine } from '../../core/ui/loading/LoadingLine';
import { planLabel } from '../plans';
import type { QuotaUsage } from '../spaces/quotaUsage';
import { spacesKey, spaceUsageKey, useSpaces, useSpaceUsage } from '../spaces/spaces';

/** What each space has used this month. */
export function KovaloUsage() {
  const t = useText();
  // The id as text, since a select deals in strings. It stays empty until the user picks.
  const [picked, setPicked] = useState('');
  const list = useSpaces();
  // Empty while the list is still on its way as well as when there are no spaces. The placeholder
  // option tells the two apart by list.data and says 'No spaces yet' only in the second case.
  const spaces = list.data ?? [];
  // Ids are compared as text, so the id 13 matches the pick '13'. Without a pick, or when the
  // picked space has gone from the list, the first space is shown; an empty list leaves undefined.
  const selected = spaces.find(({ id }) => String(id) === picked) ?? spaces[0];
  const onComputer = selected !== undefined && runsOnComputer(selected);
  // A space on a computer passes no id, since its quotas are not counted in tokens.
  const tokens = useSpaceUsage(onComputer ? undefined : selected?.id);
  // Counts every fetch, not just the first. While figures are refreshed the loading line shows, an
  // earlier failure is hidden and TokenPlan gets no usage, so old numbers don't pass for current
  // ones.
  const loading = list.isFetching || tokens.isFetching;
  // A failed list takes precedence over failed usage. The value is false when neither failed, and
  // the retry reloads both whichever it was.
  const failure = list.isError
    ? t('Unable to load spaces. Please retry.', '暂时无法加载空间，请重试。')
    : tokens.isError &&
      t(
        'Unable to read usage. Please retry or check your chat space.',
        '暂时无法读取真实用量，请重试或进入聊天查看。',
      );
  return (
    <Card as="section" className="flex max-w-3xl flex-col gap-5">
      <div>
        <h2>{t('Plans & Token usage', '套餐与 Token 用量')}</h2>
        <p className="mt-1 text-sm text-kv-muted">
          {t(
            'Usage is tracked per space, separately from your account level or model provider balance.',
            '用量按空间独立显示，不等同于账户级别或模型供应商余额。',
          )}
        </p>
      </div>
      <FieldLabel>
        {t('Select a space', '选择空间')}
        <Select
          value={String(selected?.id ?? '')}
          onChange={(event) => setPicked(event.target.value)}
          className="max-w-md"
        >
          {spaces.length === 0 && <option value="">{list.data && t('No spaces yet', '暂无空间')}</option>}
          {drawEach(spaces, (space) => (
            <option key={space.id} value={String(space.id)}>
              {space.name}
              {runsOnComputer(space) && ` · ${t('AI computer', 'AI 电脑')}`}
            </option>
          ))}
        </Select>
      </FieldLabel>
      {loading && <LoadingLine />}
      {failure && !loading && (
        <LoadFailure onRetry={() => Promise.all([spacesKey, spaceUsageKey].map(reload))}>
          {failure}
        </LoadFailure>
      )}
      {selected &&
        (onComputer ? (
          <ComputerPlan key={selected.id} space={selected} />
        ) : (
          <TokenPlan space={selected} usage={tokens.isFetching || tokens.isError ? undefined : tokens.data} />
        ))}
      {!loading && !failure && !selected && (
        <p className="text-sm">
          {t('Create or join a space in My Weni.', '先在“我的 Weni”创建或加入空间。')}
        </p>
      )}
      {!onComputer && (
        <p className="text-sm text-kv-muted">
          {t('Manage plans and top-ups in your chat space settings.', '套餐和充值可在群设置中管理。')}
        </p>
      )}
    </Card>
  );
}

/** The plan of a space on an AI computer; its quotas are the assistant's, not tokens. */
function ComputerPlan({ space: { id, tier } }: { space: TeamGroup }) {
  // Unlike TokenPlan, this view shows the tier through planLabel, and the text for a missing plan
  // also covers a tier that has no label.
  const t = useText();
  const language = useUiLanguage();
  return (
    <div className="flex flex-col gap-4 text-sm">
      <p>
        {t('Current plan', '当前套餐')}
        {': '}
        <strong>{planLabel(tier) || t('Not available', '暂无信息')}</strong>
      </p>
      <PacCapabilityPanel teamId={id} language={language} embedded />
      <HelperUsageLine teamId={id} language={language} />
      <p className="text-kv-muted">
        {t(
          'AI chat shows the 5-hour and weekly windows; images, video, music, voice and search show this month’s quota. Upgrade the plan in ',
          'AI 对话显示 5 小时和每周额度；生图、视频、音乐、语音和搜索显示本月额度。升级套餐请到',
        )}
        <Link to="/my-weni?mode=pc" className="font-medium text-kv-ink underline underline-offset-4">
          {t('My Weni', '我的 Weni')}
        </Link>
        {t('.', '。')}
      </p>
    </div>
  );
}

/**
 * Without usage, while it loads or after a failure, only the row with the plan remains. With 100
 * used of 900 the bar's detail reads '100 / 900'; larger numbers are grouped in the manner of the
 * browser's locale.
 */
function TokenPlan({ space, usage }: { space: TeamGroup; usage: QuotaUsage | undefined }) {
  const t = useText();
  // Pairs of label and value, four with usage and one without. The label is also the React key, so
  // the labels must differ from each other in both languages.
  const rows = [
    [t('Current plan', '当前套餐'), space.tier || t('Not available', '暂无信息')],
    ...(usage
      ? [
          [t('Token quota', 'Token 额度'), usage.effective.toLocaleString()],
          [t('Used', '已使用'), usage.used.toLocaleString()],
          [t('Remaining', '剩余'), usage.remaining.toLocaleString()],
        ]
      : []),
  ];
  return (
    <>
      {usage && (
        <UsageBar
          value={usage.percent}
          label={t('Tokens used this month', '本月已用 Token')}
          detail={`${usage.used.toLocaleString()} / ${usage.effective.toLocaleString()}`}
        />
      )}
      <dl className="divide-y divide-kv-hair border-y border-kv-hair text-sm">
        {rows.map(([label, value]) => (
          <div key={label} className="flex min-h-11 items-center justify-between gap-6 py-2">
            <dt className="text-kv-muted">{label}</dt>
            <dd className="font-medium">{value}</dd>
          </div>
        ))}
      </dl>
    </>
  );
}
