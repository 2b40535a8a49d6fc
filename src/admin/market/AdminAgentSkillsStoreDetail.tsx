import { useState } from 'react';
import { useParams } from 'react-router';
import { PackageForm, type PackageFormProps } from './PackageForm';

/** Operators write a package of the skill store, and give it its file. */
export function AdminAgentSkillsStoreDetail() {
  const { id = 'create' } = useParams();
  // It outlives the form: a package that was just created goes on where its author was.
  const [tab, setTab] = useState<PackageFormProps['tab']>('basic');
  return <PackageForm key={id} id={id === 'create' ? undefined : id} tab={tab} onTab={setTab} />;
}
