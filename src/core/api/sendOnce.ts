import { pageLanguage, pageText } from '../session/texts';
import type { Ways } from '../ui/dialogs/ConfirmHost';
import { chooseWay } from '../ui/dialogs/confirmation';
import { formatDateTime } from '../ui/texts/dates';
import { startOf } from '../ui/texts/wording';
import { ApiError, codeOf, ExplainedError, isAnswerLost, reason } from './errors';
import type { Trace } from './newest';
import { nextTry, type OpenWish, openWishes, signOf } from './openWishes';
import { serverTime } from './serverClock';

/** Something that the server must not get twice, as the person would tell it. */
export interface Wish {
  /** A few words: "Nova, Basic". Where the newest rows show only how things stand, they say how they stood before. */
  name: string;
  /** Tells whether it was done. */
  newest: Trace;
  /** Whom or what it is for, if the address doesn't say: what somebody else gets is another matter. */
  of?: unknown;
  /** By these fields the server knows the request, and does it once. They stay as they are until it has answered. */
  idempotencyKey?: Record<string, unknown>;
  /** It keeps its id after a plain refusal, too. */
  isPayment?: boolean;
  /** What has to be done before, uploads say. While it goes on nothing has been sent. */
  prepare?: () => Promise<unknown>;
  /** Follows its end: it was done, or refused for good, or the person has seen that it is there. */
  ended?: () => void;
  /** The name under which the browser remembers it, if a payment needs one of its own. `hidePayments` knows it as well. */
  keptAs?: 'token-topup-pending';
}

/** With these codes the server ends a request that has an id. Any other refusal says nothing of an earlier try. */
const endsId = (error: unknown) =>
  ['QUOTE_CHANGED', 'IDEMPOTENCY_CONFLICT', 'invalid_business_id', 'topup_business_conflict'].includes(
    codeOf(error) ?? '',
  );

const PATIENCE_MS = 10_000;

const underWay = new Map<string, { sign: string; outcome: Promise<unknown> }[]>();

/** What the person has seen to be there is done, though its answer never came. */
const seenToBeDone = { success: true, data: undefined } as const;

/**
 * Sends what the server must not get twice. A wish whose answer got lost goes out again with its id; without one, or when
 * something else is wished for at the same address, the person first sees how things stand.
 */
export function sendOnce<Answer>(
  /** Tells who is signed in: nobody else hears of it, or sends it. */
  who: () => string | null | undefined,
  address: string,
  body: unknown,
  wish: Wish,
  send: (key: Wish['idempotencyKey']) => Promise<Answer>,
): Promise<Answer | typeof seenToBeDone> {
  const user = who();
  const wishes = openWishes([user, address, wish.of], wish.isPayment, wish.keptAs);
  /** What this tab calls unanswered. It goes with the unsent texts. */
  const inThisTab = openWishes([address, wish.of], false, `unsent ${user}`);
  const sign = signOf(body);
  const running = underWay.get(wishes.place) ?? [];
  const same = running.find((one) => one.sign === sign);
  if (same) return same.outcome as Promise<Answer>;

  function expectUser() {
    if (who() !== user) throw new ApiError({ lost: 'cancelled' });
  }

  async function attempt() {
    if (running.length > 0) await endOf(running);
    expectUser();
    const open = wishes.read();
    // What only this tab knows has ended in another one.
    const known = [...open, ...inThisTab.read().map((one) => ({ ...one, state: 'seen' as const }))];
    const { id, lost, repeated, asks, isOld } = nextTry(
      known.find((one) => one.sign === sign),
      { name: nameOf(wish), id: wish.idempotencyKey },
      serverTime(),
    );
    if (!lost) await askWhetherToo(open.filter((one) => one.state === 'unclear'));
    else if (asks && (await askWhetherAgain(lost, isOld, !!repeated)) === 'other') {
      end();
      return seenToBeDone;
    }

    await wish.prepare?.();
    expectUser();
    const sentAt = repeated?.sentAt ?? serverTime();
    // Whoever reloads the page now never sees the answer.
    keep({ id, state: 'unclear', sentAt });
    try {
      const answer = await send(id);
      end();
      return answer;
    } catch (error) {
      if (isAnswerLost(error)) throw id ? error : new ExplainedError(inDoubt(error), error);
      // The server has it at another price, which is not remembered over a sign-out.
      if (repeated && codeOf(error) === 'IDEMPOTENCY_CONFLICT') keep({ id, state: 'seen', sentAt });
      else if (!id || endsId(error) || !(repeated || wish.isPayment)) end();
      else if (who() === user) keep({ id, state: repeated?.state ?? 'refused', sentAt });
      throw error;
    }
  }

  const withoutOwn = (open: OpenWish[]) => open.filter((one) => one.sign !== sign);
  function keep(now: Pick<OpenWish, 'id' | 'state' | 'sentAt'>) {
    const own = { sign, user, name: nameOf(wish), ...now };
    wishes.change((open) => [...withoutOwn(open), own]);
    inThisTab.change((open) => [...withoutOwn(open), ...(own.state === 'refused' ? [] : [own])]);
  }
  function end() {
    for (const list of [wishes, inThisTab]) list.change(withoutOwn);
    wish.ended?.();
  }

  async function ask(unclear: OpenWish[], ways: Ways, more?: string, isRepeated = false) {
    const { href } = window.location;
    const { question, standsOut } = await howItStands(unclear, wish, isRepeated);
    expectUser();
    // Nobody is asked about a page that they have left.
    if (window.location.href !== href) throw new ApiError({ lost: 'cancelled' });
    return chooseWay([question, more].filter(Boolean).join('\n\n'), { ...ways, mayBeDone: true, standsOut });
  }

  /** Of an old one, "It is there" would say nothing about the one that is wanted now. */
  function askWhetherAgain(lost: OpenWish, isOld: boolean, isRepeated: boolean) {
    const yes = pageText('Send again', '再次提交');
    if (isOld)
      return ask([lost], { yes }, pageText(`“${yes}” is a new request.`, `「${yes}」是一次新的请求。`));
    const other = pageText('It is there', '已经有了');
    const once = wish.isPayment
      ? pageText('order, which is paid only once', '订单，只会扣款一次')
      : pageText('request, which is done only once', '请求，只会执行一次');
    const meaning = pageText(
      `“${yes}” repeats that ${once}. If you want another one, choose “${other}” first.`,
      `「${yes}」会重复同一${once}。如果想再要一个，请先选择「${other}」。`,
    );
    return ask([lost], { yes, other }, isRepeated ? meaning : undefined, isRepeated);
  }

  async function askWhetherToo(unclear: OpenWish[]) {
    if (unclear.length === 0) return;
    const name = nameOf(wish);
    await ask(unclear, { yes: pageText(`Send “${name}”`, `提交「${name}」`) });
    const signs = unclear.map((one) => one.sign);
    wishes.change((open) => open.map((one) => (signs.includes(one.sign) ? { ...one, state: 'seen' } : one)));
  }

  const outcome = attempt().finally(() => {
    const others = underWay.get(wishes.place)?.filter((one) => one.outcome !== outcome);
    underWay.set(wishes.place, others ?? []);
  });
  underWay.set(wishes.place, [...running, { sign, outcome }]);
  return outcome;
}

const nameOf = ({ name }: Wish) => startOf(name, 60);

/** Other wishes of a step come to their end before the next one goes out, unless that takes too long. */
const endOf = (running: { outcome: Promise<unknown> }[]) =>
  withPatience(Promise.allSettled(running.map(({ outcome }) => outcome)));

const withPatience = <T>(work: Promise<T>) =>
  Promise.race([work, new Promise<undefined>((resolve) => setTimeout(resolve, PATIENCE_MS))]);

async function howItStands(unclear: OpenWish[], { newest, isPayment }: Wish, isRepeated: boolean) {
  const rows = await withPatience(newest().catch(() => undefined));
  const timeOf = ({ sentAt }: OpenWish) => formatDateTime(sentAt, pageLanguage());
  const lines = rows?.map((row) => `• ${row}`).join('\n') || pageText('Nothing is there.', '没有记录。');
  // Both times may lack the part of a second.
  const isThere = unclear.some(({ sentAt }) => (rows?.latest ?? 0) > sentAt - 2000);
  const question = [
    pageText(
      `No answer came to ${unclear.map((one) => `“${one.name}” (sent ${timeOf(one)})`).join(', ')}, so it may have been done already.`,
      `${unclear.map((one) => `「${one.name}」（${timeOf(one)} 提交）`).join('、')}没有收到答复，可能已经成功。`,
    ),
    rows
      ? `${pageText('This is up to date now:', '以下是最新情况：')}\n${lines}`
      : pageText(
          'How things stand could not be loaded. It is best to wait a little, and to look before you send anything.',
          '暂时无法加载最新情况，建议稍后查看后再提交。',
        ),
  ].join('\n\n');
  const isSeen = unclear.some(({ state }) => state === 'seen');
  // What is younger may be what was sent after it. Where nothing tells, money is not sent anew with a quick press.
  const isOpen =
    !rows || (isThere ? isSeen : isPayment && rows.latest === undefined && (isSeen || !isRepeated));
  return { question, standsOut: isOpen ? 'neither' : isThere ? 'other' : 'yes' } as const;
}

const inDoubt = (error: unknown) =>
  [
    reason(error, pageText('No answer came.', '没有收到答复。')),
    pageText(
      'This may have been done. Press again to see how it stands; nothing is sent before that.',
      '操作可能已经成功。再按一次可查看最新情况，在此之前不会重复提交。',
    ),
  ].join(' ');
