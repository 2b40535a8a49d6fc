/*
 * Draws the slim footer that AppLayout puts below its light pages: a brand line and a row of
 * links, in English whatever the user's language.
 */
import { ScreenLink } from '../core/ui/controls/ScreenLink';

export function PublicFooter() {
  // Label to path, the reverse of the header's map; the paths are the keys and must stay distinct.
  const links = {
    Help: '/help',
    Contact: '/contact',
    Terms: '/terms',
    Privacy: '/privacy',
    Cookies: '/cookies',
  };
  return (
    <footer className="kovalo-public-footer flex flex-wrap justify-between gap-x-6 gap-y-3 border-t border-kv-line bg-white px-4 py-5 text-[13px] text-kv-muted sm:px-6">
      <p>Kovalo · Your AI. Your memory. Your control.</p>
      <nav aria-label="Kovalo information" className="flex flex-wrap gap-x-5 gap-y-2 pointer-coarse:gap-y-6">
        {Object.entries(links).map(([label, to]) => (
          <ScreenLink key={to} to={to} className="kovalo-reach hover:text-kv-ink">
            {label}
          </ScreenLink>
        ))}
      </nav>
    </footer>
  );
}
