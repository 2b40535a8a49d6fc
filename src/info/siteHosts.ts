import { chatOrigin, platformOrigin } from '../config';

/** The names under which browsers keep something for this program. */
export const siteHosts = [platformOrigin, ...(chatOrigin ? [chatOrigin] : [])].map((origin) =>
  origin.replace(/^\w+:\/\//, ''),
);
