/*
 * Shows one of three things for a space: a pulsing placeholder while the first answer is awaited,
 * a line saying that usage is unavailable, or a bar of used against effective tokens.
 */
import { useText } from '../../core/session/language';
import { UsageBar } from '../../core/ui/controls/UsageBar';
import { type SpaceId, useSpaceUsage } from './spaces';

/** The tokens that a space has used this month. */
export function SpaceUsageLine({ spaceId }: { spaceId: SpaceId }) {
  const t = useText();
  const { data, isPending } = useSpaceUsage(spaceId);
  if (isPending) return <div className="h-[34px] animate-pulse rounded-xl bg-kv-chip" />;
  // An answer without its numbers ends here too, as loadUsage turns it into an error.
  if (!data)
    return (
      <p className="text-[13px] text-kv-muted">{t('Usage unavailable right now', '本月用量暂时无法显示')}</p>
    );
  return (
    <UsageBar
      value={data.percent}
      label={t('Tokens this month', '本月 Token 用量')}
      detail={`${data.used.toLocaleString()} / ${data.effective.toLocaleString()}`}
    />
  );
}
