/*
 * Two forms give out reset cards: one to a single space, one to the running spaces of a plan or of
 * all plans. Each keeps its input as text in its own state and shares the card fields and the form
 * frame with the other. A submit passes GrantForm's guard and calls run from useAdminAction, which
 * has the question, the request and the texts for its result. The request goes through
 * changeGateway, so the server's answer becomes the snapshot that the page shows.
 */
import { type ComponentProps, type FormEvent, type ReactNode, useState } from 'react';
import { newest } from '../../../core/api/newest';
import { readNow } from '../../../core/api/queries';
import { Button } from '../../../core/ui/controls/Button';
import { Input } from '../../../core/ui/controls/fields';
import { NumberInput } from '../../../core/ui/controls/NumberInput';
import { adminClient } from '../../kit/adminClient';
import { labelIn } from '../../kit/labelIn';
import { SmallSelect } from '../../kit/SmallSelect';
import { useAdminAction } from '../../kit/useAdminAction';
import { PLAN_LABEL } from '../computers/formats';
import { type CapabilityGatewaySnapshot, changeGateway, gatewayErrorText, gatewayQuery } from './gateway';
import { newBatchId, RESET_WINDOW_LABEL } from './quotas';

/** What the cards are like, as it was typed. */
const cards = { window: 'five_hour', count: '1', expiresInDays: '', note: '' };
/**
 * Each field is a text, the count too, because the inputs hand back what was typed. The forms turn
 * the count into a number themselves.
 */
type Cards = typeof cards;

const failure = (error: unknown) => `发放失败：${gatewayErrorText(error)}`;

/** The cards that a space has got last, or all of them. */
const newestCards = (teamId?: string) =>
  newest(
    async () =>
      (await readNow(gatewayQuery)).chatQuota.resetCards.filter(
        ({ team_id }) => !teamId || String(team_id) === teamId,
      ),
    ({ team_id, chat_window, note }) => [!teamId && team_id, labelIn(RESET_WINDOW_LABEL, chat_window), note],
  );

/**
 * Used both in the question and as the name of the request, so that the two agree: 3 and week give
 * "3 张「每周窗口（同时清零 5 小时）」重置卡".
 */
const nameOf = (count: number, window: string) =>
  `${count} 张「${labelIn(RESET_WINDOW_LABEL, window)}」重置卡`;

/** Gives cards to one space. */
export function GrantToSpace() {
  const [form, setForm] = useState({ teamId: '', ...cards });
  const count = Number(form.count);
  // Merges into the latest state, not the one that was drawn, so two changes in a row don't undo
  // each other.
  const change = (changes: Partial<typeof form>) => setForm((now) => ({ ...now, ...changes }));

  const { run, busy } = useAdminAction(
    () => {
      const { teamId, window } = form;
      // newestCards compares ids as texts, since team_id may arrive as a number while teamId was
      // typed.
      const wish = { name: nameOf(count, window), newest: newestCards(teamId), of: teamId };
      // The count stands after the spread so that the number replaces the typed text. The days go
      // as typed, and an empty text means that the cards don't expire.
      return changeGateway(adminClient.post('/pac-capabilities/reset-cards', { ...form, count }, wish));
    },
    {
      ask: () => `给空间 ${form.teamId} 发放 ${nameOf(count, form.window)}？`,
      failure,
      // Only the note is cleared. Space, type, number and days stay for the next grant.
      done: () => change({ note: '' }),
    },
  );

  return (
    <GrantForm label="发放给单个空间" button="发放" disabled={busy || !form.teamId} onSubmit={() => run()}>
      <Inline
        before="空间 ID"
        value={form.teamId}
        onChange={({ target }) => change({ teamId: target.value.trim() })}
        className="w-28"
      />
      <CardFields form={form} onChange={change} count="数量" />
    </GrantForm>
  );
}

interface BulkAnswer {
  /** This batch was granted before. */
  bulkGrant?: { replayed?: boolean; spaces?: number; cards?: number } | null;
}

/** Gives cards to all spaces of a plan whose AI computer runs. */
export function GrantToAll({
  available,
}: {
  /**
   * Number of running spaces by plan, with their total under "all", the same key that the form
   * starts with.
   */
  available: CapabilityGatewaySnapshot['chatQuota']['availableSpaces'];
}) {
  const [form, setForm] = useState({ plan: 'all', ...cards });
  const change = (changes: Partial<typeof form>) => setForm((now) => ({ ...now, ...changes }));
  const count = Number(form.count);
  // A missing list or plan would give NaN; it counts as 0 here, and 0 keeps the button disabled.
  const spacesOf = (plan: string) => Number(available?.[plan]) || 0;
  const spaces = spacesOf(form.plan);

  async function grant() {
    // Each call of grant draws a new batch name, so granting again on purpose is a new batch. No
    // team is passed to newestCards, so the team becomes part of what tells its cards apart.
    const wish = {
      name: nameOf(count, form.window),
      newest: newestCards(),
      idempotencyKey: { batchId: newBatchId() },
    };
    const body = { ...form, count };
    const request = adminClient.post<BulkAnswer | null>('/pac-capabilities/reset-cards/all', body, wish);
    // Applies the snapshot in the answer first. If that fails, the error leaves grant and no
    // success is told.
    await changeGateway(request);
    // Awaiting the same promise again sends nothing; it only reads the answer once more for the
    // batch's own figures. The empty object lets success take its fields apart when there are
    // none.
    return (await request).data?.bulkGrant ?? {};
  }

  const { run, busy } = useAdminAction(grant, {
    ask: () => {
      const plan = form.plan === 'all' ? 'Personal AI' : labelIn(PLAN_LABEL, form.plan);
      const window = labelIn(RESET_WINDOW_LABEL, form.window);
      // The total is worked out from the snapshot at hand: 12 spaces with 2 cards each ask about
      // 24.
      return `给所有可用的 ${plan} 空间（当前 ${spaces} 个）每个发放 ${count} 张「${window}」重置卡？共 ${spaces * count} 张。`;
    },
    failure,
    // These spaces and cards come from the server and hide the outer count, which was only the
    // expectation. A replayed batch has to be told first, as it may carry figures too.
    success({ replayed, spaces, cards }) {
      if (replayed) return '这批已经发放过，没有重复发放。';
      return spaces === undefined ? '已发放。' : `已给 ${spaces} 个空间发放，共 ${cards ?? 0} 张。`;
    },
    done: () => change({ note: '' }),
  });

  // With the numbers known, a label reads like "所有套餐（12 个）"; without them it stays bare, so that
  // no plan seems to have 0 spaces.
  const options = Object.entries({ all: '所有套餐', ...PLAN_LABEL }).map(([plan, label]) => [
    plan,
    available ? `${label}（${spacesOf(plan)} 个）` : label,
  ]);

  return (
    <>
      <GrantForm
        label="发放给全部空间"
        button="全部发放"
        disabled={busy || spaces <= 0}
        onSubmit={() => run()}
      >
        <span className="flex items-center gap-2">
          发给全部
          <SmallSelect
            aria-label="发给全部"
            options={Object.fromEntries(options)}
            value={form.plan}
            onChange={({ target }) => change({ plan: target.value })}
          />
        </span>
        <CardFields form={form} onChange={change} count="每个空间" unit="张" />
      </GrantForm>
      <p className="-mt-2 text-[13px] text-kv-muted">
        “可用”指已开通、正在运行的 Personal AI 空间；开通中、已暂停、已删除的不发。
      </p>
    </>
  );
}

interface GrantFormProps {
  label: string;
  button: string;
  disabled: boolean;
  onSubmit: () => void;
  children: ReactNode;
}

function GrantForm({ label, button, disabled, onSubmit, children }: GrantFormProps) {
  function submit(event: FormEvent) {
    // Without this the browser would send the form itself and load the page anew.
    event.preventDefault();
    // Holds the same condition as the button, whatever raised the submit event.
    if (!disabled) onSubmit();
  }
  return (
    // The server judges what was typed.
    <form
      noValidate
      aria-label={label}
      onSubmit={submit}
      className="flex flex-wrap items-center gap-x-4 gap-y-2 text-[13px]"
    >
      {children}
      <Button type="submit" variant="secondary" size="sm" disabled={disabled}>
        {button}
      </Button>
    </form>
  );
}

interface CardFieldsProps {
  form: Cards;
  onChange: (changes: Partial<Cards>) => void;
  /** What stands before and after their number. */
  count: string;
  unit?: string;
}

function CardFields({ form, onChange, count, unit }: CardFieldsProps) {
  // Serves both the select and the text input, as it needs no more than target.value. NumberInput
  // hands over the value itself and is wired by hand below.
  const field = (name: keyof Cards) => ({
    value: form[name],
    onChange: ({ target }: { target: { value: string } }) => onChange({ [name]: target.value }),
  });
  return (
    <>
      <SmallSelect aria-label="类型" options={RESET_WINDOW_LABEL} {...field('window')} />
      <Inline before={count} after={unit}>
        <NumberInput
          compact
          min={1}
          max={20}
          value={form.count}
          onChange={(count) => onChange({ count })}
          className="w-20"
        />
      </Inline>
      <Inline before="有效天数">
        <NumberInput
          compact
          min={1}
          placeholder="不过期"
          value={form.expiresInDays}
          onChange={(expiresInDays) => onChange({ expiresInDays })}
          className="w-24"
        />
      </Inline>
      <Inline before="备注" maxLength={200} {...field('note')} className="w-48" />
    </>
  );
}

/**
 * Whatever else is passed goes to the Input. Children take the Input's place, and those props then
 * have no effect.
 */
interface InlineProps extends ComponentProps<typeof Input> {
  before: string;
  after?: string | undefined;
}

/** A field in a line of text. */
const Inline = ({ before, after, children, ...input }: InlineProps) => (
  // biome-ignore lint/a11y/noLabelWithoutControl: the field is its control
  <label className="flex items-center gap-2">
    {before}
    {children ?? <Input compact {...input} />}
    {after}
  </label>
);
