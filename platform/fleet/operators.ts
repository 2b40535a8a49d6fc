import type { Context } from 'hono';
import { bodyOf, done, refuse } from '../answers.ts';
import type { Feature } from '../platform.ts';
import { type Computer, day, second } from './records.ts';
import { fillFleet } from './samples.ts';
import { memoryTokensOf, pricing, usageOf } from './usage.ts';

const versions = { image: 'kovalo-vm-20261123.1', openclaw: '2026.3.2', plugin: '4.0.28' };

/** The AI computers as operators see them, and what they do to one. */
export const fleetOperations: Feature = (api, platform) => {
  const { fleet, store, crowd, now } = platform;
  // Runs once at registration, before a request can reach the routes below.
  fillFleet(fleet, crowd, now());

  const { stateOf, timeOf, log } = fleet;
  const isReachable = (one: Computer) => stateOf(one)[0] === 'active' && fleet.isRunning(one);
  // Twenty hours after the request, four before the resizeDueAt that record reports: requested at
  // 08:00, it is late after 04:00 and due at 08:00 the next day. A finished resize still counts
  // here, so record also checks doneAt.
  const isLate = ({ resize }: Computer) => !!resize && now() > resize.requestedAt + 20 * (day / 24);

  function record(one: Computer) {
    // People come before the crowd, so a person wins if both have the id. Without a match, name
    // and email become empty strings.
    const owner = [...store.people, ...crowd].find(({ id }) => id === one.ownerId);
    const { resize, instances, failed, readyAt } = one;
    const isOnline = isReachable(one);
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

  type Row = ReturnType<typeof record> & { instanceId?: string };

  /** What waits for somebody's hands. */
  function todoOf(rows: Row[]) {
    // A computer without any instance passes the provider check, so manual alone decides for it.
    const byHand = (one: Computer) => one.manual && one.instances[0]?.provider !== 'simulated';
    // Rows lack isOff, setupAt and the instances' isGone, so the queues go back to the computer
    // itself.
    const sourceOf = ({ teamId }: Row) => fleet.list.find((one) => one.teamId === teamId);
    // The confirm routes take this id in their address.
    const withInstance = (row: Row) => ({ ...row, instanceId: sourceOf(row)?.instances[0]?.id });
    const soon = now() + 7 * day;
    // The queues may overlap: an active computer that is offline and has used 85 percent of its
    // memory tokens is in both memoryTokens and abnormal.
    return {
      resize: rows.filter(({ resizeState }) => ['queued', 'in_progress'].includes(resizeState)),
      memoryTokens: rows.filter(
        ({ memoryTokens, state }) => state === 'active' && (memoryTokens?.percent ?? 0) >= 80,
      ),
      pendingManual: rows.filter(
        ({ provisioning, state, readyAt }) =>
          provisioning === 'manual' && !readyAt && ['queued', 'provisioning'].includes(state),
      ),
      expiring: rows.filter(({ state, endsAt }) => state === 'active' && endsAt && Date.parse(endsAt) < soon),
      abnormal: rows.filter((row) => {
        const { state, provisioning, online } = row;
        // Being offline is expected once the server is marked as switched off, so only the others
        // count.
        if (state === 'active') return !online && !sourceOf(row)?.isOff;
        const setupAt = sourceOf(row)?.setupAt ?? 0;
        // Setting up may take ten minutes. A missing setupAt counts as 0 and is therefore past
        // that limit at once. Being stuck matters for automatic computers only, while a failed one
        // is listed either way.
        const isStuck = state !== 'queued' && !row.readyAt && now() > setupAt + 600 * second;
        return state === 'failed' || (provisioning === 'automatic' && isStuck);
      }),
      manualDeletions: rows
        .filter((row) => {
          const one = sourceOf(row);
          const [instance] = one?.instances ?? [];
          // The row stays until confirm-deleted sets isGone on the current instance.
          return (
            ['failed', 'deleted'].includes(row.state) && one && byHand(one) && instance && !instance.isGone
          );
        })
        .map(withInstance),
      manualPower: rows
        .filter((row) => {
          const one = sourceOf(row);
          // Compares the wanted power with the recorded one. A suspended computer with isOff unset
          // asks for "stop"; confirm-power then sets isOff and the row goes. Once resumed, it asks
          // for "start".
          const isOffWanted = row.state === 'suspended';
          return (
            one && byHand(one) && ['active', 'suspended'].includes(row.state) && !!one.isOff !== isOffWanted
          );
        })
        .map((row) => ({ ...withInstance(row), action: row.state === 'suspended' ? 'stop' : 'start' })),
    };
  }

  api.get('/admin/personal-ai', (c) => {
    platform.operator(c, 'admin.pac.read');
    fleet.settle();
    // Sorting works in place, so a copy keeps the fleet's own order.
    const newestFirst = [...fleet.list].sort((a, b) => b.orderedAt - a.orderedAt);
    const rows = newestFirst.map(record);
    // Rows and computers share their order, which is why the index finds the right row. Usage
    // stays null until a computer has been ready, and its days are sent only by the route for a
    // single computer.
    const computers = newestFirst.map((one, index) => {
      const { days, ...usage } = usageOf(one, now());
      return { ...rows[index], usage: rows[index]?.readyAt ? usage : null };
    });
    return done(c, { todo: todoOf(rows), computers, pricing });
  });

  api.get('/admin/personal-ai/cloud/orphans', async (c) => {
    platform.operator(c, 'admin.pac.read');
    // Only the time and the number of computers that aren't manual are worked out; the remaining
    // values are fixed.
    return done(c, {
      checkedAt: timeOf(now()),
      providers: [
        { name: 'tencent_cvm', ok: true, checked: fleet.list.filter(({ manual }) => !manual).length },
        { name: 'tencent_cvm_backup', ok: false, checked: 0, code: 'CLOUD_TIMEOUT' },
      ],
      orphans: [
        {
          cloudInstanceId: 'ins-0rphan42',
          provider: 'tencent_cvm',
          cloudState: 'RUNNING',
          taggedTeamId: '2998',
          taggedGeneration: 1,
          platformState: null,
        },
      ],
    });
  });

  const instanceOf = (c: Context) => {
    platform.operator(c, 'admin.pac.read');
    const id = c.req.param('instance');
    for (const one of fleet.list) {
      const instance = one.instances.find((instance) => instance.id === id);
      if (instance) return { one, instance };
    }
    return refuse(404, '没有这台服务器', 'INSTANCE_NOT_FOUND');
  };

  api.post('/admin/personal-ai/instances/:instance/confirm-deleted', (c) => {
    const { one, instance } = instanceOf(c);
    // The instance stays in the list as history.
    instance.isGone = true;
    log(one, 'manual_deletion_confirmed', { cloudInstanceId: instance.cloudInstanceId });
    return done(c);
  });

  api.post('/admin/personal-ai/instances/:instance/confirm-power', (c) => {
    const { one } = instanceOf(c);
    // The computer's state decides, not the request: suspended means off, anything else means on.
    one.isOff = stateOf(one)[0] === 'suspended';
    log(one, 'manual_power_confirmed', { action: one.isOff ? 'stop' : 'start' });
    return done(c);
  });

  /** The computer of a request that an operator may send. */
  function computerOf(c: Context) {
    platform.operator(c, 'admin.pac.read');
    fleet.settle();
    // An address that isn't a number becomes NaN, which equals no team, and ends in the 404.
    const teamId = Number(c.req.param('team'));
    return fleet.list.find((one) => one.teamId === teamId) ?? refuse(404, '没有这台电脑', 'PAC_NOT_FOUND');
  }

  api.get('/admin/personal-ai/:team', (c) => {
    const one = computerOf(c);
    const row = record(one);
    // When no time was recorded, a suspension is dated to the end of the paid period and a
    // deletion to seven days later.
    return done(c, {
      ...row,
      attempt: Math.max(1, one.instances.length),
      createdAt: timeOf(one.orderedAt),
      suspendedAt: row.suspendReason ? timeOf(one.suspendedAt ?? one.endsAt) : null,
      deletedAt: row.state === 'deleted' ? timeOf(one.deletedAt ?? one.endsAt + 7 * day) : null,
      instances: one.instances.map((instance, index) => {
        // An instance linked at 12:00:00 uses its code at 12:00:15, and the code expires at
        // 12:30:00. The first instance is ready when the computer is; older ones count as ready 40
        // seconds after linking, the same delay that startUp sets.
        const usedAt = instance.linkedAt + 15 * second;
        const isUsed = now() > usedAt;
        const isReady = index > 0 || now() > one.readyAt;
        return {
          ...instance,
          state: instance.revoked ? 'revoked' : isReady ? 'ready' : 'bootstrapping',
          bootstrapExpiresAt: timeOf(instance.linkedAt + 1800 * second),
          bootstrapConsumedAt: isUsed ? timeOf(usedAt) : null,
          versions: isUsed ? versions : {},
          readyAt: isReady ? timeOf(index ? instance.linkedAt + 40 * second : one.readyAt) : null,
          lastHeartbeatAt: index === 0 ? row.lastHeartbeatAt : null,
        };
      }),
      events: one.events.slice(0, 100).map(({ at, ...event }) => ({ ...event, createdAt: timeOf(at) })),
      usage: row.readyAt ? usageOf(one, now()) : null,
      pricing,
    });
  });

  async function cloudIdOf(c: Context) {
    const { cloudInstanceId = '' } = await bodyOf<{ cloudInstanceId: string }>(c);
    // A missing id becomes an empty string and fails here, too. "ins-0rphan42" passes, "ins-abc"
    // is too short.
    if (!/^(lhins|ins)-[a-z0-9]{6,}$/.test(cloudInstanceId)) refuse(400, '', 'INVALID_INSTANCE_ID');
    return cloudInstanceId;
  }

  /** Gives a computer a server and the file that starts it. Somebody installs it within seconds. */
  function startUp(one: Computer, cloudInstanceId: string) {
    const provider = cloudInstanceId.startsWith('lhins') ? 'tencent_lighthouse' : 'tencent_cvm';
    // Has to come before the generation is read below, which belongs to the new instance.
    fleet.addInstance(one, provider, cloudInstanceId);
    Object.assign(one, { setupAt: now() - 10 * second, readyAt: now() + 40 * second, isOff: false });
    const bootstrapExpiresAt = timeOf(now() + 1800 * second);
    const generation = one.instances[0]?.generation;
    return {
      bootstrapExpiresAt,
      startupFile: {
        schema: 'kovalo-bootstrap-v1',
        teamId: one.teamId,
        generation,
        bootstrapCode: crypto.randomUUID(),
        expiresAt: bootstrapExpiresAt,
      },
    };
  }

  api.post('/admin/personal-ai/:team/manual-link', async (c) => {
    const one = computerOf(c);
    const cloudInstanceId = await cloudIdOf(c);
    const [state] = stateOf(one);
    const [instance] = one.instances;
    // Automatic computers may be linked only while they have no instance or a simulated one. The
    // one-day deadline below applies to manual ones alone.
    if (!one.manual && instance && instance.provider !== 'simulated') refuse(409, '', 'NOT_MANUAL_PLAN');
    if (!['queued', 'provisioning'].includes(state)) refuse(409, '', 'NOT_LINKABLE');
    if (one.manual && now() > one.orderedAt + day) refuse(409, '', 'MANUAL_DEADLINE_PASSED');
    // A new code takes the place of one that nobody has used.
    if (instance) one.instances.shift();
    const grant = startUp(one, cloudInstanceId);
    // Needs the readyAt that startUp has just set. An end 10 days away moves to 30 days after
    // readiness, one 45 days away stays, and an end that isn't finite gives way to the 30 days.
    one.endsAt = Math.max(one.readyAt + 30 * day, Number.isFinite(one.endsAt) ? one.endsAt : 0);
    log(one, 'manual_linked', { cloudInstanceId });
    return done(c, grant);
  });

  api.post('/admin/personal-ai/:team/replace-server', async (c) => {
    const one = computerOf(c);
    const cloudInstanceId = await cloudIdOf(c);
    const [state] = stateOf(one);
    // Read before startUp moves readyAt into the future, then stored, so that the first readiness
    // survives the replacement.
    const readyBefore = fleet.firstReadyOf(one);
    if (!readyBefore || !['active', 'suspended', 'provisioning'].includes(state)) {
      refuse(409, '', 'NOT_REPLACEABLE');
    }
    one.firstReadyAt = readyBefore;
    // Must precede startUp, or the new instance would be revoked with the old ones.
    for (const instance of one.instances) instance.revoked = true;
    const grant = startUp(one, cloudInstanceId);
    // Otherwise the old server's silence would still be on record for the new one.
    one.silentSince = undefined;
    log(one, 'server_replaced', { cloudInstanceId });
    return done(c, grant);
  });

  /** An operator's action, which its rule may refuse with a code. */
  const action = (
    name: string,
    refusalOf: (one: Computer, body: Record<string, unknown>) => string | false,
    act: (one: Computer) => void,
  ) =>
    api.post(`/admin/personal-ai/:team/${name}`, async (c) => {
      const one = computerOf(c);
      // The rule gives a code or false, and nothing is changed or logged unless it gives false.
      const code = refusalOf(one, await bodyOf(c));
      if (code) refuse(409, '', code);
      act(one);
      // An address such as "resize/start" is logged as "resize_start".
      log(one, name.replace('/', '_'), { by: platform.operator(c).username });
      return done(c);
    });

  action(
    'suspend',
    (one) => stateOf(one)[0] !== 'active' && 'NOT_SUSPENDABLE',
    (one) => {
      one.suspendedAt = now();
    },
  );
  action(
    'resume',
    (one) => {
      if (stateOf(one)[0] !== 'suspended') return 'NOT_SUSPENDED';
      // Resuming can't outlast the paid period: past endsAt it is refused.
      return now() > one.endsAt && 'ENTITLEMENT_EXPIRED';
    },
    (one) => {
      one.suspendedAt = undefined;
    },
  );
  action(
    'delete',
    (one, { confirmTeamId }) => {
      if (stateOf(one)[0] !== 'suspended') return 'NOT_DELETABLE';
      // The body must repeat the team's number as a string; the number 12 doesn't equal "12" and
      // is refused.
      return confirmTeamId !== String(one.teamId) && 'CONFIRMATION_REQUIRED';
    },
    (one) => {
      one.deletedAt = now();
    },
  );
  action(
    'resize/start',
    ({ resize }) => (!resize || !!resize.startedAt) && 'RESIZE_NOT_QUEUED',
    ({ resize }) => {
      if (resize) resize.startedAt = now();
    },
  );
  action(
    'resize/finish',
    (one) => {
      if (!one.resize?.startedAt || one.resize.doneAt) return 'RESIZE_NOT_STARTED';
      // A resize ends only when the computer is active and running again.
      return !isReachable(one) && 'VM_NOT_BACK_ONLINE';
    },
    ({ resize }) => {
      if (resize) resize.doneAt = now();
    },
  );
};
