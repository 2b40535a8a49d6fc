/*
 * A form that renames the computer. What was typed is stored with the time of the read it was
 * typed against, so a newer read makes it void without an effect that copies the saved name into
 * state. A successful save turns the button to "Saved" for a moment.
 */
import { Check } from 'lucide-react';
import { useEffect, useState } from 'react';
import { textIn } from '../../core/session/texts';
import { Button } from '../../core/ui/controls/Button';
import { FieldLabel, Input } from '../../core/ui/controls/fields';
import { type ComputerPartProps, saveAlias } from './computerNode';

interface ComputerAliasProps extends ComputerPartProps {
  saved: string;
  /** When the computer was last read. */
  readAt: number;
}

/** The name of the computer. What was typed counts until the computer is read again. */
export function ComputerAlias({ node, language, change, busy, saved, readAt }: ComputerAliasProps) {
  const t = textIn(language);
  // Time 0 stands for nothing typed yet, which works as long as a real read has another time.
  const [typed, setTyped] = useState({ text: '', readAt: 0 });
  const [isSaved, setSaved] = useState(false);
  // The tick goes after 1.8 s; the cleanup stops the timer if the form is removed earlier.
  useEffect(() => {
    if (!isSaved) return;
    const timer = setTimeout(() => setSaved(false), 1800);
    return () => clearTimeout(timer);
  }, [isSaved]);

  // Text typed while `readAt` is 100 shows as long as it stays 100; when a read makes it 200,
  // `saved` shows instead.
  const alias = typed.readAt === readAt ? typed.text : saved;
  async function save() {
    const isDone = await change({
      // Never blank here: the submit button is disabled for blank text, and a disabled submit
      // button also keeps Enter from submitting the form.
      work: () => saveAlias(node, alias.trim()),
      failure: t('Failed to update device name.', '更新电脑别名失败。'),
    });
    if (isDone) setSaved(true);
  }
  return (
    <form
      className="flex flex-wrap items-end gap-x-3 gap-y-2"
      onSubmit={(event) => {
        // Without this the browser would submit the form itself and load the page anew.
        event.preventDefault();
        void save();
      }}
    >
      <FieldLabel className="min-w-0 flex-1 basis-56">
        {t('Computer alias:', '电脑别名：')}
        <Input
          compact
          maxLength={60}
          value={alias}
          placeholder={t('e.g. Office PC', '例如：公司电脑 / 家里电脑')}
          onChange={(event) => setTyped({ text: event.target.value, readAt })}
        />
      </FieldLabel>
      <Button type="submit" variant="outline" size="sm" disabled={busy || !alias.trim()}>
        {isSaved && <Check aria-hidden="true" className="size-4" />}
        {isSaved ? t('Saved', '已保存') : t('Save name', '保存别名')}
      </Button>
    </form>
  );
}
