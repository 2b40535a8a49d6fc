import type { PlatformContext } from '../../context.ts';
import { type Computer, day, second } from './records.ts';
import { memoryTokensOf } from './usage.ts';

export const versions = { image: 'kovalo-vm-20261123.1', openclaw: '2026.3.2', plugin: '4.0.28' };

/** The AI computers as operators see them. */
export function createOverview({ fleet, store, crowd, now }: PlatformContext) {
  const { stateOf, timeOf } = fleet;
  // Active alone isn't enough, as the server may be off, silent or restarting. isRunning also
  // moves the computer on, so asking can change it.
  const isReachable = (one: Computer) => stateOf(one)[0] === 'active' && fleet.isRunning(one);
  // Holds from 20 hours after the request, four hours before the resizeDueAt that record gives.
  const isLate = ({ resize }: Computer) => !!resize && now() > resize.requestedAt + 20 * (day / 24);

  function record(one: Computer) {
    const owner = [...store.people, ...crowd].find(({ id }) => id === one.ownerId);
    const { resize, instances, failed, readyAt } = one;
    const isOnline = isReachable(one);
    // Online, the last contact is up to 49 seconds ago: 14 for team 14. Otherwise it is the first
    // known of silence, pause and passed readiness, or null.
    return {
      ...fleet.shared(one),
      ownerId: one.ownerId,
      ownerName: owner?.username ?? '',
      ownerEmail: owner?.email ?? '',
      failureCode: failed ? 'INSTANCE_CREATE_FAILED' : null,
      cloudInstanceId: instances[0]?.cloudInstanceId ?? null,
      generation: instances[0]?.generation ?? null,
      online: isOnline,
      lastHeartbeatAt: isOnline
        ? timeOf(now() - (one.teamId % 50) * second)
        : timeOf(one.silentSince ?? one.suspendedAt ?? (now() > readyAt ? readyAt : undefined)),
      versions: instances.length ? versions : {},
      readyAt: timeOf(fleet.firstReadyOf(one)),
      resizeRequestedAt: timeOf(resize?.requestedAt),
      resizeDueAt: timeOf(resize && resize.requestedAt + day),
      resizeStartedAt: timeOf(resize?.startedAt),
      resizeDoneAt: timeOf(resize?.doneAt),
      resizeOverdue: isLate(one) && !resize?.doneAt,
      memoryTokens: memoryTokensOf(one),
    };
  }

  /** What waits for somebody's hands. */
  function todoOf(computers: Computer[]) {
    const entries = computers.map((one) => {
      const row = record(one);
      const [server] = one.instances;
      // A simulated server has nothing to delete or switch off in the cloud.
      const isByHand = one.manual && !!server && server.provider !== 'simulated';
      return { one, row, server, isByHand, state: row.state };
    });
    type Entry = (typeof entries)[number];
    // instanceId names the newest server, for the confirm routes. The action matters to
    // manualPower: stop a suspended computer, start an active one.
    const those = (belongs: (entry: Entry) => boolean) =>
      entries.filter(belongs).map(({ row, server, state }) => ({
        ...row,
        instanceId: server?.id,
        action: state === 'suspended' ? 'stop' : 'start',
      }));
    const soon = now() + 7 * day;

    return {
      resize: those(({ row }) => ['queued', 'in_progress'].includes(row.resizeState)),
      memoryTokens: those(({ row, state }) => state === 'active' && (row.memoryTokens?.percent ?? 0) >= 80),
      pendingManual: those(
        ({ one, row, state }) => one.manual && !row.readyAt && ['queued', 'provisioning'].includes(state),
      ),
      expiring: those(({ one, state }) => state === 'active' && one.endsAt < soon),
      abnormal: those(({ one, row, state }) => {
        // One that was switched off is expected to be offline.
        if (state === 'active') return !row.online && !one.isOff;
        // Ten minutes after setupAt without ever being ready. A replacement doesn't count, as
        // firstReadyAt still gives the row a readyAt.
        const isStuck = !one.manual && !row.readyAt && now() > one.setupAt + 600 * second;
        return state === 'failed' || isStuck;
      }),
      manualDeletions: those(
        ({ server, isByHand, state }) => isByHand && !server?.isGone && ['failed', 'deleted'].includes(state),
      ),
      manualPower: those(
        ({ one, isByHand, state }) =>
          isByHand && ((state === 'suspended' && !one.isOff) || (state === 'active' && !!one.isOff)),
      ),
    };
  }

  return { record, todoOf, isReachable };
}
