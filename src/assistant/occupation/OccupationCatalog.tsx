/*
 * Lets people find an occupation by search, by industry or among popular ones, narrowed by market,
 * and choose it or describe their own. The query, market and category decide which items are
 * shown; one further state holds the open preview or the form, so the two are never open together.
 * Choosing runs through the parent's action runner, whose busy flag also reaches the form, and a
 * success is reported by onChosen.
 */
import { Search, X } from 'lucide-react';
import { useRef, useState } from 'react';
import { useChatText, useOpenChat } from '../../chat/view/openChat';
import type { Language, TextPair } from '../../core/session/texts';
import { drawEach } from '../../core/ui/controls/Boundary';
import { Button, IconButton } from '../../core/ui/controls/Button';
import { ChoiceButtons } from '../../core/ui/controls/ChoiceButtons';
import { IconInput } from '../../core/ui/controls/IconInput';
import { CustomOccupation } from './CustomOccupation';
import { OccupationCard } from './OccupationCard';
import type { OccupationCatalog as Catalog, OccupationCatalogItem, OccupationState } from './occupation';
import { categoryOccupations, popularOccupations, searchOccupations } from './occupationSearch';
import { chooseOccupation } from './useOccupation';
import type { OccupationAction } from './useOccupationAction';

/** Words to begin with. */
const examples: Record<Language, string[]> = {
  en: ['Amazon FBA', 'Software', 'CPA / Tax', 'Real Estate', 'Founder', 'Marketing', 'Legal'],
  zh: ['亚马逊', '小红书', '程序员', '财务', '外贸', '法务', '买房', '考研'],
};

/**
 * The first of each pair is the value handed to the search functions. The empty one stands for all
 * markets and is what the catalogue starts with.
 */
const markets: readonly (readonly [market: string, label: TextPair])[] = [
  ['', ['All markets', '全部市场']],
  ['both', ['Global', '中美通用']],
  ['us', ['US', '美国特色']],
  ['cn', ['China', '中国/跨境']],
];

interface OccupationCatalogProps {
  catalog: Catalog;
  state: OccupationState;
  choice: OccupationAction;
  onChosen: () => void;
}

/** The occupations to choose from, found by what people do or by their industry, and a form for all others. */
export function OccupationCatalog({ catalog, state, choice, onChosen }: OccupationCatalogProps) {
  const t = useChatText();
  const [query, setQuery] = useState('');
  const [market, setMarket] = useState('');
  const [category, setCategory] = useState('');
  /** What is looked at: an occupation, or the form. */
  const [open, setOpen] = useState<OccupationCatalogItem | 'form'>();
  // An open preview is recognised by comparing item objects, not slugs. The functions that filter
  // these items therefore have to return the same objects; with copies no card would match.
  const { items, categories } = catalog;
  // Spaces alone do not count as a search, so the industries stay visible.
  const isSearching = query.trim() !== '';
  // A search goes through all items and overrides the category, which is kept. With an industry
  // picked, typing "sql" looks beyond it, and clearing the field returns to that industry. An
  // empty category means the popular picks.
  const shown = isSearching
    ? searchOccupations(items, query, market)
    : category
      ? categoryOccupations(items, category, market)
      : popularOccupations(items, market);

  // Used by every card with its own item. The slug identifies the choice, while the titles serve
  // only the message.
  async function choose(item: OccupationCatalogItem) {
    const isChosen = await choice.run(chooseOccupation(item.slug), {
      info: t(
        `Occupation updated to "${item.titleEn}". Role standards are synced silently and bound skills are installing in the background — you can chat right away.`,
        `已切换职业为「${item.titleZh}」。职业工作标准已静默下发，配套官方技能正在后台安装，你可以直接去正常聊天。`,
      ),
    });
    // After a failure the preview and the query stay, so the person can press again.
    if (!isChosen) return;
    // Closes the preview and empties the search before the parent is told. Market and category are
    // left as they were.
    setOpen(undefined);
    setQuery('');
    onChosen();
  }

  // The status line stays in the page even when it is empty, because screen readers announce
  // changes to a region they already know. The dense grid lets later cards fill the gaps in the
  // row above a preview that spans all columns. The form gets the trimmed query as its suggestion,
  // so a search without a match becomes the first title.
  return (
    <div className="flex flex-col gap-4">
      <SearchField query={query} onQuery={setQuery} />
      <ChoiceButtons
        look="chips"
        label={t('Market', '市场')}
        options={markets.map(([value, label]) => [value, t(...label)])}
        value={market}
        onChange={setMarket}
      />
      {!isSearching && (
        <>
          <p className="font-medium">
            {t(
              'Browse by industry (12 categories · 100 occupations)',
              '按行业大类浏览（12 大类 · 共 100 个权威职业）',
            )}
          </p>
          <ChoiceButtons
            look="chips"
            label={t('Industry', '行业')}
            options={[
              ['', t('★ Popular picks', '★ 热门高频推荐')],
              ...categories.map(({ id, en, zh, count }) => [id, `${t(en, zh)} (${count})`] as const),
            ]}
            value={category}
            onChange={setCategory}
          />
        </>
      )}
      <p role="status" className="font-medium empty:hidden">
        {shown.length === 0
          ? t(
              'No exact catalog match — you can enter a custom occupation below.',
              '职业库暂无精确匹配，你可以直接点击下方「自定义职业」。',
            )
          : isSearching &&
            t(
              `Smart suggestions (${shown.length} matches)`,
              `智能推荐（匹配到 ${shown.length} 个最相关职业）`,
            )}
      </p>
      <ul className="grid grid-flow-dense gap-3 empty:hidden sm:grid-cols-2 xl:grid-cols-3">
        {drawEach(shown, (item) => (
          <OccupationCard
            key={item.slug}
            item={item}
            state={state}
            busy={choice.busy}
            isOpen={item === open}
            onOpen={() => setOpen(item)}
            onClose={() => setOpen(undefined)}
            onChoose={() => choose(item)}
          />
        ))}
      </ul>
      <CustomOccupation
        choice={choice}
        isOpen={open === 'form'}
        suggestion={query.trim()}
        onOpen={() => setOpen('form')}
        onClose={() => setOpen(undefined)}
        onChosen={onChosen}
      />
    </div>
  );
}

interface SearchFieldProps {
  query: string;
  onQuery: (query: string) => void;
}

/**
 * Keeps no text itself: typing, clearing and the example words all go to onQuery, and the parent
 * passes the new query back.
 */
function SearchField({ query, onQuery }: SearchFieldProps) {
  const t = useChatText();
  // Picks the list of example words. The lists are not translations of each other and differ in
  // length, so they are chosen by language rather than paired through t.
  const { language } = useOpenChat().channel;
  const place = useRef<HTMLInputElement>(null);
  const placeholder = t(
    'Search role, industry, or what you do (e.g. Amazon, CPA, SaaS, real estate, video, HR)…',
    '输入职业、行业或平时干的活，实时智能推荐（如：亚马逊、小红书、财务、律师、Python、买房、外贸…）',
  );

  function clear() {
    onQuery('');
    // The clear button is drawn only while there is a query, so it vanishes on this press.
    // Focusing the input keeps the keyboard user in place.
    place.current?.focus();
  }

  // The clear button depends on the untrimmed query, so it also appears for spaces alone. An
  // example word replaces the whole query instead of adding to it.
  return (
    <>
      <IconInput
        ref={place}
        icon={Search}
        value={query}
        onChange={({ target }) => onQuery(target.value)}
        aria-label={placeholder}
        placeholder={placeholder}
        end={
          query && (
            <IconButton label={t('Clear search', '清空搜索')} size={40} onClick={clear}>
              <X aria-hidden="true" className="size-4" />
            </IconButton>
          )
        }
      />
      <div className="flex flex-wrap items-center gap-2 text-[13px]">
        <span className="text-kv-muted">{t('Try:', '试试搜：')}</span>
        {examples[language].map((word) => (
          <Button
            key={word}
            variant="secondary"
            size="sm"
            className="min-h-8 px-3"
            onClick={() => onQuery(word)}
          >
            {word}
          </Button>
        ))}
      </div>
    </>
  );
}
