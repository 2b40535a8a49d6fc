/*
 * Serves what a person shows and controls about the own account: profile, password, figures,
 * follows, identity papers, uploads and devices. At the start it adds sample details directly to
 * the people in the store, so profile fields live on the same objects that other features read.
 * Identity papers are passed on to `platform.identities`, and figures are put together from
 * several parts of the platform. Only the device lists are kept here, filled for each person at
 * the first need.
 */
import { bodyOf, done, refuse } from '../answers.ts';
import type { Feature } from '../context.ts';
import type { Person } from '../store.ts';
import type { IdentityForm } from './identityRecords.ts';
import { accountOf } from './session.ts';

interface Details {
  gender: string;
  phone: string;
  location: string;
  website: string;
  skills: string[];
  socialLinks: Record<string, string>;
}

/**
 * The keys are usernames and are looked up once at the start, so a later change of name loses
 * nothing.
 */
const details: Record<string, Partial<Details>> = {
  Mira: {
    gender: 'female',
    phone: '+1 555 0134',
    location: 'Portland, Oregon',
    website: 'https://holt-lamps.example',
    skills: ['Lighting design', 'Woodwork', 'Beekeeping', 'Photography'],
    socialLinks: { github: 'https://github.com/miraholt', linkedin: '', twitter: '', blog: '' },
  },
  Jun: { gender: 'male', location: '杭州', skills: ['徒步', '摄影'] },
  Atlas: { skills: ['Research', 'Summaries'] },
};

/** What a person may change about the own account. */
const editable = [
  'username',
  'bio',
  'avatar',
  'phone',
  'location',
  'website',
  'gender',
  'skills',
  'socialLinks',
] as const;

/** Profiles, their figures, who follows whom, identity verification and signed-in devices. */
export const profile: Feature = (api, platform) => {
  const { people } = platform.store;
  // Where there is no entry, `Object.assign` gets undefined and leaves the person as is.
  for (const person of people) Object.assign(person, details[person.username]);
  // Looks in the crowd too, so profiles and figures also work for those who are not in the store.
  // An id that is no number becomes NaN and ends in the 404.
  const personOf = (id: unknown) =>
    [...people, ...platform.crowd].find((person) => person.id === Number(id)) ??
    refuse(404, 'User not found.');

  api.get('/auth/profile/:id', (c) => {
    platform.me(c);
    // The phone number is taken out here because the profile may be someone else's. The answer to
    // a change of one's own profile below does not take it out.
    const { phone, ...user } = accountOf(personOf(c.req.param('id'))) as Partial<Person & Details>;
    return done(c, { user });
  });

  api.put('/auth/profile', async (c) => {
    const me = platform.me(c);
    const changes = await bodyOf<Person & Details>(c);
    // A missing username means no change and passes; one made of blanks is refused.
    if (changes.username !== undefined && !changes.username.trim()) refuse(400, 'The username is empty.');
    // Leaving out `me` lets a form send the unchanged name back without a conflict.
    if (people.some((one) => one !== me && one.username === changes.username))
      refuse(409, 'This username is taken.');
    // Copies only the listed fields, so an `id` or `password` in the body has no effect. The test
    // is whether the field was sent, not what it holds, so an empty text clears it.
    for (const field of editable) if (field in changes) Object.assign(me, { [field]: changes[field] });
    return done(c, { user: accountOf(me) });
  });

  api.put('/auth/change-password', async (c) => {
    const me = platform.me(c);
    const { currentPassword, newPassword = '' } = await bodyOf<Record<string, string>>(c);
    if (currentPassword !== me.password) refuse(401, 'The current password is wrong.');
    // Six characters are enough, five are not.
    if (newPassword.length < 6) refuse(400, 'The new password is too short.');
    me.password = newPassword;
    return done(c);
  });

  // Each follow is one text, reader first: '1>4' means that person 1 follows person 4.
  const { follows } = platform.figures;

  // `reader` is whoever looks, not whoever is described, and only the language is needed. The
  // standings are spread last, so they win where a name occurs twice.
  function statsOf(person: Person, reader: Pick<Person, 'language'>) {
    const figures = platform.figures.of(person);
    return {
      followers: figures.followersCount,
      following: figures.followingCount,
      completedTasks: figures.completedTasks,
      publishedTasks: figures.publishedTasks,
      publishedSkills: figures.publishedSkills,
      totalLikes: figures.likesCount,
      ...platform.standings.statsOf(person, reader),
    };
  }

  api.get('/stats/user', (c) => {
    const me = platform.me(c);
    const totalPoints = platform.wallets.balanceOf(me.id).balance;
    // The balance is added only here, so figures read by id do not carry it.
    return done(c, { stats: { ...statsOf(me, me), totalPoints } });
  });
  api.get('/stats/user/:id', (c) => {
    // Visitors may read it, too.
    const reader = c.req.header('Authorization') ? platform.me(c) : ({ language: 'en' } as const);
    return done(c, { stats: statsOf(personOf(c.req.param('id')), reader) });
  });

  // Written without `done` so that `isFollowing` stands beside `success` at the top level.
  api.get('/follow/check/:id', (c) =>
    c.json({ success: true, isFollowing: follows.has(`${platform.me(c).id}>${c.req.param('id')}`) }),
  );
  api.post('/follow/follow/:id', (c) => {
    // Looking the person up first refuses unknown ids before anything is noted. Following twice
    // changes nothing, as `follows` is a set.
    const { id } = personOf(c.req.param('id'));
    follows.add(`${platform.me(c).id}>${id}`);
    return done(c);
  });
  api.delete('/follow/unfollow/:id', (c) => {
    follows.delete(`${platform.me(c).id}>${c.req.param('id')}`);
    return done(c);
  });

  api.get('/kyc/status', (c) => done(c, platform.identities.statusOf(platform.me(c).id)));

  api.post('/kyc/submit', async (c) => {
    const me = platform.me(c);
    const form = await bodyOf<IdentityForm>(c);
    if (!form.idFrontImage) refuse(400, 'The photo of the document is missing.');
    platform.identities.submit(me.id, form);
    return done(c);
  });

  api.post('/upload', async (c) => {
    const { id } = platform.me(c);
    const { file } = await c.req.parseBody();
    // `parseBody` gives a plain text field as a string, which is refused here just like a missing
    // one.
    if (!(file instanceof File)) refuse(400, 'The file is missing.');
    // The person and the time keep equal file names apart. Encoding turns a slash in the name into
    // %2F, so the name stays one part of the path: 'a b.png' ends in '-a%20b.png'.
    const url = `/uploads/${id}-${platform.now()}-${encodeURIComponent(file.name)}`;
    platform.files.set(url, file);
    return done(c, { url, name: file.name, size: file.size });
  });

  api.delete('/upload', (c) => {
    platform.me(c);
    return done(c);
  });

  const devices = new Map<number, { id: string; isCurrent: boolean }[]>();
  const opened = platform.now();
  // The samples are stored on the first call, so devices ended later stay gone and the times shown
  // stay those of that first call.
  const devicesOf = ({ id, createdAt }: Person) => {
    // Whoever has registered since then has no other device yet.
    const isNew = Date.parse(createdAt) > opened;
    const ago = (minutes: number) => new Date(platform.now() - minutes * 60_000).toISOString();
    const samples = [
      { id: 's1', platform: 'linux', deviceLabel: 'Chrome on Linux', isCurrent: true, lastUsedAt: ago(0) },
      {
        id: 's2',
        platform: 'iOS',
        deviceLabel: 'iPhone 17',
        isCurrent: false,
        lastUsedAt: ago(95),
        ipAddress: '203.0.113.24',
      },
      { id: 's3', isCurrent: false, lastUsedAt: ago(4000), ipAddress: '198.51.100.7' },
    ];
    const list = devices.get(id) ?? samples.filter(({ isCurrent }) => isCurrent || !isNew);
    devices.set(id, list);
    return list;
  };

  api.get('/auth/sessions', (c) => done(c, { sessions: devicesOf(platform.me(c)) }));

  api.delete('/auth/sessions/:id', (c) => {
    const me = platform.me(c);
    const list = devicesOf(me);
    const ended = list.find(({ id }) => id === c.req.param('id')) ?? refuse(404, 'Unknown device.');
    // Ending the current device withdraws the person's access and refresh tokens and leaves the
    // list as it is. Any other device is only taken off the list.
    if (ended.isCurrent)
      for (const kind of ['access', 'refresh'] as const) platform.tokens.withdraw(kind, me.id);
    else
      devices.set(
        me.id,
        list.filter((device) => device !== ended),
      );
    return done(c, { isCurrent: ended.isCurrent });
  });

  api.post('/auth/sessions/revoke-others', (c) => {
    const me = platform.me(c);
    // Goes through `devicesOf`, so it also works before the list was ever read; the reduced list
    // is then kept instead of the samples.
    devices.set(
      me.id,
      devicesOf(me).filter((device) => device.isCurrent),
    );
    return done(c);
  });
};
