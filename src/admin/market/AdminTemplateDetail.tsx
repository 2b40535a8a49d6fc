/*
 * Puts the template named in the address on a correction page, with sentTemplate shaping what is
 * saved; the key starts form and editing state afresh when the id changes.
 */
import { useParams } from 'react-router';
import { CorrectionPage } from './CorrectionPage';
import { TemplateFields } from './TemplateFields';
import { sentTemplate } from './templates';

/** One template with all its texts, which operators correct. */
export function AdminTemplateDetail() {
  const { id = '' } = useParams();
  return (
    <CorrectionPage
      key={id}
      noun="模板"
      folder="/templates"
      id={id}
      prepare={sentTemplate}
      nameOf={({ name }) => name}
    >
      {({ record, ...form }) => <TemplateFields template={record} {...form} />}
    </CorrectionPage>
  );
}
