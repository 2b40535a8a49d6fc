/*
 * Lays out one catalogue item before it is chosen: its title in both languages, the summary, three
 * lists and the buttons. It keeps no state and sends nothing; everything is worked out from the
 * item and the assistant's present state on each render. The choice is left to the caller through
 * `onChoose`, and its progress comes back as `busy`.
 */
import { X } from 'lucide-react';
import type { Ref } from 'react';
import { useChatText, useOpenChat } from '../../chat/view/openChat';
import { Button, IconButton } from '../../core/ui/controls/Button';
import { Card } from '../../core/ui/controls/Card';
import { hasOccupation, type OccupationCatalogItem, type OccupationState } from './occupation';

export interface OccupationPreviewProps {
  /**
   * Handed on to the card, so that the caller can reach its element.
   */
  ref?: Ref<HTMLDivElement>;
  item: OccupationCatalogItem;
  /**
   * What the assistant has now, not what the item would bring. It decides which skills are marked
   * as installed and whether the note about switching appears.
   */
  state: OccupationState;
  /** A choice is on its way. */
  busy: boolean;
  /**
   * Called by the cross and by Cancel alike; neither is disabled while a choice is on its way.
   */
  onClose: () => void;
  onChoose: () => void;
}

/** What an occupation brings along, before somebody chooses it. */
export function OccupationPreview({ ref, item, state, busy, onClose, onChoose }: OccupationPreviewProps) {
  const t = useChatText();
  // The lists are arrays, which `t` is not used for here, so the language picks them directly;
  // anything but "zh" gets the English ones.
  const { language } = useOpenChat().channel;
  const { skillSlugs } = item;
  // The progress belongs to the present occupation, so a skill that both occupations share is
  // shown as installed. Without progress the set is empty, and each skill reads as one still to be
  // installed.
  const installed = new Set(
    state.skillProgress?.items.filter((skill) => skill.state === 'installed').map(({ slug }) => slug),
  );
  // Deliverables stop at four and red lines at three, so six deliverables show the first four;
  // skills are listed in full, to match the number in their title. Titles and lines also serve as
  // React keys, so they have to differ within their list.
  const lists = [
    {
      title: t('Default deliverables', '默认专业交付物'),
      lines: (language === 'zh' ? item.deliverablesZh : item.deliverablesEn).slice(0, 4),
    },
    {
      title: t('Industry red lines', '行业红线与合规底线'),
      lines: (language === 'zh' ? item.redLinesZh : item.redLinesEn).slice(0, 3),
    },
    {
      title: t(
        `Official skills to equip in background (${skillSlugs.length})`,
        `选定后将在后台自动装入的官方技能（${skillSlugs.length} 个）`,
      ),
      lines: skillSlugs.map((slug) =>
        installed.has(slug)
          ? t(`${slug} (installed)`, `${slug} （已安装）`)
          : t(`${slug} (auto-install)`, `${slug} （自动安装）`),
      ),
    },
  ];
  // The second title line passes its texts in reverse order to get the other language. The note
  // about switching needs an occupation with another slug; one that the owner described has no
  // slug, so it gets the note for each item.
  return (
    <Card ref={ref} tone="soft" className="col-span-full flex flex-col gap-4">
      <div className="flex items-start justify-between gap-4">
        <div className="min-w-0">
          <h4 className="text-[17px] font-semibold wrap-anywhere">{t(item.titleEn, item.titleZh)}</h4>
          <p className="text-kv-muted">{t(item.titleZh, item.titleEn)}</p>
        </div>
        <IconButton label={t('Close', '关闭')} size={36} onClick={onClose}>
          <X aria-hidden="true" className="size-4" />
        </IconButton>
      </div>
      <p className="max-w-[75ch] text-kv-body">{t(item.summaryEn, item.summaryZh)}</p>
      <div className="grid gap-4 md:grid-cols-3">
        {lists.map(({ title, lines }) => (
          <div key={title}>
            <h5 className="font-medium">{title}</h5>
            <ul className="mt-1.5 flex list-disc flex-col gap-1 pl-5 text-[13px] text-kv-body">
              {lines.map((line) => (
                <li key={line} className="wrap-anywhere">
                  {line}
                </li>
              ))}
            </ul>
          </div>
        ))}
      </div>
      {hasOccupation(state) && item.slug !== state.selection.occupationSlug && (
        <p className="max-w-[75ch] text-[13px] text-kv-muted">
          {t(
            'Switching replaces your work standards, deliverables, red lines, and coaching plan. Previously installed skills are kept (you can uninstall any under Settings → Skills) and prior role lessons are archived.',
            '切换职业后，工作标准、交付格式、行业红线与调教教案将完整替换为新职业；旧职业经验自动归档，已安装的技能会保留（如需清理可前往「设置 → 技能」）。',
          )}
        </p>
      )}
      <div className="flex flex-wrap justify-end gap-2">
        <Button variant="secondary" size="sm" onClick={onClose}>
          {t('Cancel', '取消')}
        </Button>
        <Button size="sm" loading={busy} disabled={busy} onClick={onChoose}>
          {t('Set as my occupation', '设为我的职业')}
        </Button>
      </div>
    </Card>
  );
}
