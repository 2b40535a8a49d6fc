/*
 * Shows the details of one achievement in a modal: sign, name, description, category, rewards and
 * the day it was earned. Everything comes from the achievement passed in, so opening it loads
 * nothing. It holds no open state either: the parent mounts it to open it and has to unmount it in
 * onClose.
 */
import { useLanguage, useText } from '../../core/session/language';
import { Button } from '../../core/ui/controls/Button';
import { DialogTitle, Modal } from '../../core/ui/dialogs/Dialog';
import { ValueRow } from '../ValueRow';
import { AchievementIcon } from './AchievementCard';
import { categoryOf } from './achievementCategories';
import { type Achievement, earnedOn } from './achievements';

/**
 * Ties the modal to its heading through labelledBy. The id is fixed, so two of these dialogs must
 * not be on the page at once.
 */
const titleId = 'kovalo-achievement-title';

interface AchievementDialogProps {
  achievement: Achievement;
  onClose: () => void;
}

export function AchievementDialog({ achievement, onClose }: AchievementDialogProps) {
  const t = useText();
  const { language } = useLanguage();
  // A missing reward counts as 0, with different results below: the experience row stays and reads
  // "+0 EXP", while the credit score row is left out.
  const { name, description, category, expReward = 0, creditReward = 0 } = achievement;
  // The achievement carries just the key of its category; the text pair and the icon are looked
  // up. Icon needs its capital letter, or JSX would take it for an HTML tag.
  const { name: categoryName, Icon } = categoryOf(category);
  return (
    <Modal labelledBy={titleId} dismiss="buttons" onClose={onClose} className="sm:max-w-[440px]">
      <AchievementIcon achievement={achievement} className="mx-auto mt-2 size-24 text-5xl" />
      <DialogTitle id={titleId} className="mt-5 text-center wrap-anywhere">
        {name}
      </DialogTitle>
      <p className="mt-1 text-center text-kv-body">{description}</p>
      <dl className="mt-5 divide-y divide-kv-hair border-y border-kv-hair text-sm">
        <ValueRow label={t('Category', '分类')}>
          <Icon aria-hidden="true" className="mr-1.5 inline size-4 align-[-3px] text-kv-muted" />
          {t(...categoryName)}
        </ValueRow>
        <ValueRow label={t('Reward', '奖励')}>+{expReward} EXP</ValueRow>
        {creditReward > 0 && (
          <ValueRow label={t('Credit score reward', '信用分奖励')}>+{creditReward}</ValueRow>
        )}
        <ValueRow label={t('Earned on', '获得时间')}>{earnedOn(achievement, language)}</ValueRow>
      </dl>
      <Button variant="secondary" size="lg" onClick={onClose} className="mt-6 w-full">
        {t('Close', '关闭')}
      </Button>
    </Modal>
  );
}
