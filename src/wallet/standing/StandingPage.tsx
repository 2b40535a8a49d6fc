/*
 * Gives the three standing pages their common frame: title, chips to switch between them, a
 * loading state and a notice for failed loads. A page hands in its queries as "loads" and its
 * content as children. Until each query has been fetched once, a loading page takes the place of
 * everything; after that the content stays, even where a query failed.
 */
import type { UseQueryResult } from '@tanstack/react-query';
import { Crown, type LucideIcon, ShieldCheck, Trophy } from 'lucide-react';
import type { ReactNode } from 'react';
import { Link } from 'react-router';
import { useText } from '../../core/session/language';
import type { TextPair } from '../../core/session/texts';
import { buttonClasses } from '../../core/ui/controls/Button';
import { LoadFailure } from '../../core/ui/loading/LoadFailure';
import { LoadingPage } from '../../core/ui/loading/LoadingPage';
import { WalletMain } from '../WalletMain';

/**
 * These names also go into the address as /dashboard?tab=…, so renaming one changes the links and
 * must match whatever reads that parameter.
 */
type Tab = 'level' | 'credit' | 'achievements';

const chips: readonly (readonly [Tab, LucideIcon, TextPair])[] = [
  ['level', Crown, ['Experience level', '经验等级']],
  ['credit', ShieldCheck, ['Credit rating', '信用评级']],
  ['achievements', Trophy, ['Achievements', '成就中心']],
];

interface StandingPageProps {
  tab: Tab;
  title: string;
  line: string;
  /** The records of the page. It is shown when all of them have been asked for. */
  loads: readonly UseQueryResult[];
  /** Stands behind the name of the achievements. */
  achieved?: string | undefined;
  children: ReactNode;
}

/** One of the three pages that tell people how their account stands. */
export function StandingPage({ tab, title, line, loads, achieved, children }: StandingPageProps) {
  const t = useText();
  // isFetched turns true after an error as well as after a success, so a query that failed can't
  // keep the page loading for good. Later refetches don't bring the loading page back.
  if (!loads.every(({ isFetched }) => isFetched)) return <LoadingPage />;
  // A query that is being fetched again doesn't count as failed: the notice goes away during a
  // retry and comes back if that fails too. Retrying refetches just the failed ones.
  const failed = loads.filter(({ isError, isFetching }) => isError && !isFetching);
  return (
    <WalletMain>
      <header>
        <h1>{title}</h1>
        <p className="text-kv-body">{line}</p>
      </header>
      <div className="flex flex-wrap gap-2">
        {chips.map(([name, Icon, text]) => {
          const label = (
            <>
              <Icon aria-hidden="true" className="size-4" />
              {t(...text)}
            </>
          );
          // The current page is a pressed button without an action, the others are links. As
          // "achieved" is added inside the link, it never shows on the achievements page itself.
          return name === tab ? (
            <button key={name} type="button" aria-pressed="true" className={buttonClasses('primary', 'sm')}>
              {label}
            </button>
          ) : (
            <Link key={name} to={`/dashboard?tab=${name}`} className={buttonClasses('outline', 'sm')}>
              {label}
              {name === 'achievements' && achieved && (
                <span className="text-xs text-kv-muted tabular-nums">{achieved}</span>
              )}
            </Link>
          );
        })}
      </div>
      {failed.length > 0 && (
        <LoadFailure onRetry={() => Promise.all(failed.map(({ refetch }) => refetch()))}>
          {t(
            'Unable to load all your records. What you see below may be incomplete or wrong.',
            '暂时无法加载全部记录，以下内容可能不完整或不正确。',
          )}
        </LoadFailure>
      )}
      {children}
    </WalletMain>
  );
}
