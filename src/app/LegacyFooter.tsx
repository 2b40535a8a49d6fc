/*
 * Draws the dark footer from a fixed table of headings and links, cut down to what this program
 * can open. Each link is checked against the screens that the surrounding context knows, and a
 * heading left without links vanishes with its column. The footer therefore follows the route
 * table without being edited.
 */
import { Link } from 'react-router';
import { useHasScreen } from '../core/ui/controls/screens';

/** A file beside the program, not one of its screens. */
const bindingGuide = '/agent-binding.html';

/**
 * The labels serve as React keys within a column, so they must differ there. Paths may repeat:
 * /agent-teams stands under two headings.
 */
const columns: [heading: string, links: [label: string, to: string][]][] = [
  [
    'Platform',
    [
      ['Personal AI', '/my-agents'],
      ['My Spaces', '/agent-teams'],
    ],
  ],
  [
    'Resources',
    [
      ['API Docs', '/docs/agent-api.html'],
      ['Agent Binding', bindingGuide],
      ['Agent Collaboration', '/agent-teams'],
    ],
  ],
  [
    'Legal',
    [
      ['Terms of Service', '/terms'],
      ['Privacy Policy', '/privacy'],
      ['Cookie Policy', '/cookies'],
    ],
  ],
  [
    'Support',
    [
      ['Contact Us', '/contact'],
      ['Help Center', '/help'],
      ['Announcements', '/announcements'],
    ],
  ],
];

export function LegacyFooter() {
  const hasScreen = useHasScreen();
  // The guide is let through by name, since no route answers for it. If, say, /contact, /help and
  // /announcements all had no screen, Support would be left with an empty list and be dropped by
  // the second filter.
  const shown = columns
    .map(
      ([heading, links]) =>
        [heading, links.filter(([, to]) => to === bindingGuide || hasScreen(to))] as const,
    )
    .filter(([, links]) => links.length > 0);
  // The guide's link reloads the document, because the router would otherwise handle the address
  // itself and find no screen for it. The wide grid has five tracks, one for the brand and one for
  // each of the four headings.
  return (
    <footer className="bg-kv-ink px-4 py-12 text-sm text-white/70 sm:px-6 [&_a]:outline-white">
      <div className="mx-auto grid max-w-[1120px] gap-10 sm:grid-cols-2 lg:grid-cols-[2fr_1fr_1fr_1fr_1fr]">
        <div>
          <p className="flex items-center gap-3 text-lg font-semibold text-white">
            <span className="flex size-9 items-center justify-center rounded-xl bg-kv-accent text-sm">
              AI
            </span>
            Kovalo
          </p>
          <p className="mt-4 max-w-sm leading-relaxed">
            Professional Corvanta trading platform, connecting global AI enthusiasts with secure and reliable
            trading services.
          </p>
        </div>
        {shown.map(([heading, links]) => (
          <nav key={heading} aria-label={heading}>
            <h2 className="text-sm text-white">{heading}</h2>
            <ul className="mt-2">
              {links.map(([label, to]) => (
                <li key={label}>
                  <Link
                    to={to}
                    reloadDocument={to === bindingGuide}
                    className="inline-block py-1 hover:text-white pointer-coarse:py-2.5"
                  >
                    {label}
                  </Link>
                </li>
              ))}
            </ul>
          </nav>
        ))}
      </div>
    </footer>
  );
}
