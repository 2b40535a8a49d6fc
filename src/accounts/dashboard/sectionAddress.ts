/** Sections of earlier versions that are now part of "My Weni", with the version that each one showed. */
const legacyTabModes: Record<string, string> = { spaces: 'plugin', ai: 'plugin', 'personal-ai': 'pc' };

const showsWeni = (pathname: string) => /^\/my-(weni|ezu)\/?$/i.test(pathname);

const withQuery = (path: string, query: URLSearchParams) => (query.toString() ? `${path}?${query}` : path);

/** The section that an address shows, among those that exist. */
export function currentSection(pathname: string, search: string, sections: string[]) {
  if (showsWeni(pathname)) return 'ezu';
  const tab = new URLSearchParams(search).get('tab') ?? '';
  return tab !== 'ezu' && sections.includes(tab) ? tab : 'account';
}

/** Where an old or unknown address belongs; nothing when it is right as it is. */
export function correctedAddress(pathname: string, search: string, sections: string[]) {
  const query = new URLSearchParams(search);
  const tab = query.get('tab');
  if (showsWeni(pathname) || !tab) return undefined;
  if (tab === 'ezu' || Object.hasOwn(legacyTabModes, tab)) {
    const mode = query.get('mode') || legacyTabModes[tab];
    query.delete('tab');
    query.delete('mode');
    if (mode) query.append('mode', mode);
    return withQuery('/my-weni', query);
  }
  if (sections.includes(tab)) return undefined;
  query.delete('tab');
  return withQuery('/dashboard', query);
}

/** The address of a section; what else the current address asks for stays in it. */
export function sectionAddress(section: string, search: string) {
  const query = new URLSearchParams(search);
  query.delete('tab');
  query.delete('mode');
  if (section === 'ezu') return withQuery('/my-weni', query);
  query.append('tab', section);
  return withQuery('/dashboard', query);
}
