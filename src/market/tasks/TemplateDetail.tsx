/*
 * Shows a single template by the id in the address, with its filled fields, its tags and a link to
 * the form that uses it. A table for each kind says which fields are shown, in which order and how
 * each is turned into text; empty ones are skipped. A template that is at hand takes precedence,
 * and without one the page shows loading, the empty state or a failure with a retry. Task and
 * skill templates share this path and differ in the table, the heading and the address of the
 * link.
 */
import { ArrowLeft } from 'lucide-react';
import type { ReactNode } from 'react';
import { useParams } from 'react-router';
import { isNotFound, statusOf } from '../../core/api/errors';
import { tagsIn } from '../../core/records';
import { buttonClasses } from '../../core/ui/controls/Button';
import { Badge, Card } from '../../core/ui/controls/Card';
import { EmptyState } from '../../core/ui/controls/EmptyState';
import { PageMain } from '../../core/ui/controls/PageMain';
import { ScreenLink } from '../../core/ui/controls/ScreenLink';
import { LoadFailure } from '../../core/ui/loading/LoadFailure';
import { LoadingPage } from '../../core/ui/loading/LoadingPage';
import { LoadingPart } from '../../core/ui/loading/LoadingPart';
import { formatMinute } from '../../core/ui/texts/dates';
import type { TaskTemplate } from './records';
import { formAddress, useTemplate, useTemplateCategories } from './templates';

/**
 * Since the name is a key of the record, a misspelt field fails to compile. The reader may be left
 * out, in which case String is applied.
 */
type Part = readonly [heading: string, name: keyof TaskTemplate, read?: (value: unknown) => string];

/**
 * Needed for lists and objects: String would turn a budget range into "[object Object]", while
 * this gives {"min":80,"max":160}.
 */
const asJson = (value: unknown) => JSON.stringify(value);

/** What a template of each kind holds, in the order of the page. */
const parts: Record<string, Part[]> = {
  task: [
    ['Titletemplate', 'titleTemplate'],
    ['Descriptiontemplate', 'descriptionTemplate'],
    ['Skills', 'requiredSkills', asJson],
    ['Scope', 'budgetRange', asJson],
    ['Estimated', 'estimatedDays', (days) => `${days} days`],
    ['DeliverContent', 'deliverablesTemplate'],
    ['Receivestandard', 'acceptanceCriteriaTemplate'],
  ],
  skill: [
    ['Titletemplate', 'titleTemplate'],
    ['Description', 'shortDescriptionTemplate'],
    ['', 'targetAudienceTemplate'],
    ['SolveQuestion', 'problemsSolvedTemplate'],
    ['ServiceContent', 'serviceContentTemplate'],
    ['DeliverContent', 'deliverablesTemplate'],
    ['DeliverFormat', 'deliveryFormatTemplate'],
    ['DeliverWay', 'deliveryMethodTemplate'],
    ['Receivestandard', 'acceptanceCriteriaTemplate'],
    ['Failedcondition', 'failureConditionsTemplate'],
    ['Refund', 'refundPolicyTemplate'],
    ['sample', 'examplesTemplate'],
    ['Price', 'priceTemplate', (price) => `US$${price}`],
  ],
};

/**
 * Null, undefined, an empty string, 0 and a list without entries count as empty. An object without
 * keys does not.
 */
const isEmpty = (value: unknown) => !value || (Array.isArray(value) && value.length === 0);

/** One template to read. */
export function TemplateDetail() {
  const { id = '' } = useParams();
  // Keeps the whole state of the query, because the branches below have to tell a first load, a
  // repeated load and a failure apart.
  const { data: template, isFetched, isFetching, error, refetch } = useTemplate(id);
  // A missing template and a forbidden one are answered alike, so the page does not reveal which
  // it was. Other errors get the retry instead.
  const isNotForUser = isNotFound(error) || statusOf(error) === 403;
  // Whatever the template's kind.
  const categories = useTemplateCategories('skill').data ?? [];
  // It stands after the hooks, as it must, and lets a failed load through, since that counts as
  // fetched too.
  if (!isFetched) return <LoadingPage language="en">Loading...</LoadingPage>;
  return (
    <PageMain lang="en" className="flex max-w-3xl flex-col gap-5">
      <ScreenLink to="/templates" className={`${buttonClasses('ghost', 'sm')} -ml-3.5 self-start`}>
        <ArrowLeft aria-hidden="true" className="size-4" />
        Back
      </ScreenLink>
      {template && (
        <TemplateView
          template={template}
          category={categories.find(({ id }) => id === template.category)?.name}
        />
      )}
      {!template && isFetching && <LoadingPart />}
      {!template && !isFetching && isNotForUser && <EmptyState sign="📄" title="templateSave" />}
      {!template && !isFetching && !isNotForUser && (
        <LoadFailure language="en" onRetry={refetch}>
          The template could not be loaded.
        </LoadFailure>
      )}
    </PageMain>
  );
}

/**
 * The category is undefined while the names are loading, after they failed or when the id is not
 * among them. The header then shows the template's own value, and a dash if there is none.
 */
function TemplateView({ template, category }: { template: TaskTemplate; category: string | undefined }) {
  // A missing type becomes an empty string, which has no table and is treated like a skill in the
  // heading and in the link.
  const { name, type = '', description, usageCount = 0 } = template;
  // Tags are drawn apart from the table, as badges, and their heading is left out when there are
  // none.
  const tags = tagsIn(template.tags);
  // A kind without a table yields no rows instead of an error. The name in the filter is the
  // field's and hides the template's own name: for an empty acceptanceCriteriaTemplate the row
  // "Receivestandard" drops out.
  const rows = (parts[type] ?? []).filter(([, name]) => !isEmpty(template[name]));
  return (
    <>
      <header>
        <h1>{type === 'task' ? 'Task Templates' : 'Skillstemplate'} Details</h1>
        <p className="mt-1 text-lg wrap-anywhere">{name}</p>
        <ul className="mt-2 flex flex-wrap gap-x-4 gap-y-1 text-sm text-kv-muted">
          <li>{category || template.category || '-'}</li>
          {template.isPublic && <li>public</li>}
          <li>Use {usageCount} times</li>
          <li>{formatMinute(template.createdAt) || '-'}</li>
        </ul>
      </header>
      {description && <Box title="Template Description">{description}</Box>}
      <Box title="templateContent">
        <dl className="flex flex-col gap-4">
          {rows.map(([heading, name, read = String]) => (
            <div key={name}>
              {heading && <dt className="text-[13px] text-kv-muted">{heading}</dt>}
              <dd>{read(template[name])}</dd>
            </div>
          ))}
        </dl>
        {tags.length > 0 && (
          <div className="mt-4">
            <h3 className="text-[13px] font-normal text-kv-muted">Tag</h3>
            <ul className="mt-1 flex flex-wrap gap-1.5">
              {tags.map((tag) => (
                <li key={tag} className="max-w-full">
                  <Badge>{tag}</Badge>
                </li>
              ))}
            </ul>
          </div>
        )}
      </Box>
      <ScreenLink to={formAddress(template, type !== 'task')} className={`${buttonClasses()} self-start`}>
        Usethistemplate
      </ScreenLink>
    </>
  );
}

/**
 * Template texts are plain strings, so pre-wrap is what keeps their line breaks visible, and long
 * words may break anywhere to stay inside the card. Being a constant declared after its user is no
 * problem, because it is read first when a template is rendered.
 */
const Box = ({ title, children }: { title: string; children: ReactNode }) => (
  <Card as="section">
    <h2 className="text-base">{title}</h2>
    <div className="mt-3 text-sm whitespace-pre-wrap wrap-anywhere">{children}</div>
  </Card>
);
