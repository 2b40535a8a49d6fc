import { idOf, isRecord, listOf, textOf, toggled } from '../../core/records';
import type { Text } from '../../core/session/texts';

export type Question = {
  questionId: string;
  /** A short title. */
  header: string;
  question: string;
  options: readonly { label: string; description: string }[];
  multiSelect: boolean;
  /** A free answer is allowed besides the options. */
  isOther: boolean;
};

/** The questions that a run asks at one time. */
export type QuestionSet = {
  id: string;
  status: string;
  /** The owner may answer now. */
  answerable: boolean;
  /** An answer was sent and isn't confirmed yet. */
  submitting: boolean;
  skipped: boolean;
  answers: ReadonlyMap<string, readonly string[]>;
  questions: readonly Question[];
};

const textsOf = (value: unknown) => listOf(value).flatMap((item) => textOf(item) ?? []);

function readQuestion(raw: unknown): Question[] {
  const questionId = isRecord(raw) && idOf(raw.questionId);
  if (!isRecord(raw) || !questionId) return [];
  return [
    {
      questionId,
      header: textOf(raw.header) ?? '',
      question: textOf(raw.question) ?? '',
      options: listOf(raw.options).flatMap((option) => {
        const label = isRecord(option) && textOf(option.label);
        return isRecord(option) && label ? [{ label, description: textOf(option.description) ?? '' }] : [];
      }),
      multiSelect: raw.multiSelect === true,
      isOther: raw.isOther === true,
    },
  ];
}

export function readQuestionSet(raw: unknown): QuestionSet[] {
  const id = isRecord(raw) && idOf(raw.id);
  if (!isRecord(raw) || !id) return [];
  const answers = Object.entries(isRecord(raw.answers) ? raw.answers : {});
  return [
    {
      id,
      status: textOf(raw.status) ?? '',
      answerable: raw.answerable === true,
      submitting: raw.submitting === true,
      skipped: raw.skipped === true,
      answers: new Map(answers.map(([questionId, given]) => [questionId, textsOf(given)])),
      questions: listOf(raw.questions).flatMap(readQuestion),
    },
  ];
}

export const isAwaitingAnswer = ({ status, answerable }: QuestionSet) => status === 'pending' && answerable;

/** Where a set of questions stands. `isActive`: its run is at work. */
export function setStateText(set: QuestionSet, isActive: boolean, t: Text): string {
  if (set.status === 'expired') return t('Expired', '已过期');
  if (set.status === 'cancelled') return set.skipped ? t('Skipped', '已跳过') : t('Cancelled', '已取消');
  if (set.status === 'answered') return t('Answered', '已回答');
  if (!set.answerable || !isActive) return t('Status needs confirmation', '状态待确认');
  if (set.submitting) return t('Awaiting confirmation', '等待确认');
  return t('Waiting for your answer', '等待你回答');
}

/** What the user has chosen and written for one question. */
export type Answer = { chosen: readonly string[]; other: string; isOtherOpen: boolean };

export const noAnswer: Answer = { chosen: [], other: '', isOtherOpen: false };

export function answerTexts({ chosen, other }: Answer): string[] {
  const text = other.trim();
  return text ? [...chosen, text] : [...chosen];
}

export function isAnswered({ multiSelect }: Question, answer: Answer = noAnswer): boolean {
  const { length } = answerTexts(answer);
  return multiSelect ? length > 0 : length === 1;
}

/** The answer after a press on an option: one of several, or the only one. */
export function choose({ multiSelect }: Question, answer: Answer, label: string): Answer {
  if (!multiSelect) return { ...noAnswer, chosen: [label] };
  return { ...answer, chosen: toggled(answer.chosen, label) };
}

/** The answer after typing: where one answer counts, the text takes the place of the option. */
export const write = ({ multiSelect }: Question, answer: Answer, other: string): Answer => ({
  ...answer,
  other,
  chosen: multiSelect ? answer.chosen : [],
});
