/*
 * Draws the dialog in which a task or skill template is written. formOf turns a partial template
 * into complete form values, useWaitingForm holds them under a place name, and fieldsFor describes
 * the inputs for the type currently chosen. Edits pass through edit; submitting runs save, which
 * converts the form and sends it as a new template or as a change, depending on whether there is
 * an id. Only a successful save or Cancel drops the held values, so closing the dialog with Escape
 * keeps them.
 */
import { type FormEvent, useState } from 'react';
import { tagsIn } from '../../core/records';
import { useWaitingForm } from '../../core/session/useWaitingForm';
import { Button } from '../../core/ui/controls/Button';
import { type Field, FieldTable } from '../../core/ui/controls/FieldTable';
import { TagPicker } from '../../core/ui/controls/TagPicker';
import { UnsavedNote } from '../../core/ui/controls/UnsavedNote';
import { useAction } from '../../core/ui/controls/useAction';
import { spoken } from '../../core/ui/dialogs/browserDialogs';
import { DialogActions, Modal } from '../../core/ui/dialogs/Dialog';
import type { TaskTemplate, TemplateCategory, TemplateKind } from './records';
import { stepFailed } from './task';
import { addTemplate, changeTemplate, templatesKey, useSuggestedTags } from './templates';

/** The texts that only the template of a skill has. */
const skillFields = {
  shortDescriptionTemplate: ['Short Description', '1-2 sentences describing your skills, shown in list'],
  targetAudienceTemplate: ['Target AudienceTemplate', 'DescriptionWho is this service suitable for'],
  problemsSolvedTemplate: ['SolveQuestionTemplate', 'DescriptionProblems you can help clients solve'],
  serviceContentTemplate: ['Service ContentTemplate', 'List specific service content included'],
  deliverablesTemplate: ['DeliverContentTemplate', 'DescriptionWhat results deliver to clients'],
  deliveryFormatTemplate: ['Delivery FormatTemplate', 'Example: code、PDFDocument、OnlineLink'],
  deliveryMethodTemplate: ['Delivery Method', 'Example: Gitlibrary + Online'],
  acceptanceCriteriaTemplate: [
    'Acceptance CriteriaTemplate',
    'DescriptionWhat requirements constitute completed delivery',
  ],
  failureConditionsTemplate: ['Failure Definition', 'DescriptionWhat situations constitute service failure'],
  refundPolicyTemplate: ['Refund PolicyTemplate', 'DescriptionRefund requirements and proportion'],
  examplesTemplate: ['Examples/Reference', 'List similar examples or reference works'],
  priceTemplate: ['PriceTemplate', 'Example: $500 starting or quote on demand'],
} as const;

/**
 * Skill texts that get a single-line input; the other nine in skillFields get a textarea.
 */
const lines = ['deliveryFormatTemplate', 'deliveryMethodTemplate', 'priceTemplate'];

type SkillField = keyof typeof skillFields;
/**
 * Object.keys is typed as string[], hence the cast. The order of skillFields is the order in which
 * the inputs appear.
 */
const skillNames = Object.keys(skillFields) as SkillField[];

type Texts = Record<SkillField | 'name' | 'description' | 'titleTemplate' | 'descriptionTemplate', string>;

interface TemplateForm extends Texts {
  type: TemplateKind;
  category: string;
  /**
   * Kept as text so that the number input can be empty while the user types; save turns it into a
   * number.
   */
  estimatedDays: string;
  isPublic: boolean;
  tags: string[];
}

/**
 * Must hold the same names as Texts: the cast in formOf would hide a missing one from the
 * compiler, and its value would then be undefined.
 */
const textNames = ['name', 'description', 'titleTemplate', 'descriptionTemplate', ...skillNames] as const;

/**
 * Fills every gap so that the form has a value for each input. Category and days use ||, so an
 * empty category becomes 'development', and both null and 0 days open as '7'. isPublic is ticked
 * only for an exact true.
 */
function formOf(template: Partial<TaskTemplate>): TemplateForm {
  return {
    ...(Object.fromEntries(textNames.map((name) => [name, template[name] ?? ''])) as Texts),
    type: template.type ?? 'task',
    category: template.category || 'development',
    estimatedDays: String(template.estimatedDays || 7),
    isPublic: template.isPublic === true,
    tags: tagsIn(template.tags),
  };
}

/**
 * Builds the rows anew for the current type. For 'skill' the twelve skill texts stand between the
 * description template and the duration. Switching to 'task' takes away only their inputs: the
 * typed texts stay in the form and come back when the type does.
 */
const fieldsFor = (type: string, categories: readonly TemplateCategory[]): Field<keyof TemplateForm>[] => [
  { name: 'name', label: 'Template Name', required: true, wide: true },
  { name: 'description', label: 'Description', kind: 'textarea' },
  {
    name: 'type',
    label: 'TemplateType',
    kind: 'select',
    options: [
      ['task', '📋 Task Templates - Use when posting task'],
      ['skill', '🛠️ Skill Templates - Use when showcasing service'],
    ],
  },
  {
    name: 'category',
    label: 'Category',
    kind: 'select',
    options: categories.map(({ id, icon = '', name = id }) => [id, `${icon} ${name}`] as const),
  },
  {
    name: 'titleTemplate',
    label: 'TitleTemplate',
    placeholder: 'Example: Develop {type} website',
    wide: true,
  },
  { name: 'descriptionTemplate', label: 'DescriptionTemplate', kind: 'textarea' },
  ...(type === 'skill' ? skillNames : []).map((name) => {
    // Each entry is a pair: the label first, then the placeholder.
    const [label, placeholder] = skillFields[name];
    return { name, label, placeholder, kind: lines.includes(name) ? 'text' : 'textarea' } as const;
  }),
  { name: 'estimatedDays', label: 'Estimated Duration (days)', kind: 'number', min: 1 },
  { name: 'isPublic', label: 'Public template (visible to others)', kind: 'checkbox' },
];

interface TemplateEditorModalProps {
  /** The template that is changed; a new one has no id. */
  template: Partial<TaskTemplate>;
  /**
   * Choices of the category select. One without a name is shown by its id, one without an icon by
   * its name alone.
   */
  categories: readonly TemplateCategory[];
  onClose: () => void;
}

/** Writes a template. What was typed outlives the dialog until it is saved or "Cancel" gives it up. */
export function TemplateEditorModal({ template, categories, onClose }: TemplateEditorModalProps) {
  const { id } = template;
  // Drafts are kept apart by this name: one for each existing id, and one for each type of new
  // template. It reads template.type, not form.type, so that changing the type in the form does
  // not switch to another draft halfway.
  const place = id === undefined ? `new ${template.type} template` : `template ${id}`;
  const waiting = useWaitingForm(place, formOf(template));
  const { form, change, forget } = waiting;
  // Category whose tags are suggested. An existing skill template starts with its own category;
  // otherwise it is empty until edit sees a category picked for a skill.
  const [suggestFor, setSuggestFor] = useState(
    id !== undefined && template.type === 'skill' ? form.category : '',
  );
  const suggested = useSuggestedTags(suggestFor).data ?? [];
  const isSkill = form.type === 'skill';

  const save = useAction(
    async () => {
      // '12' gives 12 and '2.5' gives 2. An empty text gives NaN, which like 0 is sent as null
      // below.
      const days = Number.parseInt(form.estimatedDays, 10);
      const body = {
        ...form,
        estimatedDays: days || null,
        tags: isSkill ? form.tags : [],
      };
      // Awaited so that the action lasts until the answer is there and a rejection ends up in it.
      // The body carries the whole form, but a task is sent with an empty tag list even if tags
      // were picked while it was a skill.
      await (id === undefined ? addTemplate(body) : changeTemplate(id, body));
    },
    {
      ...spoken,
      failure: stepFailed,
      reloads: [templatesKey],
      done: onClose,
    },
  );

  // Takes only the changed values. { type: 'skill' } becomes { type: 'skill', category:
  // 'development' }, since the old category may not exist for the new type.
  function edit(changes: Partial<TemplateForm>) {
    // The categories on offer are those of the page's kind.
    change(changes.type ? { ...changes, category: 'development' } : changes);
    // Looks at the category the user picked, not at the reset above, so a change of type alone
    // leaves the suggestions as they were.
    if (changes.category && isSkill) setSuggestFor(changes.category);
  }

  async function submit(event: FormEvent) {
    event.preventDefault();
    // The draft goes only after run reports success; after a refusal the user finds everything as
    // typed and can send again.
    if (await save.run()) forget();
  }

  function cancel() {
    // The one difference from the onClose given to the Modal, which closes without dropping the
    // draft.
    forget();
    onClose();
  }

  return (
    <Modal
      title={id === undefined ? 'Create Template' : 'EditTemplate'}
      lang="en"
      closeLabel="Close"
      size="lg"
      dismiss="escape"
      busy={save.busy}
      className="scroll-pt-20 scroll-pb-24"
      onClose={onClose}
    >
      <form onSubmit={submit} className="mt-2 flex flex-col gap-4">
        <UnsavedNote of={waiting} language="en" />
        <FieldTable
          fields={fieldsFor(form.type, categories)}
          values={form}
          onChange={edit}
          disabled={save.busy}
        />
        {isSkill && (
          <div className="flex flex-col gap-2">
            <p className="text-[13px] font-medium text-kv-body">Tags</p>
            <TagPicker
              label="Tags"
              tags={form.tags}
              onChange={(tags) => change({ tags })}
              options={suggested.map(({ id, icon = '', name = id }) => [name, `${icon} ${name}`] as const)}
              own={{ placeholder: 'Enter tags and press Add or Enter', add: 'Add' }}
            />
          </div>
        )}
        <DialogActions className="sticky -bottom-6 -mx-6 mt-0 -mb-6 bg-white px-6 py-4">
          <Button variant="ghost" disabled={save.busy} onClick={cancel}>
            Cancel
          </Button>
          <Button type="submit" loading={save.busy} disabled={save.busy}>
            {id === undefined ? 'Create Template' : 'Save Changes'}
          </Button>
        </DialogActions>
      </form>
    </Modal>
  );
}
