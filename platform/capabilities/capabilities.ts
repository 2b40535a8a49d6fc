/*
 * Builds one desk for the platform and hands it to each part, which adds its routes, errands and
 * pieces of the record to it. The last route merges those pieces for one space, so a later part
 * would overwrite an equal top-level name of an earlier one.
 */
import { done } from '../answers.ts';
import type { Feature } from '../context.ts';
import { takeovers } from './browser/takeovers.ts';
import { chatQuota } from './chatQuota.ts';
import { createDesk } from './desk.ts';
import { deviceNodes } from './deviceNodes.ts';
import { helpers } from './helpers.ts';
import { localCalendar } from './localCalendar.ts';
import { mailbox } from './mailbox.ts';
import { outsideAccounts } from './outsideAccounts.ts';
import { ownKeys } from './ownKeys.ts';
import { sites } from './sites.ts';

/** What the assistants on AI computers may use. */
export const capabilities: Feature = (api, platform) => {
  const desk = createDesk(platform);
  const parts = [chatQuota, ownKeys, takeovers, helpers, deviceNodes, localCalendar, sites];
  for (const part of parts) part(api, desk);
  // The mailbox has to be set up first, because outsideAccounts takes its result.
  outsideAccounts(api, desk, mailbox(api, desk));
  api.get('/personal-ai/:space/capabilities', (c) => done(c, desk.record(desk.enter(c))));
};
