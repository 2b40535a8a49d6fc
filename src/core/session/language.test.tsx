/*
 * Runs the language state against the mocked platform through a small component that prints a
 * greeting and the save error. Each test renders it for a signed-in user, calls changeLanguage
 * from outside and reads the outcome from the screen.
 */
import { act, screen, waitFor } from '@testing-library/react';
import { HttpResponse, http } from 'msw';
import { expect, test } from 'vitest';
import { platform, server, signInAs } from '../../testing/platform';
import { show } from '../../testing/show';
import { changeLanguage, useLanguage, useText } from './language';
import { readStored } from './storage';

function Greeting() {
  const t = useText();
  const { error } = useLanguage();
  return (
    <p>
      {t('Hello', '你好')} {error}
    </p>
  );
}

test('a user reads the language that the server keeps, and choices are saved in their order', async () => {
  signInAs('Jun');
  show(<Greeting />);
  await screen.findByText('你好');
  expect(readStored('language')).toBe('zh');

  // The first save takes longer, and still the last choice is the one that stays.
  let delay = 60;
  // The handler returns nothing, so after its wait msw hands the request on to the next matching
  // handler.
  server.use(
    http.patch('*/api/kovalo/preferences', async () => {
      await new Promise((wait) => setTimeout(wait, delay));
      delay -= 30;
    }),
  );
  // Both calls start together, but the second save is chained behind the first: 'en' waits 60 ms,
  // then 'zh' 30 ms.
  await act(() => Promise.all([changeLanguage('en'), changeLanguage('zh')]));
  screen.getByText('你好');
  expect(platform.store.people.find(({ username }) => username === 'Jun')?.language).toBe('zh');
});

test('a choice that the server did not keep stays on screen, with a word about it', async () => {
  signInAs('Mira');
  server.use(
    http.patch('*/api/kovalo/preferences', () =>
      HttpResponse.json({ success: true, data: { language: 'en' } }),
    ),
  );
  show(<Greeting />);
  await screen.findByText('Hello');
  // The answer names 'en', not 'zh', so save throws although the request succeeded, and the
  // message comes in the language just chosen.
  await act(() => changeLanguage('zh'));
  await waitFor(() => screen.getByText('你好 语言保存失败，请重试。'));
});
