import type { Socket } from 'socket.io-client';
import { authClient } from '../api/authClient';
import { apiClient } from '../api/clients';
import { path } from '../api/path';
import { featureFlags } from '../features';
import type { DeviceJob } from '../native/bridges';
import { deviceNode } from '../native/deviceNode';
import { readStored } from '../session/storage';
import { hasSession } from '../session/storedSession';
import { type SessionUser, userIdOf } from '../session/user';
import { emitApp, onAppEvent } from './events';
import { buildClientNotificationCopy, notifyDesktopIfBackground } from './notifications';
import { openSocket } from './openSocket';

interface ServerNotification {
  id?: string | number;
  title?: string;
  message?: string;
}

interface TeamMessageEvent {
  eventFinalized?: boolean;
  senderType?: string;
  sender_type?: string;
  connectorOrigin?: unknown;
  connector_origin?: unknown;
  teamId?: string | number;
  team_id?: string | number;
}

interface ApprovalEvent {
  teamId?: string | number;
  approval?: { status?: string };
}

/** The live connection of the signed-in user, open until the returned stop. */
export function openAppSocket(user: SessionUser): () => void {
  const socket = openSocket();
  let connectedBefore = false;

  socket.on('connect', () => {
    console.info('[socket] connected');
    socket.emit('user:join', { userId: user.ID || user._id || user.id, email: user.email });
    void registerDeviceNode(socket);
    if (connectedBefore) emitApp('kovalo:resync', { reason: 'socket_reconnect' });
    connectedBefore = true;
  });
  socket.on('connect_error', (error) => console.warn('[socket] connection failed:', error.message));

  socket.on('device:job', (job) => runDeviceJob(job, userIdOf(user)));
  socket.on('device:activity', (activity) => emitApp('kovalo:device-activity', activity));
  socket.on('notification', showNotification);
  socket.on('team:message', announceReply);
  socket.on('team:pac-approval', announceApproval);
  if (featureFlags.taskMarketplace)
    socket.on('task:update', (update) => console.info('[socket] task:update', update));
  socket.on('transaction:update', (update) => console.info('[socket] transaction:update', update));

  const stopTaskEvents = forwardTaskEvents(socket);
  const stopNodeUpdates = onAppEvent('kovalo:device-node-updated', () => {
    if (socket.connected) void registerDeviceNode(socket);
  });

  return () => {
    stopNodeUpdates();
    try {
      stopTaskEvents?.();
    } catch {
      // The shell has ended the subscription by itself.
    }
    socket.disconnect();
  };
}

/** Tells the server how the shell's tasks go. A shell that can't say so costs nobody the connection. */
function forwardTaskEvents(socket: Socket) {
  try {
    return window.kovaloDesktop?.deviceNode?.onTaskEvent?.((event) => {
      if (event.runId && socket.connected) socket.emit('device:task_event', event);
    });
  } catch (error) {
    console.warn('[device] The shell reports no task events:', error);
    return undefined;
  }
}

async function registerDeviceNode(socket: Socket) {
  try {
    const identity = await deviceNode()?.getIdentity();
    if (identity?.ok !== true || !identity.deviceId) return;
    const { deviceId, deviceType, deviceLabel, hostname = '' } = identity;
    const { capabilities = [], roots = [], browserDomains = [] } = identity;
    socket.emit('device:register', {
      deviceId,
      deviceType,
      deviceLabel,
      hostname,
      capabilities,
      roots,
      browserDomains,
    });
  } catch {
    // The next connection tries again.
  }
}

/** Does a job for the user of the connection, and for nobody who signs in after them. */
async function runDeviceJob(job: DeviceJob | undefined, userId: string) {
  const node = deviceNode();
  if (!job?.jobId || !node) return;
  const isTheirs = () => hasSession() && readStored('userId') === userId;
  // The node works with the stored token. One that has run out is renewed by asking.
  await authClient.get('/auth/profile').catch(() => {});
  if (!isTheirs()) return;
  const authToken = readStored('accessToken') ?? '';
  const failure = (error?: Error) => ({ ok: false, error: error?.message || 'DEVICE_JOB_FAILED' });
  let result: unknown;
  try {
    result = (await node.execJob({ ...job, authToken })) ?? failure();
  } catch (error) {
    result = failure(error as Error | undefined);
  }
  if (!isTheirs()) return;
  try {
    await apiClient.act(path`/device-nodes/jobs/${job.jobId}/result`, result);
  } catch (error) {
    console.error('[device:job] Failed to submit result:', (error as Error).message);
  }
}

function showNotification({ id, title, message }: ServerNotification) {
  if (notifyDesktopIfBackground({ title, body: message })) return;
  if (!('Notification' in window) || Notification.permission !== 'granted') return;
  try {
    new Notification(title ?? 'Kovalo', { body: message, icon: '/favicon.ico', tag: String(id ?? '') });
  } catch {
    // Phones show notifications through their shell only.
  }
}

function announceReply(message: TeamMessageEvent | undefined) {
  if (!message || message.eventFinalized === false) return;
  const fromAgent =
    message.senderType === 'agent' ||
    message.sender_type === 'agent' ||
    Boolean(message.connectorOrigin || message.connector_origin);
  if (!fromAgent) return;
  const teamId = message.teamId || message.team_id;
  notifyDesktopIfBackground({ ...buildClientNotificationCopy('weni_message'), teamId });
}

function announceApproval(event: ApprovalEvent | undefined) {
  const status = event?.approval?.status;
  if (status && status !== 'pending') return;
  notifyDesktopIfBackground({ ...buildClientNotificationCopy('pac_approval'), teamId: event?.teamId });
}
