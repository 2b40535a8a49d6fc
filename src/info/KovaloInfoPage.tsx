/*
 * Lays out an information page: heading and intro, a list of links to the sections, the sections
 * themselves, whatever the caller passes as children, and links to other pages. Texts are resolved
 * to the current language on each render, so a change of language redraws the whole page. Section
 * ids are made from positions and shared by the links and their targets, and an effect scrolls to
 * the section that the address names.
 */
import { type ReactNode, useEffect } from 'react';
import { useLocation } from 'react-router';
import { useLanguage, useText } from '../core/session/language';
import type { TextPair } from '../core/session/texts';
import { buttonClasses } from '../core/ui/controls/Button';
import { PageMain } from '../core/ui/controls/PageMain';
import { ScreenLink } from '../core/ui/controls/ScreenLink';
import type { InfoPageContent, InfoText } from './infoPage';

/**
 * A page may leave out the sections. The list is then empty, and the navigation holds just the
 * links that stand on every page.
 */
interface KovaloInfoPageProps extends Omit<InfoPageContent, 'sections'> {
  sections?: InfoPageContent['sections'];
  /** Stands below the sections. */
  children?: ReactNode;
}

/**
 * Maps a route to its label. The links appear in the order written here, and the route is also the
 * React key.
 */
const onwards: Record<string, TextPair> = {
  '/dashboard': ['Open my account', '进入个人中心'],
  '/help': ['Get help', '查看帮助'],
  '/contact': ['Contact Kovalo', '联系 Kovalo'],
};

/**
 * These follow the section entries in the navigation at the side, while the routes above become
 * buttons at the end of the content.
 */
const alwaysUseful: Record<string, TextPair> = {
  '/guide': ['Getting started', '开始使用'],
  '/privacy': ['Your privacy', '隐私说明'],
};

/**
 * Counts from one, so index 0 gives 'section-1'. Since the id follows the position, inserting or
 * moving a section changes where an existing link with a hash leads.
 */
const idOf = (index: number) => `section-${index + 1}`;
const entry = 'kovalo-reach py-1 text-kv-body hover:text-kv-ink hover:underline underline-offset-4';

/** The frame of the pages that inform: a heading, numbered sections with their list beside them, and ways onwards. */
export function KovaloInfoPage({ title, intro, sections = [], children }: KovaloInfoPageProps) {
  const { language } = useLanguage();
  const t = useText(language);
  // A plain string is shown as it is in either language; a pair is resolved by t. The result is
  // also the key of paragraphs and list items, so two paragraphs of one section must not read the
  // same, nor two of its items.
  const say = (text: InfoText) => (typeof text === 'string' ? text : t(...text));

  const { hash } = useLocation();
  // Effects run after the elements are in the document, so the section can be found by then; a
  // later change of the hash runs this again. '#section-2' is cut to 'section-2'. With no hash, or
  // one that names no element, the lookup gives null and nothing scrolls.
  useEffect(() => {
    // The browser looked for the section before the page was there.
    document.getElementById(hash.slice(1))?.scrollIntoView();
  }, [hash]);

  // The navigation precedes the content in the markup, so on narrow screens it stands above it.
  // From 761px on, both are pinned to the first row, with the navigation in the second column,
  // 220px wide. The row has to be set on both, or the content could slip below the navigation.
  return (
    <PageMain lang={language} className="max-w-[1040px] sm:py-14">
      <article className="kovalo-info">
        <header className="kovalo-info-heading max-w-[740px]">
          <p className="kovalo-info-eyebrow text-[13px] font-medium text-kv-accent">Kovalo · Personal AI</p>
          <h1 className="mt-2 text-[28px] sm:text-[36px]">{say(title)}</h1>
          <p className="mt-3 text-base leading-relaxed text-kv-body sm:text-lg">{say(intro)}</p>
        </header>
        <div className="kovalo-info-grid mt-8 grid gap-x-12 gap-y-8 min-[761px]:mt-12 min-[761px]:grid-cols-[minmax(0,1fr)_220px]">
          <nav
            aria-label={t('On this page', '本页目录')}
            className="kovalo-info-aside flex flex-wrap gap-x-5 gap-y-1 self-start text-sm pointer-coarse:gap-y-3 min-[761px]:sticky min-[761px]:top-6 min-[761px]:col-start-2 min-[761px]:row-start-1 min-[761px]:flex-col"
          >
            <strong className="basis-full font-semibold min-[761px]:mb-1 min-[761px]:basis-auto">
              {t('On this page', '本页目录')}
            </strong>
            {sections.map((section, index) => (
              <a key={idOf(index)} href={`#${idOf(index)}`} className={entry}>
                {say(section.title)}
              </a>
            ))}
            {Object.entries(alwaysUseful).map(([to, label]) => (
              <ScreenLink key={to} to={to} className={entry}>
                {t(...label)}
              </ScreenLink>
            ))}
          </nav>
          <div className="kovalo-info-content min-w-0 min-[761px]:row-start-1">
            {sections.map((section, index) => (
              <section
                key={idOf(index)}
                id={idOf(index)}
                className="kovalo-info-section scroll-mt-7 border-t border-kv-line py-8 text-base leading-relaxed text-kv-body"
              >
                <h2 className="text-kv-ink">{say(section.title)}</h2>
                {section.paragraphs?.map((text) => (
                  <p key={say(text)} className="mt-3 max-w-[70ch] wrap-anywhere">
                    {say(text)}
                  </p>
                ))}
                {section.items && (
                  <ul className="mt-3 max-w-[70ch] list-disc space-y-2.5 pl-5">
                    {section.items.map((text) => (
                      <li key={say(text)}>{say(text)}</li>
                    ))}
                  </ul>
                )}
              </section>
            ))}
            {children}
            <div className="kovalo-info-links flex flex-wrap gap-2.5 border-t border-kv-line pt-8">
              {Object.entries(onwards).map(([to, label]) => (
                <ScreenLink key={to} to={to} className={buttonClasses('outline')}>
                  {t(...label)}
                </ScreenLink>
              ))}
            </div>
          </div>
        </div>
      </article>
    </PageMain>
  );
}
