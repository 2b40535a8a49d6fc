import { useContext } from 'react';
import { Pager } from '../../core/ui/lists/Pager';
import { ConsoleLanguage } from './consoleLanguage';
import { SmallSelect } from './SmallSelect';

interface ConsolePagerProps {
  list: {
    page: number;
    hasNext: boolean;
    isFetching: boolean;
    limit: number;
    open: (page: number) => void;
    resize: (limit: number) => void;
  };
  /** Where the reader is: "2 / 7". */
  position: string;
  /** What stands at the left: the number of all rows. */
  note?: string;
  /** The sizes that a page may have. */
  sizes?: number[];
  /** The buttons show arrows in place of their words. */
  arrows?: boolean;
}

export function ConsolePager({ list, position, note, sizes, arrows }: ConsolePagerProps) {
  const { page, hasNext, isFetching, limit, open, resize } = list;
  return (
    <div className="flex flex-wrap items-center justify-end gap-3 border-t border-kv-line px-4 py-2.5 text-[13px] text-kv-muted">
      {note && <span className="mr-auto">{note}</span>}
      {sizes && (
        <span className="mr-auto flex items-center gap-2">
          每页显示:
          <SmallSelect
            aria-label="每页显示"
            options={Object.fromEntries(sizes.map((size) => [size, `${size}条`]))}
            value={limit}
            onChange={(event) => resize(Number(event.target.value))}
          />
        </span>
      )}
      <Pager
        position={position}
        language={useContext(ConsoleLanguage)}
        arrows={arrows}
        busy={isFetching}
        onPrevious={page > 1 && (() => open(page - 1))}
        onNext={hasNext && (() => open(page + 1))}
      />
    </div>
  );
}
