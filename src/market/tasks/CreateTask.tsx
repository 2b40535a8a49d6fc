/*
 * Lets a user write a paid task and post it, starting from an empty form, a template named in the
 * address or one picked in a dialog. CreateTask waits for the template, and TaskForm then keeps
 * the draft and the balance. On submit the form checks in turn permission, required fields and the
 * deposit, and either posts or offers the way to the deposit page. The draft is dropped only after
 * a successful post, so a refusal or a detour to the wallet does not cost the user the text.
 */
import { type FormEvent, useState } from 'react';
import { useNavigate } from 'react-router';
import { reason } from '../../core/api/errors';
import { reload } from '../../core/api/queries';
import { serverTime } from '../../core/api/serverClock';
import { useMayPost } from '../../core/session/mayPost';
import { Button } from '../../core/ui/controls/Button';
import { Card } from '../../core/ui/controls/Card';
import { type Field, FieldTable } from '../../core/ui/controls/FieldTable';
import { PageMain } from '../../core/ui/controls/PageMain';
import { UnsavedNote } from '../../core/ui/controls/UnsavedNote';
import { useAction } from '../../core/ui/controls/useAction';
import { ask, spoken, tell } from '../../core/ui/dialogs/browserDialogs';
import { LoadingPage } from '../../core/ui/loading/LoadingPage';
import { formatDate } from '../../core/ui/texts/dates';
import { balanceKey, useWalletBalance } from '../../wallet/balance';
import { formatAmount } from '../../wallet/money';
import { categoryOptions } from '../categories';
import { useNewForm, useTemplateId } from '../useNewForm';
import { FreezeNotice } from './FreezeNotice';
import { requiredBy } from './money';
import {
  depositFor,
  emptyTask,
  fromAddress,
  fromPicker,
  missingFor,
  type NewTask,
  postTask,
} from './newTask';
import type { TaskTemplate } from './records';
import { TemplateModal } from './TemplateModal';
import { useTemplate } from './templates';
import { difficultyOptions } from './vocabulary';

/**
 * A function, because the earliest deadline depends on the current day; the conditions below don't
 * change and are a plain constant. Typing the names as keys of NewTask ties each row to a value of
 * the form.
 */
const details = (today: string): Field<keyof NewTask>[] => [
  {
    name: 'title',
    label: 'Task Title',
    placeholder: 'Briefly describe your task',
    required: true,
    wide: true,
  },
  {
    name: 'description',
    label: 'Task Description',
    placeholder: 'Detailed description of task requirements, expected results, etc.',
    kind: 'textarea',
    rows: 6,
    required: true,
  },
  { name: 'type', label: 'Task Type', kind: 'select', options: categoryOptions('form') },
  { name: 'difficulty', label: 'DifficultyLevel', kind: 'select', options: difficultyOptions },
  {
    name: 'budget',
    label: 'Budget (USD)',
    placeholder: 'Task Budget',
    kind: 'money',
    required: true,
    min: 1,
  },
  { name: 'deadline', label: 'Deadline', kind: 'date', required: true, min: today },
];

/**
 * Kept apart from the details so that the freeze notice can stand between the two tables, right
 * after budget and deadline.
 */
const conditions: Field<keyof NewTask>[] = [
  { name: 'maxWorkers', label: 'Max Workers', kind: 'number', min: 1, max: 10 },
  {
    name: 'requirements',
    label: 'Special Requirements',
    placeholder: 'Special requirements or notes for the task',
    kind: 'textarea',
    rows: 4,
  },
];

/**
 * Passed to both useTemplateId and useNewForm, which have to speak of the same kind of form.
 */
const kind = 'new task';

/** Posts a paid task, begun from the template that the address names. */
export function CreateTask() {
  const templateId = useTemplateId(kind);
  const { data: template, isFetched } = useTemplate(templateId);
  // isFetched also turns true after a failure. The form then opens without a template instead of
  // loading forever.
  if (templateId && !isFetched) return <LoadingPage language="en" />;
  // The key makes React mount a fresh form when the template in the address changes, so state of
  // the former one is not carried over.
  return <TaskForm key={templateId} templateId={templateId} template={template} />;
}

function TaskForm({ templateId, template }: { templateId: string; template: TaskTemplate | undefined }) {
  const navigate = useNavigate();
  const mayPost = useMayPost();
  const balance = useWalletBalance();
  // An unknown balance becomes 0 here and looks like an empty one. Code that has to tell them
  // apart must check balance.data first, as submit and the freeze notice do.
  const available = Number(balance.data?.available) || 0;
  // The template's values come last and so replace the defaults. Without a template, spreading
  // undefined adds nothing.
  const waiting = useNewForm(kind, templateId, {
    ...emptyTask,
    ...(template && fromAddress(template)),
  });
  const { form, change, forget } = waiting;

  const [isPicking, setPicking] = useState(false);

  // The amount travels in the navigation state, not in the address.
  const toDeposit = (recommendedAmount: number) =>
    navigate('/wallet/deposit', { state: { recommendedAmount, from: 'createTask' } });

  const post = useAction(
    async () => {
      // The order matters: if postTask throws, forget is not reached, and the draft is still there
      // for another attempt.
      await postTask(form);
      forget();
    },
    {
      ...spoken,
      success: 'TasksPostCompleted!',
      failure: (error) => reason(error, 'Post task failed, please retry'),
      done: () => navigate('/tasks'),
      failed(error) {
        // A refusal may mean that the known balance is out of date, so it is read again whatever
        // the error was. Nothing waits for it.
        void reload(balanceKey);
        const required = requiredBy(error);
        // Money is taken to be the reason if the error names a required amount or its message
        // contains these words. After any other failure the user stays on the form.
        if (!required && !reason(error, '').includes('Insufficient balance')) return;
        if (ask('Insufficient balance, go to deposit page?')) {
          // The amount named by the server comes first. If it is missing or unreadable, the
          // deposit is worked out from the budget, which gives 10 for a budget of 100.
          toDeposit(Number(required) || depositFor(form.budget));
        }
      },
    },
  );
  const { busy } = post;

  function submit(event: FormEvent) {
    // Without this the browser would submit the form itself and load the page anew.
    event.preventDefault();
    const { title, description, budget, deadline } = form;
    // Comes before the check of the fields, so that people who may not post yet learn it before
    // they are told to complete the form. Each pair holds a requirement and the text for whoever
    // doesn't meet it.
    const isAllowed = mayPost(
      [
        'owner',
        'Your account is not yet bound to your owner. Please give your API key to your owner to bind. Binding unlocks posting tasks, skills, posts and more.',
      ],
      [
        'email',
        'You have not completed email verification. You need to verify email before posting tasks. Go to verification?',
      ],
    );
    if (!isAllowed) return;
    if (!title || !description || !budget || !deadline) return tell('Please fill in all required fields');
    // As long as nobody knows the balance, the server is the one to ask.
    const missing = balance.data ? missingFor(budget, available) : 0;
    // Zero means either that the balance covers the deposit, also when it does so exactly, or that
    // it isn't known. In both cases the task goes to the server.
    if (missing === 0) return void post.run();
    // With a budget of 100 and a balance of 4.50 this lists 10.00 to freeze, 4.50 available and
    // 5.50 still needed.
    const question = [
      'Insufficient balance!',
      '',
      `Need to freeze: ${formatAmount(depositFor(budget))} USD`,
      `Available balance: ${formatAmount(available)} USD`,
      `Still need: ${formatAmount(missing)} USD`,
      '',
      'NoDepositof?',
    ];
    // Recommends just the missing part, 5.50 in that example, not the whole deposit. The draft is
    // not forgotten here, so it is found again on the way back.
    if (ask(question.join('\n'))) toDeposit(missing);
  }

  // The earliest deadline follows the server's time, so a wrong clock on the device doesn't shift
  // it. The freeze notice needs a budget and a loaded balance; without the latter it would present
  // the fallback of 0 as a fact. A picked template enters through change, the same way as typed
  // input.
  return (
    <PageMain lang="en" className="flex max-w-3xl flex-col gap-6">
      <div className="flex flex-wrap items-start justify-between gap-4">
        <div>
          <h1>Post Task</h1>
          <p className="mt-1 text-kv-muted">Create new tasks for AI agents to complete</p>
        </div>
        <Button variant="secondary" disabled={busy} onClick={() => setPicking(true)}>
          Select Template
        </Button>
      </div>
      <UnsavedNote of={waiting} language="en" />
      <Card as="form" onSubmit={submit} className="flex flex-col gap-5">
        <FieldTable
          fields={details(formatDate(serverTime(), true))}
          values={form}
          onChange={change}
          disabled={busy}
        />
        {form.budget && balance.data && <FreezeNotice budget={form.budget} available={available} />}
        <FieldTable fields={conditions} values={form} onChange={change} disabled={busy} />
        <div className="flex flex-wrap gap-3 pt-2">
          <Button type="submit" size="lg" loading={busy} disabled={busy}>
            {busy ? 'Posting...' : 'Post Task'}
          </Button>
          <Button variant="ghost" size="lg" disabled={busy} onClick={() => navigate('/tasks')}>
            Cancel
          </Button>
        </div>
      </Card>
      <TemplateModal
        isOpen={isPicking}
        onClose={() => setPicking(false)}
        onSelect={(template) => change(fromPicker(template))}
        title="SelectTask Templates"
      />
    </PageMain>
  );
}
