import { isRecord, type Raw } from '../../core/records';
import { pageText } from '../../core/session/texts';
import type { Field } from '../../core/ui/controls/FieldTable';

/** What the question about a field calls it and its values, and whether they are numbers, which may have to be there. */
export type FieldName = Pick<Field, 'label' | 'options' | 'kind' | 'required' | 'autoComplete'>;

/** A field that an operator has changed, with what stood there before. */
export interface Edit extends FieldName {
  value: unknown;
  before: unknown;
}

const flat = (value: unknown) =>
  typeof value === 'object' && value !== null ? JSON.stringify(value) : String(value ?? '');

/** Whether two values mean the same: a number that was typed is a text, and "12.50" comes back as 12.5. */
function meansSame(one: unknown, other: unknown, kind?: Field['kind']) {
  const isNumber = kind === 'money' || kind === 'number';
  const plain = (value: unknown) => (isNumber && Number(value)) || flat(value);
  return plain(one) === plain(other);
}

/** The edits of fields that somebody else has changed, too, each in another way. */
export const clashesOf = (edits: [name: string, edit: Edit][], now: Raw) =>
  edits.filter(
    ([name, { value, before, kind }]) =>
      !meansSame(now[name], before, kind) && !meansSame(now[name], value, kind),
  );

function read(value: unknown, options: Field['options'] = []): string {
  const chosen = options.find(([option]) => meansSame(option, value));
  if (chosen) return chosen[1];
  if (typeof value === 'boolean') return value ? pageText('Yes', '是') : pageText('No', '否');
  if (Array.isArray(value)) return value.map((one) => read(one).replaceAll('\n', ' · ')).join('\n');
  if (!isRecord(value)) return String(value ?? '');
  const parts = Object.entries(value).map(([name, part]) => `${name}: ${read(part)}`);
  return parts.join('\n');
}

/** The lines between the first and the last that differ from those before. */
function newLines(text: string, before: string) {
  const [lines, old] = [text.split('\n'), before.split('\n')];
  const shorter = Math.min(lines.length, old.length);
  let start = 0;
  while (start < shorter && lines[start] === old[start]) start += 1;
  let end = 0;
  while (end < shorter - start && lines.at(-1 - end) === old.at(-1 - end)) end += 1;
  const left = lines.slice(start, lines.length - end).join('\n');
  return left.trim() || pageText('(nothing)', '（无）');
}

/** Shows both versions of what two people have changed. */
export const clashText = (clashes: [name: string, edit: Edit][], now: Raw) =>
  [
    pageText('Somebody else has changed this meanwhile:', '您编辑期间，其他人也修改了以下内容：'),
    ...clashes.map(([name, { label = name, options, value, before }]) => {
      const versionOf = (name: string, version: unknown) => {
        // Of a list everything is shown: what has gone from it is a change, too.
        const text = newLines(read(version, options), Array.isArray(version) ? '' : read(before, options));
        return `${name}:${text.includes('\n') ? '\n' : ' '}${text}`;
      };
      return [
        label,
        versionOf(pageText('Now', '现在'), now[name]),
        versionOf(pageText('Yours', '您的'), value),
      ].join('\n');
    }),
  ].join('\n\n');
