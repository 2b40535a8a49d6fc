import { type FormEvent, useId, useRef, useState } from 'react';
import { Button, buttonClasses, IconButton } from '../../core/ui/Button';
import { Card } from '../../core/ui/Card';
import { type Field, FieldTable } from '../../core/ui/FieldTable';
import { Input } from '../../core/ui/fields';
import { ScreenLink } from '../../core/ui/ScreenLink';
import { filterOptions, type TaskFilter } from './taskList';

const field = (name: keyof TaskFilter, label: string): Field<keyof TaskFilter> => ({
  name,
  label,
  kind: 'select',
  options: filterOptions[name],
});

const fields = [
  field('type', 'TasksCategory'),
  field('difficulty', 'DifficultyLevel'),
  field('status', 'TasksStatus'),
  field('sort', 'Sort By'),
];

interface TaskSearchProps {
  text: string;
  onType: (text: string) => void;
  /** Looks for these words among the tasks of this moment. */
  onSearch: (text: string) => void;
  /** The tasks are on their way. */
  busy: boolean;
  filter: TaskFilter;
  onFilter: (changes: Partial<TaskFilter>) => void;
}

/** The search of the task list, with its filters behind a button. */
export function TaskSearch({ text, onType, onSearch, busy, filter, onFilter }: TaskSearchProps) {
  const [isOpen, setOpen] = useState(false);
  const box = useRef<HTMLInputElement>(null);
  const panel = useId();

  function submit(event: FormEvent) {
    event.preventDefault();
    if (!busy) onSearch(text);
  }

  function clear() {
    onSearch('');
    box.current?.focus();
  }

  return (
    <search className="flex flex-col gap-3">
      <form onSubmit={submit} className="flex flex-wrap gap-2">
        <div className="relative min-w-0 flex-1 basis-72">
          <Input
            ref={box}
            aria-label="Search by title or description..."
            placeholder="Search by title or description..."
            enterKeyHint="search"
            value={text}
            onChange={({ target }) => onType(target.value)}
            className="pr-12"
          />
          {text && (
            <IconButton label="Clear" size={40} onClick={clear} className="absolute top-1 right-1 text-xs">
              ❌
            </IconButton>
          )}
        </div>
        <Button type="submit" aria-disabled={busy} className="min-h-12">
          {busy ? 'Searching...' : 'Search'}
        </Button>
        <Button
          variant="outline"
          aria-expanded={isOpen}
          aria-controls={panel}
          onClick={() => setOpen(!isOpen)}
          className="min-h-12"
        >
          {isOpen ? '▲' : '▼'} Filter
        </Button>
      </form>
      {isOpen && (
        <Card id={panel} tone="soft" className="flex flex-col items-start gap-4">
          <FieldTable
            fields={fields}
            values={filter}
            onChange={onFilter}
            className="w-full min-[480px]:grid-cols-2 xl:grid-cols-4"
          />
          <ScreenLink to="/favorites" className={buttonClasses('outline', 'sm')}>
            Favorite
          </ScreenLink>
        </Card>
      )}
    </search>
  );
}
