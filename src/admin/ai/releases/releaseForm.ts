/*
 * Defines what a release form and its component rows hold, and turns them into the body that
 * registers a release. A row comes from newRow, gets a file, and is joined by componentOf with the
 * artifact that the upload returned. registrationOf converts the form itself and takes the list of
 * components as it is given. Only readTeams refuses an entry here, with an ExplainedError.
 */
import { ExplainedError } from '../../../core/api/errors';
import { newId } from '../../../core/newId';

/** What a release form holds. Numbers are texts until the form is sent. */
export interface VmReleaseForm {
  version: string;
  level: string;
  minSequence: number | string;
  notesZh: string;
  notesEn: string;
  /**
   * Ids separated by commas, as readTeams expects them.
   */
  teams: string;
  rolloutStage: string;
  estimatedMinutes: number | string;
  minDiskFreeMb: number | string;
  failureThreshold: number | string;
  imageVersion: string;
  autoDays: number | string;
  security: boolean;
  requiresReboot: boolean;
  verifiedFreshVm: boolean;
  verifiedDunvar: boolean;
}

export const emptyForm: VmReleaseForm = {
  version: '',
  level: 'B',
  minSequence: 0,
  notesZh: '',
  notesEn: '',
  teams: '',
  rolloutStage: 'canary',
  estimatedMinutes: 1,
  minDiskFreeMb: 2048,
  failureThreshold: 3,
  imageVersion: '',
  autoDays: 3,
  security: false,
  requiresReboot: false,
  verifiedFreshVm: false,
  verifiedDunvar: false,
};

/**
 * Defaults for the kinds below. Each kind spreads them first, so that its own entries win.
 */
const gzip = { accept: '.tgz,.gz', contentType: 'application/gzip', needsCommit: false };

/** What a release can be made of. */
export const UPGRADE_COMPONENT_KINDS = {
  plugin: { ...gzip, label: 'VM 插件 (plugin, .tgz)', needsCommit: true },
  config_pack: { ...gzip, label: '配置与规则包 (config_pack, .tgz)' },
  core: { ...gzip, label: 'OpenClaw 核心 (core, .tgz)', needsCommit: true },
  runtime_deps: { ...gzip, label: '运行依赖胶囊 (runtime_deps, .tgz)' },
  node: {
    ...gzip,
    label: 'Node.js 运行时 (node, .tar.xz)',
    accept: '.xz,.tar.xz',
    contentType: 'application/x-xz',
  },
  docker_images: { ...gzip, label: '沙箱/浏览器镜像 (docker_images, .tgz)' },
  os_patch: {
    ...gzip,
    label: '系统补丁清单 (os_patch, .json)',
    accept: '.json',
    contentType: 'application/json',
  },
};

export type ComponentKind = keyof typeof UPGRADE_COMPONENT_KINDS;

export interface UpgradeComponentRow {
  /** Tells the rows apart. */
  id: string;
  kind: ComponentKind;
  version: string;
  commit: string;
  /**
   * Sent for docker_images alone, as packages is for os_patch; componentOf drops them for other
   * kinds.
   */
  targetTag: string;
  packages: string;
  /**
   * Absent until one is picked; publishRelease refuses a row without it before anything is
   * uploaded.
   */
  file?: File;
}

export const newRow = (kind: ComponentKind): UpgradeComponentRow => ({
  id: newId('component'),
  kind,
  version: '',
  commit: '',
  targetTag: '',
  packages: '',
});

/** An uploaded file as the server keeps it. */
export interface Artifact {
  filename: string;
  sha256: string;
}

/**
 * Empty pieces are kept. readTeams needs them to refuse "12,,13", while componentOf filters them
 * out.
 */
const pieces = (text: string) => text.split(',').map((piece) => piece.trim());

/** The spaces that get a release first; none for an empty text. */
export function readTeams(text: string) {
  // Without this a blank text would give one empty piece, read as 0, and be refused.
  if (!text.trim()) return null;
  const ids = pieces(text).map(Number);
  // Beyond the safe integers a number may be rounded, and would then name another space than the
  // one typed.
  if (!ids.every((id) => Number.isSafeInteger(id) && id >= 1))
    throw new ExplainedError('空间 ID 请用英文逗号分隔');
  return ids;
}

/** An entry of the release's manifest. */
export function componentOf(row: UpgradeComponentRow, { filename, sha256 }: Artifact) {
  const { kind, version } = row;
  const [commit, targetTag, packages] = [row.commit.trim(), row.targetTag.trim(), row.packages.trim()];
  // Spreading an empty text or false adds nothing, so a blank or unsuitable entry has no key at
  // all. For an os_patch, "curl, , git" becomes curl and git.
  return {
    ...{ kind, filename, sha256, version: version.trim() },
    ...(commit && { commit }),
    ...(kind === 'docker_images' && targetTag && { targetTag }),
    ...(kind === 'os_patch' && packages && { packages: pieces(packages).filter(Boolean) }),
  };
}

export type UpgradeComponent = ReturnType<typeof componentOf>;

/** What registers a release once its files are on the server. */
export function registrationOf(form: VmReleaseForm, components: UpgradeComponent[]) {
  const imageVersion = form.imageVersion.trim();
  // The components array goes in uncopied: publishRelease calls this with an empty one and pushes
  // each component after its upload. A copy here would register a release without components.
  return {
    schema: 'kovalo-vm-upgrade-v2',
    version: form.version.trim(),
    level: form.level,
    minSequence: Number(form.minSequence),
    notesZh: form.notesZh,
    notesEn: form.notesEn,
    teams: readTeams(form.teams),
    rolloutStage: form.rolloutStage,
    estimatedMinutes: Number(form.estimatedMinutes),
    minDiskFreeMb: Number(form.minDiskFreeMb),
    failureThreshold: Number(form.failureThreshold),
    ...(imageVersion && { imageVersion }),
    autoDays: Number(form.autoDays),
    security: form.security,
    requiresReboot: form.level === 'D' && form.requiresReboot,
    verifiedFreshVm: form.verifiedFreshVm,
    verifiedDunvar: form.verifiedDunvar,
    components,
  };
}
