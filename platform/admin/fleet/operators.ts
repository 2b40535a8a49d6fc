/*
 * Lets operators list the AI computers, look into one and change its state. Setting up fills the
 * fleet with samples, then registers the routes. Requests that name a computer by its team pass
 * through computerOf, which settles the fleet before any rule is tested; a refusal comes before
 * the action's change, and the log entry after it. States aren't stored: the actions set times and
 * flags, from which stateOf works out where a computer stands.
 */
import type { Context } from 'hono';
import { bodyOf, done, refuse } from '../../answers.ts';
import type { Feature } from '../../context.ts';
import { createOverview, versions } from './overview.ts';
import { type Computer, day, second } from './records.ts';
import { fillFleet } from './samples.ts';
import { pricing, usageOf } from './usage.ts';

/** The AI computers as operators see them, and what they do to one. */
export const fleetOperations: Feature = (api, platform) => {
  const { fleet, gateway, crowd, now } = platform;
  fillFleet(fleet, crowd, now());

  const { stateOf, timeOf } = fleet;
  /** Writes down what an operator did, with the computer and in the audit log. */
  function log(c: Context, one: Computer, type: string, details: object = {}) {
    // The computer's own events name the operator; logAndTell gets the operator as a person and
    // the type with "computer." in front.
    const operator = platform.operator(c);
    fleet.log(one, type, { ...details, by: operator.username });
    platform.logAndTell(operator, `computer.${type}`, ['computer', one.teamId], details);
  }
  const { record, todoOf, isReachable } = createOverview(platform);

  api.get('/admin/personal-ai', (c) => {
    platform.operator(c, 'admin.pac.read');
    fleet.settle();
    // Sorts a copy, since sorting fleet.list itself would reorder it for its other users.
    const newestFirst = [...fleet.list].sort((a, b) => b.orderedAt - a.orderedAt);
    const computers = newestFirst.map((one) => {
      const row = record(one);
      // Taking days out keeps it from the list; the route for one computer returns it.
      const { days, ...usage } = usageOf(one, gateway.quotaOf(one.plan, 'chat'), now());
      return { ...row, usage: row.readyAt ? usage : null };
    });
    return done(c, { todo: todoOf(newestFirst), computers, pricing });
  });

  api.get('/admin/personal-ai/cloud/orphans', async (c) => {
    platform.operator(c, 'admin.pac.read');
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
    // Former servers are found as well, since instances keeps the older generations.
    for (const one of fleet.list) {
      const instance = one.instances.find((instance) => instance.id === id);
      if (instance) return { one, instance };
    }
    return refuse(404, '没有这台服务器', 'INSTANCE_NOT_FOUND');
  };

  api.post('/admin/personal-ai/instances/:instance/confirm-deleted', (c) => {
    const { one, instance } = instanceOf(c);
    // Takes a current server off the manualDeletions list of the overview.
    instance.isGone = true;
    log(c, one, 'manual_deletion_confirmed', { cloudInstanceId: instance.cloudInstanceId });
    return done(c);
  });

  api.post('/admin/personal-ai/instances/:instance/confirm-power', (c) => {
    const { one } = instanceOf(c);
    // The operator confirms what the state asks for: off when suspended, otherwise on. While isOff
    // stays set, an active computer shows as starting to its owner.
    one.isOff = stateOf(one)[0] === 'suspended';
    log(c, one, 'manual_power_confirmed', { action: one.isOff ? 'stop' : 'start' });
    return done(c);
  });

  /** The computer of a request that an operator may send. */
  function computerOf(c: Context) {
    platform.operator(c, 'admin.pac.read');
    // Applies renewals, failures and vanished spaces first, so that the rules judge the present
    // state.
    fleet.settle();
    // An id that isn't a number becomes NaN, which equals nothing and ends in the 404.
    const teamId = Number(c.req.param('team'));
    return fleet.list.find((one) => one.teamId === teamId) ?? refuse(404, '没有这台电脑', 'PAC_NOT_FOUND');
  }

  api.get('/admin/personal-ai/:team', (c) => {
    const one = computerOf(c);
    const row = record(one);
    // Where no time was stored, the end of the period stands in: an expired computer counts as
    // suspended from endsAt and as deleted seven days later.
    return done(c, {
      ...row,
      attempt: Math.max(1, one.instances.length),
      createdAt: timeOf(one.orderedAt),
      suspendedAt: row.suspendReason ? timeOf(one.suspendedAt ?? one.endsAt) : null,
      deletedAt: row.state === 'deleted' ? timeOf(one.deletedAt ?? one.endsAt + 7 * day) : null,
      instances: one.instances.map((instance, index) => {
        const usedAt = instance.linkedAt + 15 * second;
        const isUsed = now() > usedAt;
        // Index 0 is the current server, and readyAt belongs to it alone; older ones count as
        // ready. In the state, revoked wins over ready.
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
      usage: row.readyAt ? usageOf(one, gateway.quotaOf(one.plan, 'chat'), now()) : null,
      pricing,
    });
  });

  async function cloudIdOf(c: Context) {
    const { cloudInstanceId = '' } = await bodyOf<{ cloudInstanceId: string }>(c);
    // Takes ins- or lhins- and at least six lowercase letters or digits: ins-abc123 passes,
    // ins-abc is refused.
    if (!/^(lhins|ins)-[a-z0-9]{6,}$/.test(cloudInstanceId)) refuse(400, '', 'INVALID_INSTANCE_ID');
    return cloudInstanceId;
  }

  /** Gives a computer a server and the file that starts it. Somebody installs it within seconds. */
  function startUp(one: Computer, cloudInstanceId: string) {
    const provider = cloudInstanceId.startsWith('lhins') ? 'tencent_lighthouse' : 'tencent_cvm';
    fleet.addInstance(one, provider, cloudInstanceId);
    // With setup 10 seconds past and readiness 40 ahead, stateOf sees 10 of 50 seconds, which is
    // 0.2 and so provisioning at once. After 15 seconds it is binding, after 30 awaiting_ready.
    Object.assign(one, { setupAt: now() - 10 * second, readyAt: now() + 40 * second, isOff: false });
    const bootstrapExpiresAt = timeOf(now() + 1800 * second);
    // Read after addInstance, which puts the new server at index 0.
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
    // A computer that isn't manual can still be linked while its server is simulated.
    if (!one.manual && instance && instance.provider !== 'simulated') refuse(409, '', 'NOT_MANUAL_PLAN');
    if (!['queued', 'provisioning'].includes(state)) refuse(409, '', 'NOT_LINKABLE');
    if (one.manual && now() > one.orderedAt + day) refuse(409, '', 'MANUAL_DEADLINE_PASSED');
    // A new code takes the place of one that nobody has used.
    if (instance) one.instances.shift();
    // With the unused server off the list, addInstance gives its generation number to the new one.
    const grant = startUp(one, cloudInstanceId);
    // Needs the readyAt that startUp has just set. The period lasts 30 days from then unless a
    // finite endsAt is later; an infinite one counts as 0.
    one.endsAt = Math.max(one.readyAt + 30 * day, Number.isFinite(one.endsAt) ? one.endsAt : 0);
    log(c, one, 'manual_linked', { cloudInstanceId });
    return done(c, grant);
  });

  api.post('/admin/personal-ai/:team/replace-server', async (c) => {
    const one = computerOf(c);
    const cloudInstanceId = await cloudIdOf(c);
    const [state] = stateOf(one);
    // Must be read before startUp moves readyAt into the future. Kept as firstReadyAt, it lets the
    // computer still count as one that was usable.
    const readyBefore = fleet.firstReadyOf(one);
    if (!readyBefore || !['active', 'suspended', 'provisioning'].includes(state)) {
      refuse(409, '', 'NOT_REPLACEABLE');
    }
    one.firstReadyAt = readyBefore;
    // Comes before startUp, or the new server would be revoked too.
    for (const instance of one.instances) instance.revoked = true;
    const grant = startUp(one, cloudInstanceId);
    // A silence left over from the old server would keep isRunning false.
    one.silentSince = undefined;
    log(c, one, 'server_replaced', { cloudInstanceId });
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
      // A rule gives the code to refuse with, or false to go on, which is why the rules below end
      // in a condition and a code.
      const code = refusalOf(one, await bodyOf(c));
      if (code) refuse(409, '', code);
      act(one);
      log(c, one, name.replace('/', '_'));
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
      // Suspended covers a pause by an operator and an ended period. The second can't be lifted
      // here, as clearing suspendedAt wouldn't change the state.
      if (stateOf(one)[0] !== 'suspended') return 'NOT_SUSPENDED';
      return now() > one.endsAt && 'ENTITLEMENT_EXPIRED';
    },
    (one) => {
      one.suspendedAt = undefined;
    },
  );
  action(
    'delete',
    (one, { confirmTeamId }) => {
      // Takes two steps: suspend, then delete with the id repeated as a string, so the number 14
      // is refused.
      if (stateOf(one)[0] !== 'suspended') return 'NOT_DELETABLE';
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
      // Finishing works once, after the start, and not within the 12 seconds for which isRunning
      // counts the server as restarting.
      if (!one.resize?.startedAt || one.resize.doneAt) return 'RESIZE_NOT_STARTED';
      return !isReachable(one) && 'VM_NOT_BACK_ONLINE';
    },
    ({ resize }) => {
      if (resize) resize.doneAt = now();
    },
  );
};
