import { useEffect } from 'react';
import { channelRecord } from '../../chat/channel/channelRecord';
import type { Envelope } from '../../core/api/client';
import { apiClient } from '../../core/api/clients';
import { path } from '../../core/api/path';
import { applyAnswer, reload } from '../../core/api/queries';
import {
  type InstalledSkillsState,
  readInstalledSkills,
  readPackageCheck,
  readSkillCatalog,
  readSkillSearch,
  type SkillOrigin,
  type SkillPackageCheck,
} from './skills';

const addressOf = (teamId: string) => path`/private-agent-channels/${teamId}/skill-store`;

/** What `read` finds in an answer; one without it is a failure. */
async function readAnswer<T>(answer: Promise<Envelope<unknown>>, read: (data: unknown) => T | undefined) {
  const found = read((await answer).data);
  if (!found) throw new Error('The server sent no skills.');
  return found;
}

const [useInstalled, installedKey] = channelRecord(
  'store-skills',
  async (teamId, signal) =>
    readInstalledSkills((await apiClient.get(`${addressOf(teamId)}/installed`, { signal })).data),
  { every: (state) => (state?.pending.length ? 5000 : 30_000), whileHidden: true, onShow: true },
);

/** What the platform has reviewed and offers. */
export const [useSkillCatalog, catalogKey] = channelRecord('skill-store', async (teamId, signal) =>
  readSkillCatalog((await apiClient.get(`${addressOf(teamId)}/catalog`, { signal })).data),
);

/** The skills that were installed from the store, and what happens to them. */
export function useInstalledSkills(teamId: string) {
  const record = useInstalled(teamId);
  const isWorking = !!record.data?.pending.length;
  // The store says of each skill whether it is installed.
  useEffect(() => (isWorking ? () => void reload(catalogKey(teamId)) : undefined), [teamId, isWorking]);
  return record;
}

export const searchSkills = (teamId: string, text: string) =>
  readAnswer(apiClient.get(`${addressOf(teamId)}/search`, { params: { q: text } }), readSkillSearch);

/** Has the platform fetch a package and look through it. */
export function prepareSkill(teamId: string, origin: SkillOrigin) {
  const { source, slug, ownerHandle, url } = origin;
  const answer = apiClient.act(`${addressOf(teamId)}/prepare`, { source, slug, ownerHandle, url });
  return readAnswer(answer, readPackageCheck(origin));
}

async function changeSkills(teamId: string, action: 'install' | 'uninstall', body: object) {
  await applyAnswer<unknown, InstalledSkillsState>(
    installedKey(teamId),
    apiClient.act(`${addressOf(teamId)}/${action}`, body),
    readInstalledSkills,
  );
  void reload(catalogKey(teamId));
}

/** Installs the very package that was looked through. */
export const installSkill = (teamId: string, { sha256 }: SkillPackageCheck, acknowledgeRisk: boolean) =>
  changeSkills(teamId, 'install', { sha256, acknowledgeRisk });

export const uninstallSkill = (teamId: string, slug: string) => changeSkills(teamId, 'uninstall', { slug });
