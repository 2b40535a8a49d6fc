import { useId } from 'react';
import type { Text } from '../../../core/session/language';
import { Textarea } from '../../../core/ui/fields';
import { mergeClasses } from '../../../core/ui/mergeClasses';
import { type Answer, choose, type Question, write } from './questionRules';

interface QuestionFieldsProps {
  question: Question;
  answer: Answer;
  disabled: boolean;
  /** `isChoice`: an option was pressed. */
  onChange: (answer: Answer, isChoice: boolean) => void;
  t: Text;
}

/** The options of a question and the field for an answer of one's own. */
export function QuestionFields({ question, answer, disabled, onChange, t }: QuestionFieldsProps) {
  const name = useId();
  const { options, multiSelect } = question;
  const hasOptions = options.length > 0;
  return (
    <fieldset disabled={disabled} className="space-y-2 disabled:opacity-60">
      {options.map(({ label, description }) => {
        const isChosen = answer.chosen.includes(label);
        return (
          <label key={label} className={optionLook(isChosen)}>
            <input
              type={multiSelect ? 'checkbox' : 'radio'}
              name={name}
              checked={isChosen}
              onChange={() => onChange(choose(question, answer, label), true)}
              className="mt-[3px] size-4 shrink-0 accent-kv-ink outline-none"
            />
            <span className="min-w-0 wrap-anywhere">
              <span className="block font-medium text-kv-ink">{label}</span>
              {description && <span className="block text-[13px] text-kv-muted">{description}</span>}
            </span>
          </label>
        );
      })}
      {hasOptions && question.isOther && (
        <label className={optionLook(answer.isOtherOpen)}>
          <input
            type="checkbox"
            checked={answer.isOtherOpen}
            onChange={({ target }) => onChange({ ...answer, isOtherOpen: target.checked, other: '' }, false)}
            className="mt-[3px] size-4 shrink-0 accent-kv-ink outline-none"
          />
          {t('Other answer', '输入其他答案')}
        </label>
      )}
      {(!hasOptions || answer.isOtherOpen) && (
        <Textarea
          autoFocus
          aria-label={t('Other / Your answer', '其他 / 自由输入')}
          maxLength={4096}
          rows={2}
          value={answer.other}
          onChange={({ target }) => onChange(write(question, answer, target.value), false)}
          className="min-h-16"
        />
      )}
    </fieldset>
  );
}

const optionLook = (isChosen: boolean) =>
  mergeClasses(
    'flex cursor-pointer items-start gap-3 rounded-2xl border px-3.5 py-2.5 transition-colors',
    'has-focus-visible:ring-2 has-focus-visible:ring-kv-ink',
    isChosen ? 'border-kv-ink bg-kv-soft' : 'border-kv-line hover:bg-kv-soft',
  );
