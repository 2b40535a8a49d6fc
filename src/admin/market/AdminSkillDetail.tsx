/*
 * Takes the listing's id from the address and leaves loading, saving and deleting to
 * `CorrectionPage`, which passes its form to `SkillFields`.
 */
import { useParams } from 'react-router';
import { path } from '../../core/api/path';
import { buttonClasses } from '../../core/ui/controls/Button';
import { ScreenLink } from '../../core/ui/controls/ScreenLink';
import type { SkillListing } from '../../market/skills/records';
import { CorrectionPage } from './CorrectionPage';
import { SkillFields } from './SkillFields';

/** One skill listing with all its texts, which operators correct. */
export function AdminSkillDetail() {
  const { id = '' } = useParams();
  // The `key` makes another id start with a fresh page, so no state passes from one listing to the
  // next.
  return (
    <CorrectionPage
      key={id}
      noun="技能"
      folder="/skills"
      id={id}
      nameOf={({ title }: SkillListing) => title}
      link={
        <ScreenLink to={path`/skills/${id}`} target="_blank" className={buttonClasses('outline', 'sm')}>
          查看前台页面
        </ScreenLink>
      }
    >
      {(form) => <SkillFields {...form} />}
    </CorrectionPage>
  );
}
