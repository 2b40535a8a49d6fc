/*
 * Checks how the form for an own key is filled, changed and turned into a request, using a small
 * made-up set of providers. A record goes through readCapabilities into firstForm, so those cases
 * cover the saved key and the list of offered providers together. The later cases pass a form
 * straight to withRegion, withProvider, customModelSave and customModelProblem. These return new
 * values, so one form can serve several cases.
 */
import { expect, test } from 'vitest';
import { type CapabilityKind, readCapabilities } from '../records';
import { customModelProblem, customModelSave, firstForm, withProvider, withRegion } from './customModel';

/**
 * The order counts: own stands before lark, so it comes first for speech. Its empty lists still
 * offer the capability, because offeredProviders asks only whether a list is there.
 */
const providers = {
  north: {
    label: 'North',
    models: { chat: ['aurora'], image: ['lumen'] },
    modelsByRegion: { cn: { chat: ['aurora-cn'] } },
    regions: ['global', 'cn'],
  },
  own: { label: 'Own server', models: { chat: [], speech: [] }, baseUrl: 'required' },
  lark: { label: 'Lark', models: { speech: ['hd'] }, voice: true },
};

function formFor(capability: CapabilityKind, saved?: object) {
  // A saved key given here reaches the form for capabilities other than chat; savedKey looks for
  // the chat key in chatCustom.
  const snapshot = readCapabilities({
    customProviders: providers,
    capabilities: [{ capability, custom: saved }],
  });
  if (!snapshot) throw new Error('No record.');
  return firstForm(snapshot, capability);
}

test('the dialog opens with what was saved, or with the first provider that has the capability', () => {
  expect(formFor('speech')).toMatchObject({ provider: 'own', model: '', region: '' });
  expect(formFor('image')).toMatchObject({ provider: 'north', model: 'lumen', region: 'global' });
  const saved = { provider: 'north', model: '', region: 'cn', baseUrl: 'https://old.test' };
  expect(formFor('image', saved)).toMatchObject({ ...saved, model: 'lumen' });
  // A provider that is gone or has no image models resets the whole form. An unknown region resets
  // only the region, so the address stays.
  for (const outdated of [{ provider: 'gone' }, { provider: 'lark' }, { region: 'eu' }]) {
    expect(formFor('image', { ...saved, ...outdated })).toMatchObject({
      provider: 'north',
      region: 'global',
      baseUrl: outdated.provider ? '' : 'https://old.test',
    });
  }
});

test('another provider or region brings its own first choices', () => {
  const typed = { ...formFor('chat'), baseUrl: 'https://old.test', apiKey: 'key', voice: 'alto' };
  const cn = withRegion(typed, 'cn', providers.north, 'chat');
  expect(cn).toMatchObject({ region: 'cn', model: 'aurora-cn', apiKey: 'key' });
  // The global region has no list of its own here, so withRegion keeps the model instead of
  // clearing it.
  expect(withRegion(cn, 'global', providers.north, 'chat').model).toBe('aurora-cn');
  const other = withProvider(cn, 'own', { ...providers.own, baseUrl: 'required' }, 'chat');
  // toEqual compares the whole form, so a key, voice or address left over from north would fail
  // here.
  expect(other).toEqual({ provider: 'own', model: '', region: '', baseUrl: '', apiKey: '', voice: '' });
});

/**
 * The spaces are deliberate: they show which fields are trimmed and that a blank model counts as
 * empty.
 */
const form = {
  provider: 'lark',
  model: ' ',
  region: '',
  baseUrl: ' https://a.test ',
  apiKey: ' k ',
  voice: ' alto ',
};

test('a request carries what the provider takes, and seals a voice with its key', () => {
  const save = customModelSave(form, providers.lark, 'speech', 11);
  expect(save.address).toBe('/personal-ai/11/capabilities/speech/custom');
  // The form has an address, but lark declares no baseUrl, so null is sent in its place.
  expect(save.settings).toEqual({ provider: 'lark', model: null, region: null, baseUrl: null });
  // The secret is compared as text, so the order of the JSON fields matters too.
  expect(save.secret).toBe('{"schema":"kovalo-media-key-v1","apiKey":"k","voice":"alto"}');
  expect(customModelSave({ ...form, voice: ' ' }, providers.lark, 'speech', 11).secret).toBe('k');
  expect(customModelSave(form, providers.lark, 'image', 11).secret).toBe('k');
  const own = { ...providers.own, baseUrl: 'optional' } as const;
  expect(customModelSave(form, own, 'chat', 11).settings).toMatchObject({ baseUrl: 'https://a.test' });
});

test('a form tells what is missing', () => {
  const own = { ...providers.own, baseUrl: 'required' } as const;
  const missing = (changes: object, capability: CapabilityKind = 'image') =>
    customModelProblem({ ...form, ...changes }, own, capability)?.[0];
  expect(missing({ apiKey: ' ' })).toBe('Enter the key.');
  // The blank model only counts for chat; the same form passes for image below.
  expect(missing({}, 'chat')).toBe('Enter the model name.');
  expect(missing({ baseUrl: '' })).toMatch(/^The address must start/);
  expect(missing({})).toBeUndefined();
});
