/*
 * Shows steps on the owner's devices as one line that unfolds into a list, either above the text
 * box or below a reply. `LiveStrip` listens for new steps and draws those without a reply, while
 * `ReplyDeviceActivity` gets its steps from a row of the message list. Both hand them to
 * `DeviceActivityStrip`, which expects the newest step last and leaves the open state to its
 * caller.
 */
import { AppWindow, CalendarDays, ChevronDown, Folder, SquareTerminal, Wrench } from 'lucide-react';
import { type MouseEvent, useState } from 'react';
import { Strip } from '../../chat/view/composer/Strip';
import type { ReplyRow } from '../../chat/view/list/replyRows';
import { useChatText, useOpenChat } from '../../chat/view/openChat';
import { drawEach } from '../../core/ui/controls/Boundary';
import { Badge } from '../../core/ui/controls/Card';
import { mergeClasses } from '../../core/ui/controls/mergeClasses';
import { ScrollArea } from '../../core/ui/controls/ScrollArea';
import { useUnfolded } from '../../core/ui/controls/useUnfolded';
import { formatClockTime } from '../../core/ui/texts/dates';
import { type DeviceActivity, deviceActionLabel, isAtWork } from './deviceActivities';
import { useLiveActivities, usePlacedActivities } from './useDeviceActivities';

/** What the assistant does on its owner's devices now, above the text box. */
export function LiveDeviceActivity() {
  // The check stands outside `LiveStrip`, so that for anybody but the owner neither the listener
  // nor the clock is started.
  return useOpenChat().channel.isComputerOwner && <LiveStrip />;
}

function LiveStrip() {
  // Must run even while there is nothing to draw: the component stays mounted with an empty
  // result, and the first step that is told makes the strip appear.
  useLiveActivities();
  // `true` keeps the clock ticking while there are steps, so a finished one disappears when its
  // time is up, without any new event.
  const { live } = usePlacedActivities(true);
  const [isOpen, setOpen] = useState(false);
  return (
    live.length > 0 && <DeviceActivityStrip items={live} isOpen={isOpen} onToggle={() => setOpen(!isOpen)} />
  );
}

/** The steps that belong to a reply, below it. */
export function ReplyDeviceActivity({ row: { key, items } }: { row: ReplyRow<DeviceActivity> }) {
  // The state is tied to the key of the row, so unfolding the steps of one reply leaves those of
  // the others alone.
  const [isOpen, toggle] = useUnfolded(key);
  return <DeviceActivityStrip items={items} isOpen={isOpen} onToggle={toggle} compact />;
}

interface DeviceActivityStripProps {
  items: readonly DeviceActivity[];
  isOpen: boolean;
  onToggle: (event: MouseEvent) => void;
  /** Below a reply; else above the text box. */
  compact?: boolean;
}

/** Steps on the owner's devices, in one line that unfolds. */
function DeviceActivityStrip({ items, isOpen, onToggle, compact }: DeviceActivityStripProps) {
  const t = useChatText();
  // Names the device of the newest step only: a step on "Laptop" followed by one on "Phone" reads
  // "Phone · 2 steps". An empty label falls back to the general word, just like a missing one.
  const device = items.at(-1)?.deviceLabel || t('Device', '本机设备');
  // Judged over these items together, so a step left at "running" no longer counts once they also
  // hold the `task_finished` step of its run.
  const isRunning = isAtWork(items);
  const dot = (
    <span
      className={mergeClasses('size-2 rounded-full', isRunning ? 'animate-pulse bg-kv-ok' : 'bg-kv-accent')}
    />
  );
  const content = (
    <>
      <button
        type="button"
        aria-expanded={isOpen}
        onClick={onToggle}
        className="flex w-full items-start justify-between gap-3 text-left"
      >
        <span className="flex min-w-0 flex-wrap items-center gap-x-2">
          <span className="font-medium">{t('Multi-device activity', '多设备联动细节')}</span>
          <span className="text-kv-muted">
            · {device} · {t(`${items.length} steps`, `${items.length} 步`)}
          </span>
          {isRunning && <Badge tone="ok">{t('Running', '运行中')}</Badge>}
        </span>
        <span className="flex shrink-0 items-center gap-1 text-kv-muted">
          {isOpen ? t('Hide', '收起') : t('Details', '展开')}
          <ChevronDown
            aria-hidden="true"
            className={mergeClasses('size-3.5 transition-transform', isOpen && 'rotate-180')}
          />
        </span>
      </button>
      {isOpen && (
        <ScrollArea label={t('Steps', '步骤')} className="mt-2 max-h-40 overflow-y-auto">
          <ol className="flex flex-col gap-2">
            {drawEach(items, (item) => (
              <Step key={item.id} step={item} />
            ))}
          </ol>
        </ScrollArea>
      )}
    </>
  );
  // Above the text box the strip takes the same frame as the other strips there; below a reply it
  // gets a small bubble, indented from the edge. The content is the same in both.
  if (!compact) return <Strip icon={dot}>{content}</Strip>;
  return (
    <div className="pt-2 pl-[42px]">
      <div className="flex w-fit max-w-full items-start gap-2 rounded-2xl border border-kv-line px-3.5 py-2 text-[13px] md:max-w-[70%]">
        <span aria-hidden="true" className="flex h-5 items-center">
          {dot}
        </span>
        <div className="min-w-0">{content}</div>
      </div>
    </div>
  );
}

/**
 * Actions that count as work on files whatever category the step carries, or if it carries none.
 */
const fileActions = new Set([
  ...['scan', 'scan_folder', 'search', 'search_files'],
  ...['fetch_file', 'push_file', 'apply_plan'],
]);
const toolIcons = new Map([
  ['files', Folder],
  ['browser', AppWindow],
  ['cli', SquareTerminal],
  ['calendar', CalendarDays],
]);

/**
 * The action is looked at before the category. "fetch_file" without a category gets the folder,
 * "agent_start" in "cli" gets the terminal, and an unknown category with an unlisted action gets
 * the wrench.
 */
const deviceToolIcon = (category = '', action = '') =>
  toolIcons.get(fileActions.has(action) ? 'files' : category) ?? Wrench;

function Step({ step }: { step: DeviceActivity }) {
  const t = useChatText();
  // Most of these may be missing. The second line joins only what is there, as in "Laptop ·
  // ~/Lamps" or just "Laptop", and is left out when both parts are empty.
  const { category, action, status, createdAt, runnerLabel, deviceLabel, targetSummary } = step;
  const Icon = deviceToolIcon(category, action);
  return (
    <li className="flex items-start gap-2.5 text-[13px]">
      <Icon aria-hidden="true" className="mt-0.5 size-4 shrink-0 text-kv-muted" />
      <div className="min-w-0 flex-1 wrap-anywhere">
        <p className="flex flex-wrap items-center gap-x-2">
          <span className="font-mono text-xs text-kv-muted">{formatClockTime(createdAt)}</span>
          {t(...deviceActionLabel(step))}
          {runnerLabel && category === 'cli' && <Badge>{runnerLabel}</Badge>}
        </p>
        {(deviceLabel || targetSummary) && (
          <p className="text-kv-muted">{[deviceLabel, targetSummary].filter(Boolean).join(' · ')}</p>
        )}
      </div>
      <StatusBadge status={status} />
    </li>
  );
}

/**
 * Goes by the status of the single step, where the header also takes the end of the task into
 * account. A missing or unknown status counts as done.
 */
function StatusBadge({ status }: { status: string | undefined }) {
  const t = useChatText();
  if (status === 'error') return <Badge tone="error">{t('Failed', '失败')}</Badge>;
  if (status === 'running') return <Badge tone="ok">{t('Running', '运行中')}</Badge>;
  return <Badge>{t('Done', '已完成')}</Badge>;
}
