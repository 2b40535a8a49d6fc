/*
 * One field that serves both for searching and for pasting a GitHub link. The trimmed text is
 * tested on each render, which sets the button's label and decides on submit between `onLink` and
 * `onSearch`. The text stays in the field afterwards.
 */
import { Search } from 'lucide-react';
import { type FormEvent, useState } from 'react';
import { useChatText } from '../../chat/view/openChat';
import { Button } from '../../core/ui/controls/Button';
import { IconInput } from '../../core/ui/controls/IconInput';
import { isGithubLink, type SkillOrigin } from './skills';

interface SkillSearchProps {
  isSearching: boolean;
  /** A skill is being looked through, and nothing else can begin. */
  isPreparing: boolean;
  onSearch: (text: string) => void;
  onLink: (origin: SkillOrigin) => void;
}

/** Takes words to search for, or the link to a skill. */
export function SkillSearch({ isSearching, isPreparing, onSearch, onLink }: SkillSearchProps) {
  const t = useChatText();
  const [text, setText] = useState('');
  // Length, link test and request all use the trimmed text: " a " counts as one character and is
  // not sent.
  const wanted = text.trim();
  const isLink = isGithubLink(wanted);
  const label = t('Search skills or paste a GitHub skill link', '搜索技能，或粘贴 GitHub 技能链接');

  function submit(event: FormEvent) {
    event.preventDefault();
    // While preparing, the button is only `aria-disabled` and can still submit the form, so the
    // stop has to be here. `isSearching` is no reason to stop: a newer search may replace a
    // running one.
    if (isPreparing || wanted.length < 2) return;
    // A link has no separate short name here, so it serves as both `url` and `ref`.
    if (isLink) onLink({ source: 'github', url: wanted, ref: wanted });
    else onSearch(wanted);
  }

  return (
    <form onSubmit={submit} className="flex flex-wrap items-center gap-2.5">
      <div className="min-w-0 flex-[1_1_16rem]">
        <IconInput
          icon={Search}
          type="search"
          aria-label={label}
          placeholder={label}
          value={text}
          onChange={({ target }) => setText(target.value)}
        />
      </div>
      <Button
        type="submit"
        loading={isSearching || isPreparing}
        disabled={wanted.length < 2}
        aria-disabled={isPreparing}
      >
        {isLink ? t('Check link', '检查链接') : t('Search', '搜索')}
      </Button>
    </form>
  );
}
