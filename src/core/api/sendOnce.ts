import type { QueryFunction, QueryKey } from '@tanstack/react-query';
import { pageLanguage, pageText } from '../session/texts';
import { confirmAction } from '../ui/dialogs/confirmation';
import { formatDateTime } from '../ui/texts/dates';
import { startOf } from '../ui/texts/wording';
import { ApiError, ExplainedError, isAnswerLost } from './errors';
import { areUnread, lookAgain, readNow } from './queries';

/** Reads what tells whether something was done, and gives it in lines, the newest first. */
export type Trace = () => Promise<string[]>;

export interface Once {
  /** What makes a request the same as an earlier one, if not its whole body: for money who gets it, and how much. */
  about?: unknown;
  /** Where to see whether it was done; else the records on the screen tell. */
  trace?: Trace;
  /**
   * A new id under the name of its field, where the server does a request with the same id only once. Nobody has to be
   * asked then: the request keeps its first id until the server has answered it.
   */
  id?: Record<string, string>;
  /** What has to be done before, uploads say. It comes after the question, and while it goes on nothing has been sent. */
  prepare?: () => Promise<unknown>;
}

/**
 * The newest rows of a list, each with its date; long texts are cut. The list is read again wherever it is shown; one that is part of a
 * larger record comes from a function.
 */
export const newest =
  <Row extends object>(
    list: { queryKey: QueryKey; queryFn: QueryFunction<readonly Row[]> } | (() => Promise<readonly Row[]>),
    tell: (row: Row) => unknown[],
  ): Trace =>
  async () =>
    (await (typeof list === 'function' ? list() : readNow(list)))
      .toSorted((a, b) => Date.parse(dateOf(b)) - Date.parse(dateOf(a)) || 0)
      .filter((row, place) => place < 5 || !dateOf(row))
      .map((row) =>
        [...tell(row), formatDateTime(dateOf(row), pageLanguage())]
          .filter(Boolean)
          .map((text) => startOf(String(text), 80))
          .join(' · '),
      );

const dateNames = ['createdAt', 'created_at', 'publishedAt', 'granted_at', 'valid_from'] as const;

const dateOf = (row: Partial<Record<(typeof dateNames)[number], string>>) =>
  dateNames.map((name) => row[name]).find(Boolean) ?? '';

const underWay = new Map<string, Promise<unknown>>();

/**
 * Sends what the server must not get twice. While nobody knows what became of it, the same request goes out again only
 * after the person has seen how things stand. This is remembered in the tab, for whoever sent it.
 */
export function sendOnce<Answer>(
  request: unknown[],
  { trace = whatIsShown, id, prepare }: Once,
  send: (id: Once['id']) => Promise<Answer>,
): Promise<Answer> {
  const place = `unanswered ${signOf(JSON.stringify(request))}`;
  const running = underWay.get(place) as Promise<Answer> | undefined;
  if (running) return running;

  async function attempt() {
    const known = recall(place);
    if (known && !id) await askWhetherToSendAgain(trace);
    await prepare?.();
    const sentId = known && id ? (JSON.parse(known) as typeof id) : id;
    // Whoever reloads the page now never sees the answer.
    remember(place, JSON.stringify(sentId ?? true));
    try {
      const answer = await send(sentId);
      remember(place);
      return answer;
    } catch (error) {
      if (!isAnswerLost(error)) remember(place);
      else if (!id) throw new ExplainedError(noAnswer(), error);
      throw error;
    }
  }
  const outcome = attempt().finally(() => underWay.delete(place));
  underWay.set(place, outcome);
  return outcome;
}

const noAnswer = () =>
  pageText(
    'No answer came, so this may have been done. Press again to see how it stands; nothing is sent before that.',
    '没有收到答复，操作可能已经成功。再按一次可查看最新情况，在此之前不会重复提交。',
  );

/** Shows how things stand now, and goes on only if the person wants to send again what got no answer. */
export async function askWhetherToSendAgain(trace: Trace = whatIsShown) {
  let lines: string[];
  try {
    lines = await trace();
  } catch (error) {
    throw new ExplainedError(
      pageText(
        'This may have been done already, and how it stands could not be loaded. Nothing was sent. Please try again later.',
        '操作可能已经成功，但暂时无法加载最新情况。本次没有提交，请稍后再试。',
      ),
      error,
    );
  }
  const question = [
    pageText(
      'No answer came when you sent this before, so it may have been done already. This is up to date now:',
      '上次提交没有收到答复，操作可能已经成功。以下是最新情况：',
    ),
    lines.map((line) => `• ${line}`).join('\n') || pageText('Nothing is there.', '没有记录。'),
    pageText('Is it missing? Then send it again.', '如果其中没有，可以再次提交。'),
  ];
  // An "OK" would be pressed by those who see it there as well.
  const isMissing = await confirmAction(question.join('\n\n'), { yes: pageText('Send again', '再次提交') });
  if (!isMissing) throw new ApiError({ lost: 'cancelled' });
}

async function whatIsShown() {
  await lookAgain([[]]);
  if (areUnread([[]])) throw new ApiError({ lost: 'network' });
  return [pageText('Everything on this page', '本页的全部内容')];
}

/** Where the tab has no room, it lasts as long as the page. */
const kept = new Map<string, string>();

function recall(place: string) {
  try {
    return sessionStorage.getItem(place) ?? kept.get(place);
  } catch {
    return kept.get(place);
  }
}

function remember(place: string, value?: string) {
  kept.delete(place);
  try {
    if (value) sessionStorage.setItem(place, value);
    else sessionStorage.removeItem(place);
  } catch {
    if (value) kept.set(place, value);
  }
}

/** Tells texts apart without keeping them: what somebody sends has no place in the tab's storage. */
function signOf(text: string) {
  let [a, b] = [0x811c9dc5, 0x9e3779b9];
  for (let index = 0; index < text.length; index++) {
    const code = text.charCodeAt(index);
    a = Math.imul(a ^ code, 0x01000193);
    b = Math.imul(b ^ code, 0x85ebca6b) ^ (b >>> 13);
  }
  return `${(a >>> 0).toString(36)}-${(b >>> 0).toString(36)}-${text.length}`;
}
