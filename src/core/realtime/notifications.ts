import '../native/bridges';
import { readStored } from '../session/storage';

/** What the system's notifications say, and the ways that they take. */

const pushState = { active: false };

/** While the server reaches the phone by push, the local ways stay silent. */
export const setRemotePush = (active: boolean) => {
  pushState.active = active;
};

/** A shell or a translation library may have set a language of its own; else the user's counts. */
export function prefersChineseNotifications() {
  const language = readStored('kovalo_ui_language') || readStored('language');
  return language?.toLowerCase().startsWith('zh') ?? false;
}

export function buildClientNotificationCopy(kind: 'pac_approval' | 'weni_message') {
  const chinese = prefersChineseNotifications();
  if (kind === 'pac_approval') {
    return chinese
      ? { title: 'Kovalo — 需要确认', body: 'Weni 正在等待你的操作审批。' }
      : { title: 'Kovalo — Action Needed', body: 'Weni is waiting for your approval.' };
  }
  return { title: 'Kovalo', body: chinese ? 'Weni 发来一条新消息。' : 'Weni sent you a new message.' };
}

interface Notice {
  title?: string;
  body?: string;
  teamId?: string | number | null;
}

let localNotificationSeq = 1000;

/** Hands a notice to the shell while the page is in the background; tells whether somebody took it. */
export function notifyDesktopIfBackground({ title, body, teamId }: Notice): boolean {
  try {
    if (!document.hidden && document.hasFocus()) return false;
    const texts = [title || 'Kovalo', body ?? '', String(teamId ?? '')] as const;
    if (window.kovaloDesktop?.notify) {
      window.kovaloDesktop.notify(...texts);
      return true;
    }
    if (pushState.active) return false;
    if (window.KovaloNative?.notifyLocal) {
      window.KovaloNative.notifyLocal(...texts);
      return true;
    }
    const local = window.KovaloPlugins?.LocalNotifications;
    if (!local) return false;
    localNotificationSeq = (localNotificationSeq % 2_000_000) + 1;
    const notification = {
      id: localNotificationSeq,
      title: texts[0],
      body: texts[1],
      channelId: 'kovalo_default',
      extra: { teamId: texts[2] },
    };
    local.schedule({ notifications: [notification] }).catch(() => {});
    return true;
  } catch {
    return false;
  }
}
