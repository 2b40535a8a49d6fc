import { useQuery } from '@tanstack/react-query';
import { useState } from 'react';
import { useParams } from 'react-router';
import { buttonClasses } from '../../core/ui/Button';
import { ScreenLink } from '../../core/ui/ScreenLink';
import { AdminPage } from '../kit/AdminPage';
import { createSaves } from '../kit/createSaves';
import { tellFailedLoad, useFailedLoad } from '../kit/useFailedLoad';
import { WaitingPage } from '../kit/WaitingPage';
import { PackageForm, type PackageFormProps } from './PackageForm';
import { draftOf, newPackage } from './packageDraft';
import { loadPackage, packageKey, packagesPage } from './packages';

const saves = createSaves();

const backToList = (
  <ScreenLink to={packagesPage} className={buttonClasses('outline', 'sm')}>
    返回列表
  </ScreenLink>
);

/** Operators write a package of the skill store, and give it its file. */
export function AdminAgentSkillsStoreDetail() {
  const { id = 'create' } = useParams();
  // It outlives the form: a package that was just created goes on where its author was.
  const [tab, setTab] = useState<PackageFormProps['tab']>('basic');
  const form = { tab, onTab: setTab, saves };

  if (id !== 'create') return <StoredPackage key={id} id={id} form={form} />;
  return (
    <AdminPage title="🤖 创建 Agent Skills" actions={backToList}>
      <PackageForm initial={newPackage} {...form} />
    </AdminPage>
  );
}

interface StoredPackageProps {
  id: string;
  form: Pick<PackageFormProps, 'tab' | 'onTab' | 'saves'>;
}

/** What is stored is never replaced by the values of a new package: without it there is no form. */
function StoredPackage({ id, form }: StoredPackageProps) {
  const { data, error, isFetchedAfterMount } = useQuery({
    queryKey: packageKey(id, 'record'),
    async queryFn() {
      await saves.ended();
      return draftOf(await loadPackage(id));
    },
  });
  useFailedLoad(error, (cause) => tellFailedLoad(cause, '加载详情失败'));

  if (!isFetchedAfterMount) return <WaitingPage />;
  return (
    <AdminPage title="🤖 编辑 Agent Skills" actions={backToList}>
      {data && <PackageForm id={id} initial={data} {...form} />}
    </AdminPage>
  );
}
