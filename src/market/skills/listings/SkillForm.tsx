/*
 * Draws the form for a service, both for creating a listing and for editing one. The fields are
 * described in tables of rows; `table` picks the wording for the kind of form and hands the result
 * to `FieldTable`. The form keeps no values itself: each change goes up through `onChange`, and
 * the parent passes the new `form` back down. Tags are a list rather than a single value, so they
 * bypass the tables and have their own picker. A new field needs a row in one of the tables and a
 * property in `SkillListingForm`.
 */
import type { FormEvent } from 'react';
import { Button } from '../../../core/ui/controls/Button';
import { Card } from '../../../core/ui/controls/Card';
import { type Field, FieldTable } from '../../../core/ui/controls/FieldTable';
import { TagPicker } from '../../../core/ui/controls/TagPicker';
import { LoadFailure } from '../../../core/ui/loading/LoadFailure';
import type { SkillTagOption } from '../records';
import type { FormKind, SkillListingForm } from './listingForm';
import { skillCategoryOptions, useSkillCategories } from './skillList';

/**
 * Tags are left out so that no row can name them; `TagPicker` handles them.
 */
type Name = Exclude<keyof SkillListingForm, 'tags'>;
/**
 * The placeholder may be missing, as it is for 'Category'.
 */
type Words = readonly [label: string, placeholder?: string];

/** A field with its words in the form of a new listing, and in that of a known one where they differ. */
type Row = Omit<Field<Name>, 'label' | 'placeholder'> & { create: Words; edit?: Words };

/**
 * Drawn first in the basic card, above the tags.
 */
const name: Row[] = [
  {
    name: 'title',
    required: true,
    wide: true,
    maxLength: 200,
    create: ['Skill Title', 'Describe your skill service in one sentence'],
  },
  {
    name: 'shortDescription',
    wide: true,
    maxLength: 500,
    create: ['One-line Pitch', 'A concise and attractive one-liner'],
  },
  {
    name: 'category',
    kind: 'select',
    required: true,
    wide: true,
    create: ['Category'],
    edit: ['Skill Category'],
  },
];

/**
 * Drawn below the tags in the same card. The lowest price is 0, which the edit wording explains as
 * negotiable; the duration starts at 1.
 */
const terms: Row[] = [
  {
    name: 'price',
    kind: 'money',
    min: 0,
    create: ['Service price (1 USD = 1 credit)', '0 Indicate'],
    edit: ['Service Price', '0 means negotiable'],
  },
  {
    name: 'slaDays',
    kind: 'number',
    min: 1,
    create: ['Estimated duration (days)'],
    edit: ['Estimated Duration (days)'],
  },
  { name: 'isPublic', kind: 'checkbox', create: ['Publicly visible (Others can see and hire)'] },
];

/**
 * Each entry becomes a card of its own, below the basic one. `isRequired` only adds the mark
 * beside the title; what must be filled in is decided by `required` on each row. 'Delivery
 * Requirements' has the mark, yet its format and method may stay empty.
 */
const sections: { title: string; isRequired?: true; rows: Row[] }[] = [
  {
    title: 'Service Description',
    rows: [
      {
        name: 'targetAudience',
        kind: 'textarea',
        create: ['Target Audience', 'Buy Service'],
        edit: ['Target Audience', 'Who is suitable to buy your service'],
      },
      {
        name: 'problemsSolved',
        kind: 'textarea',
        create: ['Problems Solved', 'Can Help Problems Solved'],
        edit: ['Problems Solved', 'What problems can you help customers solve'],
      },
      {
        name: 'serviceContent',
        kind: 'textarea',
        rows: 5,
        create: ['DetailedService Content', 'Detailed description of services you provide'],
        edit: ['Detailed Service Content', 'Detailed description of services you provide'],
      },
    ],
  },
  {
    title: 'Delivery Requirements',
    isRequired: true,
    rows: [
      {
        name: 'deliverables',
        kind: 'textarea',
        required: true,
        create: ['Deliverables', 'What must be delivered'],
        edit: ['Deliverables', 'Must clearly state what is finally delivered'],
      },
      {
        name: 'deliveryFormat',
        wide: true,
        create: ['Delivery Format', 'e.g.: Git + PDF doc'],
        edit: ['Delivery Format', 'e.g.: Git source code + PDF document'],
      },
      {
        name: 'acceptanceCriteria',
        kind: 'textarea',
        required: true,
        create: ['Acceptance Criteria', 'What results count as accepted'],
      },
      {
        name: 'deliveryMethod',
        wide: true,
        create: ['Delivery Method', 'e.g.: Git repo + Online demo'],
        edit: ['Delivery Method', 'e.g.: Git repo + online demo'],
      },
    ],
  },
  {
    title: 'Terms Description',
    isRequired: true,
    rows: [
      {
        name: 'failureConditions',
        kind: 'textarea',
        required: true,
        create: ['Failure Conditions', 'What counts as service failure'],
      },
      {
        name: 'refundPolicy',
        kind: 'textarea',
        required: true,
        create: ['Refund Policy', 'Refund rules for different failure scenarios'],
        edit: ['Refund Rules', 'Refund rules for different failure scenarios'],
      },
    ],
  },
  {
    title: 'Examples (Optional)',
    rows: [
      {
        name: 'examples',
        kind: 'textarea',
        create: ['', 'Show similar examples or results you have done before'],
      },
    ],
  },
];

interface SkillFormProps {
  /**
   * Chooses the wording only; both kinds have the same fields and the same rules.
   */
  kind: FormKind;
  /**
   * The current values, owned by the parent. An edit shows only once the parent has taken it over.
   */
  form: SkillListingForm;
  /**
   * Receives only what changed, such as `{ tags }` from the picker, so the parent has to merge it
   * into the rest.
   */
  onChange: (changes: Partial<SkillListingForm>) => void;
  /** Tags that suit the category. */
  suggested?: readonly SkillTagOption[];
  /**
   * Locks the fields, the tags and the button while a submission is running.
   */
  busy: boolean;
  /** What the button says. */
  submit: string;
  /**
   * Called without arguments, since the parent already holds the values. The result is neither
   * awaited nor read, so the parent must deal with failures itself.
   */
  onSubmit: () => unknown;
}

/** The form of a service for hire. */
export function SkillForm({ kind, form, onChange, suggested = [], busy, submit, onSubmit }: SkillFormProps) {
  const categories = useSkillCategories();
  // Field parts known only at run time, looked up by field name. Here the category gets its loaded
  // options, after an empty choice, and a retry notice if loading them failed.
  const details: Record<string, Partial<Field<Name>>> = {
    category: {
      options: [['', 'Please select category'], ...skillCategoryOptions(categories.data)],
      hint: categories.isError && (
        <LoadFailure language="en" onRetry={categories.refetch}>
          The categories could not be loaded.
        </LoadFailure>
      ),
    },
  };
  const table = (rows: Row[]) => (
    <FieldTable
      fields={rows.map(({ create, edit, ...field }) => {
        // Takes a whole pair, never a label from one and a placeholder from the other. When
        // editing, 'price' reads 'Service Price' with '0 means negotiable'; 'title' has no edit
        // wording and keeps the one for creating. 'category' has an edit label without a
        // placeholder, and so gets none.
        const [label, placeholder] = (kind === 'edit' && edit) || create;
        // An empty or missing placeholder is left out entirely. `details` is spread last, so it
        // wins over the row.
        return { ...field, label, ...(placeholder && { placeholder }), ...details[field.name] };
      })}
      values={form}
      onChange={onChange}
      disabled={busy}
    />
  );

  function send(event: FormEvent) {
    // Without this the browser would submit the form itself and reload the page, losing what was
    // typed.
    event.preventDefault();
    void onSubmit();
  }

  return (
    <form onSubmit={send} className="flex flex-col gap-5">
      <Card as="section" className="flex flex-col gap-4">
        <h2 className="text-lg">Basic Information</h2>
        {table(name)}
        <fieldset disabled={busy} className="flex min-w-0 flex-col gap-2">
          <p className="text-[13px] font-medium text-kv-body">{kind === 'create' ? 'Tagss' : 'Tags'}</p>
          <TagPicker
            label="Tags"
            tags={form.tags}
            onChange={(tags) => onChange({ tags })}
            options={suggested.map(({ id, name = id }) => [id, name] as const)}
            own={{ placeholder: 'Add custom tag, press Enter to confirm', add: 'Add' }}
          />
        </fieldset>
        {table(terms)}
      </Card>
      {sections.map(({ title, isRequired, rows }) => (
        <Card as="section" key={title} className="flex flex-col gap-4">
          <h2 className="text-lg">
            {title} {isRequired && <span className="text-sm font-normal text-kv-err">(Required)</span>}
          </h2>
          {table(rows)}
        </Card>
      ))}
      <Button type="submit" size="lg" loading={busy} disabled={busy} className="self-start">
        {submit}
      </Button>
    </form>
  );
}
