/*
 * Turns the address into one section of the dashboard and draws its panel beside the navigation.
 * The section is not kept in state: choosing one navigates to its address, and the new address
 * selects the panel on the next render.
 */
import { Navigate, useLocation, useNavigate } from 'react-router';
import { useText } from '../../core/session/language';
import { Part } from '../../core/ui/controls/Part';
import { usePersonalAiAvailability } from './availability';
import { ConsoleSidebar } from './ConsoleSidebar';
import { consoleSections } from './consoleSections';
import { correctedAddress, currentSection, sectionAddress } from './sectionAddress';

const keys = consoleSections.map(({ key }) => key);

/** The user's own pages: account, assistant, plans and settings, one section at a time. */
export function KovaloDashboard() {
  const { pathname, search } = useLocation();
  const navigate = useNavigate();
  const availability = usePersonalAiAvailability();
  const t = useText();
  const current = currentSection(pathname, search, keys);
  // When there is a corrected address, it replaces the history entry, so Back doesn't lead to the
  // uncorrected one again.
  const corrected = correctedAddress(pathname, search, keys);
  // The Part around the panel is keyed by the current section, so a change mounts it anew and no
  // state of the last panel carries over.
  const section = consoleSections.find(({ key }) => key === current);
  if (!section) return null;
  return (
    <div className="flex min-h-dvh flex-col min-[761px]:flex-row">
      {corrected && <Navigate to={corrected} replace />}
      <ConsoleSidebar current={current} onSelect={(key) => navigate(sectionAddress(key, search))} />
      <main className="min-w-0 flex-1 px-4 py-6 sm:px-8 lg:px-12 lg:py-10">
        <div className="mx-auto max-w-6xl">
          <p className="mb-1 text-[13px] font-medium text-kv-muted">
            {t('Personal management', '个人管理中心')}
          </p>
          {!section.hasHeading && <h1 className="mb-6">{t(...section.label)}</h1>}
          <Part key={current}>
            <section.Panel {...availability} />
          </Part>
        </div>
      </main>
    </div>
  );
}
