/*
 * Lists the help questions as folds and narrows them while the user types. The search text is the
 * only state here; the matching questions are worked out from it and the current language on each
 * render. When none match, a line of text suggests another keyword or support.
 */
import { Search } from 'lucide-react';
import { useState } from 'react';
import { useLanguage, useText } from '../core/session/language';
import { Fold } from '../core/ui/controls/Fold';
import { IconInput } from '../core/ui/controls/IconInput';
import { KovaloInfoPage } from './KovaloInfoPage';
import { help, helpQuestions } from './texts/help';

/** Answers to what people ask most, by the words that they are looking for. */
export function HelpPage() {
  const t = useText(useLanguage().language);
  const [search, setSearch] = useState('');
  // '  MEMORY ' becomes 'memory'. A search of nothing but spaces becomes empty, and since every
  // text includes the empty string, the whole list is shown.
  const wanted = search.trim().toLowerCase();
  // Question and answer are searched as one text in the language on display, so a term found only
  // in the other language gives no hit.
  const found = helpQuestions.filter(({ question, answer }) =>
    `${t(...question)} ${t(...answer)}`.toLowerCase().includes(wanted),
  );
  // The English question is the key in both languages, so an opened fold keeps its state while its
  // question stays in the list. Filtering the question out unmounts the fold, and it comes back
  // closed.
  return (
    <KovaloInfoPage {...help}>
      <IconInput
        icon={Search}
        type="search"
        id="kovalo-help-search"
        className="kovalo-info-search"
        aria-label={t('Search help', '搜索帮助')}
        placeholder={t('Search connection, memory, language…', '搜索连接、记忆、语言…')}
        value={search}
        onChange={({ target }) => setSearch(target.value)}
      />
      <div className="my-6 divide-y divide-kv-line">
        {found.map(({ question, answer }) => (
          <div key={question[0]} className="kovalo-faq">
            <Fold
              title={t(...question)}
              className="min-h-14 w-full justify-between gap-4 py-3 text-base text-kv-ink"
            >
              <p className="max-w-[70ch] pb-5 text-base leading-relaxed text-kv-body">{t(...answer)}</p>
            </Fold>
          </div>
        ))}
      </div>
      <p role="status" className="mb-8 text-kv-body empty:hidden">
        {found.length === 0 &&
          t(
            'No matching questions. Try another keyword or contact support.',
            '没有匹配的问题，请尝试其他关键词或联系支持。',
          )}
      </p>
    </KovaloInfoPage>
  );
}
