/*
 * Lets the user look through a channel's chat history by word and by day. The text in the field is
 * kept apart from the search that is carried out: useSettled passes it on when typing has paused,
 * and until the two agree a loading page takes the place of the results. A chosen day takes effect
 * at once, without that delay.
 */
import { Search, X } from 'lucide-react';
import { useEffect, useRef, useState } from 'react';
import { channelRecord } from '../chat/channel/channelRecord';
import { useChatText, useOpenChat } from '../chat/view/openChat';
import { IconButton } from '../core/ui/controls/Button';
import { Select } from '../core/ui/controls/fields';
import { IconInput } from '../core/ui/controls/IconInput';
import { ChatLogPages, LoadingLogPage } from './ChatLogPages';
import { loadChatDates } from './chatLog';

const SEARCH_DELAY_MS = 400;

const [useChatDates] = channelRecord('chat-dates', loadChatDates);

/** Everything that was written in the open space, by word and by day. */
export function ChatHistory({ isOpen }: { isOpen: boolean }) {
  const t = useChatText();
  const { teamId } = useOpenChat().channel;
  const [text, setText] = useState('');
  const [date, setDate] = useState('');
  // Typing 'brass' with less than 400 ms between the keys leads to one search instead of five.
  // Going back to the settled text within that time shows its results again at once.
  const search = useSettled(text, SEARCH_DELAY_MS);
  const field = useRef<HTMLInputElement>(null);
  // Until the days are loaded the selection offers just the entry for all dates.
  const dates = useChatDates(teamId, isOpen).data;
  const label = t('Search chat history...', '搜索聊天记录…');
  return (
    <div className="@container">
      <div className="mb-4 grid gap-2 @md:grid-cols-[12rem_1fr]">
        <Select aria-label={t('Date', '日期')} value={date} onChange={(event) => setDate(event.target.value)}>
          <option value="">{t('All Dates', '全部日期')}</option>
          {dates?.map(({ date: day, count }) => (
            <option key={day} value={day}>
              {day} ({count})
            </option>
          ))}
        </Select>
        <IconInput
          ref={field}
          icon={Search}
          type="search"
          aria-label={label}
          placeholder={label}
          value={text}
          onChange={(event) => setText(event.target.value)}
          end={
            text && (
              <IconButton
                label={t('Clear search', '清除搜索')}
                size={40}
                onClick={() => {
                  setText('');
                  // The button disappears with the text, so the focus would be lost if it didn't
                  // move to the field.
                  field.current?.focus();
                }}
              >
                <X aria-hidden="true" className="size-4" />
              </IconButton>
            )
          }
          className="[&::-webkit-search-cancel-button]:hidden"
        />
      </div>
      {text === search ? (
        <ChatLogPages search={search} date={date} isOpen={isOpen} />
      ) : (
        <LoadingLogPage page={1} />
      )}
    </div>
  );
}

/** The value that stayed the same for a while. */
function useSettled<T>(value: T, ms: number) {
  // The first value counts as settled from the start, so the history opens without waiting for the
  // delay.
  const [settled, settle] = useState(value);
  useEffect(() => {
    const timer = setTimeout(() => settle(value), ms);
    // React runs this before the effect for a new value, so each change restarts the wait, and no
    // timer outlives the component.
    return () => clearTimeout(timer);
  }, [value, ms]);
  return settled;
}
