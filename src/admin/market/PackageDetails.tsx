/*
 * Shows a package read-only in a modal: basic data, usage figures, texts, tags and its ZIP file.
 * The query result is passed in, and Loaded gives its data to Details once it is there. Nothing is
 * changed here; the edit button navigates to the package's own page, and the download button works
 * by itself.
 */
import type { UseQueryResult } from '@tanstack/react-query';
import { useNavigate } from 'react-router';
import { path } from '../../core/api/path';
import { tagsIn } from '../../core/records';
import { Button } from '../../core/ui/controls/Button';
import { Badge } from '../../core/ui/controls/Card';
import { DetailRows } from '../../core/ui/controls/DetailRows';
import { DialogActions, Modal } from '../../core/ui/dialogs/Dialog';
import { FormSection } from '../kit/FormSection';
import { Loaded } from '../kit/Loaded';
import { labelIn } from '../kit/labelIn';
import { DownloadButton } from './DownloadButton';
import {
  type AdminPackage,
  adminPackageCategoryLabels,
  adminPackageStatusLabels,
  type loadAdminPackageDetail,
  packagesPage,
  packageTones,
  priceOf,
  ratingWithCount,
} from './packages';

/**
 * A status missing from the label table is returned as plain text without a badge. Object.hasOwn
 * looks at the table's own keys only, so a value such as "toString", which objects inherit,
 * doesn't count as known.
 */
export const PackageStatus = ({ status = '' }: { status: string | undefined }) =>
  Object.hasOwn(adminPackageStatusLabels, status) ? (
    <Badge tone={packageTones[status]}>{labelIn(adminPackageStatusLabels, status)}</Badge>
  ) : (
    status
  );

/**
 * Derived from the loader, so record and stats keep the shape that loadAdminPackageDetail resolves
 * to.
 */
type LoadedPackage = Awaited<ReturnType<typeof loadAdminPackageDetail>>;

interface PackageDetailsProps {
  /**
   * Known before the query answers, whereas the record's name is not; until then the modal has a
   * general title and the edit button is disabled.
   */
  id: AdminPackage['id'];
  of: UseQueryResult<LoadedPackage>;
  onClose: () => void;
}

/** A package with its figures. */
export function PackageDetails({ id, of, onClose }: PackageDetailsProps) {
  const navigate = useNavigate();

  return (
    <Modal
      title={of.data?.record.name || 'Agent Skills 详情'}
      closeLabel="关闭详情"
      size="lg"
      onClose={onClose}
    >
      <Loaded of={of} missing="Agent Skills 不存在">
        {(loaded) => <Details {...loaded} />}
      </Loaded>
      <DialogActions>
        <Button variant="outline" onClick={onClose}>
          关闭
        </Button>
        <Button disabled={!of.data} onClick={() => navigate(packagesPage + path`/${id}`)}>
          编辑
        </Button>
      </DialogActions>
    </Modal>
  );
}

/**
 * Figures that are null or undefined count as 0. Empty texts and an empty tag list keep their
 * section headings, while their paragraphs are hidden by the "empty:hidden" class.
 */
function Details({ record, stats }: LoadedPackage) {
  // Only the plain fields are taken out here; priceOf needs the whole record. The tags go through
  // tagsIn before they are listed, and each tag is its own React key.
  const { id, icon, category, status, shortDescription, description, tags, zipName } = record;
  return (
    <div className="mt-3 flex flex-col gap-4 text-sm">
      <div className="grid gap-4 sm:grid-cols-2">
        <FormSection title="基本信息">
          <DetailRows
            rows={[
              ['图标', icon || '🤖'],
              ['分类', labelIn(adminPackageCategoryLabels, category)],
              ['价格', priceOf(record)],
              ['状态', <PackageStatus key="status" status={status} />],
            ]}
          />
        </FormSection>
        <FormSection title="统计信息">
          <DetailRows
            rows={[
              ['安装量', stats.installCount ?? 0],
              ['浏览量', stats.viewCount ?? 0],
              ['收藏数', stats.favoriteCount ?? 0],
              ['下载量', stats.downloadCount ?? 0],
              ['评分', ratingWithCount(stats, '人')],
              ['评论数', stats.reviewCount ?? 0],
            ]}
          />
        </FormSection>
      </div>
      <FormSection title="描述信息">
        <p className="font-medium wrap-anywhere empty:hidden">{shortDescription}</p>
        <p className="wrap-anywhere whitespace-pre-wrap empty:hidden">{description}</p>
      </FormSection>
      <FormSection title="标签">
        <p className="flex flex-wrap gap-1.5 empty:hidden">
          {tagsIn(tags).map((tag) => (
            <Badge key={tag}>{tag}</Badge>
          ))}
        </p>
      </FormSection>
      <FormSection title="ZIP 文件" aside={<DownloadButton id={id} zipName={zipName} />}>
        <DetailRows rows={[['文件名', zipName]]} />
      </FormSection>
    </div>
  );
}
