import { path } from '../../core/api/path';
import type { TextPair } from '../../core/session/texts';
import { CAPABILITY_ERROR_MESSAGES } from '../failures';
import type { CapabilitiesSnapshot, CapabilityKind, CustomKeyState, ProviderOption } from '../records';
import type { TeamId } from '../useCapabilities';
import type { SealedSave } from '../useSealedSave';

/** What the dialog for an own key holds. */
export interface CustomModelForm {
  provider: string;
  model: string;
  region: string;
  baseUrl: string;
  apiKey: string;
  voice: string;
}

type Option = ProviderOption | undefined;

/** The providers that have models for a capability, in the server's order. */
export const offeredProviders = (
  { customProviders }: CapabilitiesSnapshot,
  capability: CapabilityKind,
): [id: string, option: ProviderOption][] =>
  Object.entries(customProviders).filter(([, { models }]) => models?.[capability]);

export const savedKey = (
  { chatCustom, capabilities }: CapabilitiesSnapshot,
  capability: CapabilityKind,
): CustomKeyState | undefined =>
  capability === 'chat'
    ? chatCustom.custom
    : capabilities.find((setting) => setting.capability === capability)?.custom;

/** The models to pick from; some providers have others in each region. */
export const suggestedModels = (option: Option, region: string, capability: CapabilityKind) =>
  option?.modelsByRegion?.[region]?.[capability] ?? option?.models?.[capability] ?? [];

/** The form after a choice of provider; its address, key and voice are others. */
export const withProvider = (
  form: CustomModelForm,
  provider: string,
  option: Option,
  capability: CapabilityKind,
): CustomModelForm => ({
  ...form,
  provider,
  model: option?.models?.[capability]?.[0] ?? '',
  region: option?.regions?.[0] ?? '',
  baseUrl: '',
  apiKey: '',
  voice: '',
});

export function withRegion(
  form: CustomModelForm,
  region: string,
  option: Option,
  capability: CapabilityKind,
): CustomModelForm {
  const models = option?.modelsByRegion?.[region]?.[capability];
  return { ...form, region, model: models ? (models[0] ?? '') : form.model };
}

/** What the dialog opens with: the saved settings, or the first ones where those are no longer offered. */
export function firstForm(snapshot: CapabilitiesSnapshot, capability: CapabilityKind): CustomModelForm {
  const saved = savedKey(snapshot, capability);
  const empty = { provider: '', model: '', region: '', baseUrl: '', apiKey: '', voice: '' };
  const providers = offeredProviders(snapshot, capability);
  const known = providers.find(([id]) => id === saved?.provider);
  const [provider, option] = known ?? providers[0] ?? [''];
  const first = withProvider(empty, provider, option, capability);
  if (!known) return first;
  const region = option?.regions?.find((id) => id === saved?.region) ?? first.region;
  const model = saved?.model || (suggestedModels(option, region, capability)[0] ?? '');
  return { ...first, region, model, baseUrl: saved?.baseUrl ?? '' };
}

const keyMissing: TextPair = ['Enter the key.', '请填写 Key。'];

/** What has to be filled in before anything is sent. */
export function customModelProblem(
  { apiKey, model, baseUrl }: CustomModelForm,
  option: Option,
  capability: CapabilityKind,
): TextPair | undefined {
  if (!apiKey.trim()) return keyMissing;
  if (capability === 'chat' && !model.trim()) return CAPABILITY_ERROR_MESSAGES.MODEL_REQUIRED;
  const lacksAddress = option?.baseUrl === 'required' && !baseUrl.trim();
  return lacksAddress ? CAPABILITY_ERROR_MESSAGES.INVALID_BASE_URL : undefined;
}

export const takesVoice = (option: Option, capability: CapabilityKind) =>
  capability === 'speech' && option?.voice === true;

export const customKeyAddress = (teamId: TeamId, capability: CapabilityKind) =>
  path`/personal-ai/${teamId}/capabilities/${capability}/custom`;

export function customModelSave(
  form: CustomModelForm,
  option: Option,
  capability: CapabilityKind,
  teamId: TeamId,
): SealedSave {
  const { provider } = form;
  const [apiKey, voice] = [form.apiKey.trim(), form.voice.trim()];
  // A voice belongs to the provider's account and is as secret as its key.
  const hasVoice = takesVoice(option, capability) && voice !== '';
  return {
    address: customKeyAddress(teamId, capability),
    settings: {
      provider,
      model: form.model.trim() || null,
      region: form.region || null,
      baseUrl: (option?.baseUrl && form.baseUrl.trim()) || null,
    },
    secret: hasVoice ? JSON.stringify({ schema: 'kovalo-media-key-v1', apiKey, voice }) : apiKey,
    field: 'sealedKey',
    capability,
    provider,
  };
}
