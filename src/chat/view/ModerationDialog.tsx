/*
 * Shows a warning or a suspension in a modal dialog that is closed by its buttons. The notice
 * comes as raw data, so its texts pass through `textOf`, and title and message fall back to
 * built-in wording in the reader's language. A suspension adds a box with the reason and the end.
 * The policy link is chosen by `policyAddress`, which goes from the most specific address to a
 * page of the product site.
 */
import { ExternalLink, ShieldAlert, TriangleAlert } from 'lucide-react';
import { productSite } from '../../config';
import { safeLinkHref } from '../../core/links';
import { isRecord, type Raw, textOf } from '../../core/records';
import { type Language, textIn } from '../../core/session/texts';
import { Button } from '../../core/ui/controls/Button';
import { mergeClasses } from '../../core/ui/controls/mergeClasses';
import { DialogActions, Modal } from '../../core/ui/dialogs/Dialog';
import { formatDateTime } from '../../core/ui/texts/dates';

interface ModerationDialogProps {
  /** What the platform says about it. */
  notice: Raw;
  /** The account is suspended: closing the dialog signs out. */
  suspended: boolean;
  /**
   * Passed in rather than read from the open chat, so the dialog can also stand where no chat is
   * open.
   */
  language: Language;
  /**
   * The dialog itself signs nobody out. For a suspension the caller has to do so in this callback,
   * as the button promises it.
   */
  onClose: () => void;
}

/** The platform objects to what the user sent. */
export function ModerationDialog({ notice, suspended, language, onClose }: ModerationDialogProps) {
  const t = textIn(language);
  // The capital letter matters: JSX takes a lowercase name for an HTML tag and not for this
  // variable.
  const Icon = suspended ? ShieldAlert : TriangleAlert;
  // Both branches must have the same three keys, since the markup below reads them without asking
  // which case it is.
  const texts = suspended
    ? {
        title: t('Account temporarily suspended', '账号已临时暂停'),
        message: t(
          'Your account has been suspended for violating the Kovalo Acceptable Use Policy.',
          '由于违反 Kovalo 使用准则，当前账号已被暂停使用。',
        ),
        close: t('Acknowledge & Sign out', '我已知晓并退出登录'),
      }
    : {
        title: t('Acceptable Use Warning', '内容合规提醒（注意封号风险）'),
        message: t(
          'Your message may violate the Kovalo Acceptable Use Policy. Repeated violations may lead to suspension or ban.',
          '系统检测到本次内容可能违反 Kovalo 使用准则，继续或反复违规可能导致账号暂停或封禁。',
        ),
        close: t('I understand', '我已知晓'),
      };
  // Without a category the whole line is left out, label included.
  const category = textOf(notice.categoryLabel);
  return (
    <Modal
      size="sm"
      dismiss="buttons"
      onClose={onClose}
      title={
        <span className="flex flex-col gap-4">
          <span
            className={mergeClasses(
              'flex size-12 items-center justify-center rounded-full',
              suspended ? 'bg-kv-err-bg text-kv-err' : 'bg-kv-warn-bg text-kv-warn',
            )}
          >
            <Icon aria-hidden="true" className="size-6" />
          </span>
          {textOf(notice.title) || texts.title}
        </span>
      }
    >
      <div className="space-y-3 text-[15px] wrap-anywhere text-kv-body">
        {category && (
          <p className="text-sm font-medium text-kv-ink">
            {t('Detected category: ', '检测类别：')}
            {category}
          </p>
        )}
        <p className="whitespace-pre-line">{textOf(notice.message) || texts.message}</p>
        {suspended && <Suspension notice={notice} language={language} />}
        <a
          href={policyAddress(notice, language)}
          target="_blank"
          rel="noopener noreferrer"
          className="kovalo-reach inline-flex items-center gap-1.5 text-sm text-kv-accent underline underline-offset-4"
        >
          {t('Read Acceptable Use Policy', '查看《Kovalo 使用准则》')}
          <ExternalLink aria-hidden="true" className="size-3.5" />
        </a>
      </div>
      <DialogActions>
        <Button autoFocus size="sm" onClick={onClose}>
          {texts.close}
        </Button>
      </DialogActions>
    </Modal>
  );
}

function Suspension({ notice, language }: { notice: Raw; language: Language }) {
  const t = textIn(language);
  const reason = textOf(notice.reason);
  // Permanent wins over a date: `permanent: true` with a `banUntil` in 2030 still reads as
  // permanent. Only the boolean counts, not the text "true". Otherwise the formatted date is
  // shown, and where formatting yields nothing, the text about automatic expiry.
  const end =
    notice.permanent === true
      ? t('Permanent (contact support to appeal)', '永久封禁（如有疑问请邮件申诉）')
      : formatDateTime(textOf(notice.banUntil), language) || t('Automatic upon expiry', '到期自动恢复');
  return (
    <div className="space-y-1 rounded-2xl bg-kv-soft px-4 py-3 text-sm">
      {reason && (
        <p>
          {t('Reason: ', '原因：')}
          {reason}
        </p>
      )}
      <p>
        {t('Suspension ends: ', '解冻时间：')}
        {end}
      </p>
    </div>
  );
}

/**
 * The `Record` type makes the compiler ask for a page whenever a language is added, so the last
 * fallback of `policyAddress` has an address for each one.
 */
const policyPages: Record<Language, string> = {
  en: `${productSite}/acceptable-use/`,
  zh: `${productSite}/zh/acceptable-use/`,
};

function policyAddress({ policyUrls, policyUrl }: Raw, language: Language) {
  // The field may be missing or something other than a record; then there is no address for the
  // language and the next choice is tried.
  const own = isRecord(policyUrls) ? policyUrls[language] : undefined;
  // Addresses from the notice go through `safeLinkHref` before they reach the link, and a refused
  // one counts as absent. With only an English entry and a `policyUrl`, a Chinese reader gets the
  // `policyUrl`; if that is a `javascript:` address, the built-in Chinese page.
  return safeLinkHref(own) ?? safeLinkHref(policyUrl) ?? policyPages[language];
}
