/*
 * Lets the user switch between English and Simplified Chinese. Each choice goes to the session's
 * changeLanguage, and an error from the same hook is shown below the select.
 */
import { useLanguage, useText } from '../../core/session/language';
import type { Language } from '../../core/session/texts';
import { Card } from '../../core/ui/controls/Card';
import { FieldLabel, Select } from '../../core/ui/controls/fields';
import { Notice } from '../../core/ui/controls/Notice';

export function LanguageChoice() {
  // The select displays this language, not the last click, so a choice shows once the hook has
  // taken it over. The option values must be valid Language codes, as the cast doesn't check them.
  const { language, changeLanguage, error } = useLanguage();
  const t = useText();
  return (
    <Card as="section" className="flex max-w-3xl flex-col gap-5">
      <h2>{t('Language', '语言')}</h2>
      <FieldLabel>
        {t('Display language', '显示语言')}
        <Select
          value={language}
          onChange={(event) => void changeLanguage(event.target.value as Language)}
          className="max-w-80"
        >
          <option value="en">English</option>
          <option value="zh">简体中文</option>
        </Select>
      </FieldLabel>
      {error && <Notice>{error}</Notice>}
    </Card>
  );
}
