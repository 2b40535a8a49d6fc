/*
 * Checks the words for a schedule in English and Chinese together, one table row per case, with an
 * unknown kind and a missing schedule among them.
 */
import { expect, test } from 'vitest';
import { describeSchedule } from './scheduledTasks';

const minutes = (count: number) => ({ kind: 'every', everyMs: count * 60_000 });

// Half a minute is 30000 ms and rounds to 1; 90 divides by neither 1440 nor 60, so it stays in
// minutes.
test.each([
  [minutes(1), 'Every minute', '每 1 分钟'],
  [minutes(0.5), 'Every minute', '每 1 分钟'],
  [minutes(90), 'Every 90 minutes', '每 90 分钟'],
  [minutes(120), 'Every 2 hours', '每 2 小时'],
  [minutes(1440), 'Every day', '每 1 天'],
  [{ kind: 'cron', expr: '0 7 * * *' }, 'Schedule: 0 7 * * *', '按计划：0 7 * * *'],
  [
    { kind: 'cron', expr: '0 7 * * *', tz: 'Asia/Tokyo' },
    'Schedule: 0 7 * * * (Asia/Tokyo)',
    '按计划：0 7 * * * (Asia/Tokyo)',
  ],
  [{ kind: 'at', at: new Date(2026, 2, 5, 9, 5) }, 'Once: 5 Mar, 09:05', '一次：3月5日 09:05'],
  [{ kind: 'mail' }, 'Other trigger', '其他触发方式'],
  [undefined, 'Other trigger', '其他触发方式'],
])('%j reads "%s"', (schedule, english, chinese) => {
  expect([describeSchedule(schedule, 'en'), describeSchedule(schedule, 'zh')]).toEqual([english, chinese]);
});
