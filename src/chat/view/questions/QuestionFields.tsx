/*
 * Draws one question as radio buttons or checkboxes, with a text field for a free answer. It holds
 * no answer itself: each change goes out through `onChange` as a whole new `Answer`, made by
 * `choose` or `write`, and comes back as a prop. The second argument tells a deliberate press from
 * a mere step with the arrow keys, and the caller may move on after a press.
 */
import { useId, useRef } from 'react';
import { Textarea } from '../../../core/ui/controls/fields';
import { mergeClasses } from '../../../core/ui/controls/mergeClasses';
import { isWriting } from '../../../core/ui/focus/isWriting';
import { type Answer, choose, type Question, write } from '../../model/questions';
import { useChatText } from '../openChat';

interface QuestionFieldsProps {
  question: Question;
  answer: Answer;
  disabled: boolean;
  /** `isChoice`: an option was pressed, not merely reached with the arrow keys. */
  onChange: (answer: Answer, isChoice: boolean) => void;
}

/** The options of a question and the field for an answer of one's own. */
export function QuestionFields({ question, answer, disabled, onChange }: QuestionFieldsProps) {
  const t = useChatText();
  // Radio buttons with one name form a group for the arrow keys; a generated name keeps it apart
  // from other groups on the page.
  const name = useId();
  const isStepping = useRef(false);
  const { options, multiSelect } = question;
  // A question without options is answered in the text field alone, whatever `isOther` says.
  const hasOptions = options.length > 0;
  return (
    <fieldset disabled={disabled} className="space-y-2 disabled:opacity-60">
      {options.map(({ label, description }) => {
        // An option is known by its label alone, here and as the key, so labels must differ within
        // a question.
        const isChosen = answer.chosen.includes(label);
        return (
          <label key={label} className={optionLook(isChosen)}>
            <input
              type={multiSelect ? 'checkbox' : 'radio'}
              name={name}
              checked={isChosen}
              onKeyDown={(event) => {
                // An arrow key moves the choice along a radio group and fires `change` before the
                // key is released. The flag lets that `change` be told from a click.
                isStepping.current = event.key.startsWith('Arrow');
                // A radio button that the arrows have already checked fires no `change` when
                // pressed again. Space and Enter therefore report the choice themselves, or the
                // keyboard could not confirm it.
                if (multiSelect || ![' ', 'Enter'].includes(event.key)) return;
                // Keeps the browser from handling the same key press as well.
                event.preventDefault();
                onChange(choose(question, answer, label), true);
              }}
              onKeyUp={() => {
                // From here on a `change` is a press again.
                isStepping.current = false;
              }}
              onChange={() => onChange(choose(question, answer, label), !isStepping.current)}
              className="mt-[3px] outline-none"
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
            className="mt-[3px] outline-none"
          />
          <span className="font-medium text-kv-ink">{t('Other answer', '输入其他答案')}</span>
        </label>
      )}
      {(!hasOptions || answer.isOtherOpen) && (
        <Textarea
          autoFocus={!isWriting()}
          aria-label={t('Other / Your answer', '其他 / 自由输入')}
          maxLength={4096}
          rows={2}
          value={answer.other}
          onChange={({ target }) => onChange(write(question, answer, target.value), false)}
          // The browser itself only brings the first line into view.
          onFocus={({ currentTarget }) => currentTarget.scrollIntoView({ block: 'nearest' })}
          className="min-h-16 scroll-mb-2"
        />
      )}
    </fieldset>
  );
}

const optionLook = (isChosen: boolean) =>
  mergeClasses(
    'flex cursor-pointer items-start gap-3 rounded-2xl border px-3.5 py-2.5 transition-colors',
    // Where colours are forced, a ring is not drawn.
    'has-focus-visible:outline-2 has-focus-visible:outline-kv-ink',
    isChosen ? 'border-kv-ink bg-kv-soft' : 'border-kv-line hover:bg-kv-soft',
  );
