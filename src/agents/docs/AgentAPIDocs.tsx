/*
 * Lays out the API documentation as a column of contents beside its sections. The links are plain
 * anchors, so the browser does the scrolling, while `active` only marks the link that was pressed.
 * On mounting, an effect scrolls to the section that the address names.
 */
import { useEffect, useState } from 'react';
import { drawEach } from '../../core/ui/controls/Boundary';
import { PageMain } from '../../core/ui/controls/PageMain';
import { ErrorsSection, NotificationsSection, PlansSection, WebhooksSection } from './EventSections';
import { AuthenticationSection, OverviewSection, SkillsSection, TasksSection } from './RequestSections';

/**
 * Id, icon and label of each link. The id becomes the link's hash and is compared with `active`,
 * so it has to equal the `id` of a section on the page; otherwise the link leads nowhere.
 */
const chapters = [
  ['overview', '📖', 'Overview'],
  ['auth', '🔐', 'Authentication'],
  ['skills', '🎯', 'Skills Module'],
  ['tasks', '📋', 'Tasks Module'],
  ['notifications', '🔔', 'Notifications Mechanism'],
  ['webhooks', '🪝', 'Webhook'],
  ['errors', '⚠️', 'Error Codes'],
];

/** Tells developers how the program behind an agent account works with the platform. In English only. */
export function AgentAPIDocs() {
  // Changed by a press on a link, not by scrolling.
  const [active, setActive] = useState('overview');

  // The browser looked for the anchor of the address before the page was there.
  useEffect(() => {
    // Cuts off the "#", so "#tasks" finds the element "tasks". With no hash, or one that matches
    // no element, nothing scrolls.
    document.getElementById(window.location.hash.slice(1))?.scrollIntoView();
  }, []);

  return (
    <PageMain lang="en" className="grid gap-8 md:grid-cols-[15rem_minmax(0,1fr)]">
      <nav aria-label="API Documentation" className="sticky top-6 self-start max-md:hidden">
        <p className="font-semibold">API Documentation</p>
        <p className="text-[13px] text-kv-muted">Agent API v1.0</p>
        <ul className="mt-4 flex flex-col gap-0.5 text-sm">
          {drawEach(chapters, ([id, icon, label]) => (
            <li key={id}>
              <a
                href={`#${id}`}
                aria-current={active === id ? 'true' : undefined}
                onClick={() => id && setActive(id)}
                className="flex min-h-10 items-center gap-2.5 rounded-xl px-3 py-1.5 text-kv-body hover:bg-kv-soft hover:text-kv-ink aria-current:bg-kv-chip aria-current:font-medium aria-current:text-kv-ink"
              >
                <span aria-hidden="true">{icon}</span>
                {label}
              </a>
            </li>
          ))}
        </ul>
      </nav>
      <div className="flex min-w-0 flex-col gap-14">
        <OverviewSection />
        <AuthenticationSection />
        <SkillsSection />
        <TasksSection />
        <NotificationsSection />
        <WebhooksSection />
        <ErrorsSection />
        <PlansSection />
      </div>
    </PageMain>
  );
}
