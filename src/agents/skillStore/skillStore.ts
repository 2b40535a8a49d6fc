import { useEffect } from 'react';
import { channelKey, useChannelRecord } from '../../chat/channel/channelRecord';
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
const [installedName, catalogName] = ['store-skills', 'skill-store'];

/** What `read` finds in an answer; one without it is a failure. */
async function readAnswer<T>(answer: Promise<Envelope<unknown>>, read: (data: unknown) => T | undefined) {
  const found = read((await answer).data);
  if (!found) throw new Error('The server sent no skills.');
  return found;
}

const loadInstalled = (teamId: string, signal: AbortSignal) =>
  readAnswer(apiClient.get(`${addressOf(teamId)}/installed`, { signal }), readInstalledSkills);

const loadCatalog = (teamId: string, signal: AbortSignal) =>
  readAnswer(apiClient.get(`${addressOf(teamId)}/catalog`, { signal }), readSkillCatalog);

/** The skills that were installed from the store, and what happens to them. */
export function useInstalledSkills(teamId: string) {
  const record = useChannelRecord(teamId, installedName, loadInstalled, {
    every: (state) => (state?.pending.length ? 5000 : 30_000),
    whileHidden: true,
    onShow: true,
  });
  const isWorking = !!record.data?.pending.length;
  // The store says of each skill whether it is installed.
  useEffect(() => (isWorking ? () => void reloadCatalog(teamId) : undefined), [teamId, isWorking]);
  return record;
}

/** What the platform has reviewed and offers. */
export const useSkillCatalog = (teamId: string) => useChannelRecord(teamId, catalogName, loadCatalog);

const reloadCatalog = (teamId: string) => reload([...channelKey(teamId), catalogName]);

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
    [...channelKey(teamId), installedName],
    apiClient.act(`${addressOf(teamId)}/${action}`, body),
    readInstalledSkills,
  );
  void reloadCatalog(teamId);
}

/** Installs the very package that was looked through. */
export const installSkill = (teamId: string, { sha256 }: SkillPackageCheck, acknowledgeRisk: boolean) =>
  changeSkills(teamId, 'install', { sha256, acknowledgeRisk });

export const uninstallSkill = (teamId: string, slug: string) => changeSkills(teamId, 'uninstall', { slug });
