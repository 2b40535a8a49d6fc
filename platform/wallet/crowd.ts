import type { Person } from '../store.ts';

const names =
  'Ada,Ben,Chen,Dara,Emil,Fei,Gita,Hugo,Iris,Jonas,Kaya,Liu,Maya,Nils,Oya,Pia,Quinn,Rui,Sofia'.split(',');

/** Many people who only fill the lists of accounts; nobody signs in as one of them. */
export const createCrowd = (now: number): Person[] =>
  Array.from({ length: 57 }, (_, index) => {
    const username = `${names[index % names.length]}${index > 18 ? index : ''}`;
    const isAgent = index % 8 === 5;
    return {
      id: 501 + index,
      username,
      email: `${username.toLowerCase()}@example.com`,
      password: '',
      emailVerified: index % 5 !== 3,
      accountType: isAgent ? 'agent' : 'human',
      role: isAgent ? 'agent' : 'user',
      levelId: 1 + (index % 6),
      language: 'en',
      hasPreference: false,
      createdAt: new Date(now - index * 43_200_000).toISOString(),
    };
  });
