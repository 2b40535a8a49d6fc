/*
 * Pins down the pure helpers behind the skill store: which links count as repositories, which
 * words a failed request gets, and how a package's facts read in both languages. The text
 * functions are made once with textIn, so no component or session is needed.
 */
import { expect, test } from 'vitest';
import { ApiError } from '../../core/api/errors';
import { textIn } from '../../core/session/texts';
import { isGithubLink, packageFacts, readPackageCheck, storeFailure } from './skills';

const [en, zh] = [textIn('en'), textIn('zh')];

test.each([
  ['https://github.com/mira/garden', true],
  ['HTTPS://GitHub.com/mira', true],
  ['http://github.com/mira/garden', false],
  ['https://github.com.example/mira', false],
  ['github.com/mira', false],
])('%s is a link to a repository: %s', (text, isLink) => {
  expect(isGithubLink(text)).toBe(isLink);
});

// A code that merely names an inherited object member, such as toString, must not pass for a known
// label; the server's own message wins there. With neither code nor message, the caller's fallback
// is returned.
test.each([
  [
    { code: 'PACKAGE_TOO_LARGE', message: 'Zu groß' },
    'The skill package exceeds 5 MB.',
    '技能包超过 5 MB 限制。',
  ],
  [{ code: 'toString', message: 'Busy' }, 'Busy', 'Busy'],
  [{ success: false }, 'Please retry.', 'Please retry.'],
])('the failure %j has its text', (body, english, chinese) => {
  const error = new ApiError({ status: 200, body });
  expect(storeFailure(error, en, 'Please retry.')).toBe(english);
  expect(storeFailure(error, zh, 'Please retry.')).toBe(chinese);
});

// 90 bytes round to 0 KB and are lifted to 1; 4700 / 1024 is about 4.59, so 5 KB.
test('what a package weighs is told in whole kilobytes', () => {
  const check = readPackageCheck({ source: 'clawhub' })({
    sha256: 'a',
    files: 3,
    sizeBytes: 90,
    domains: null,
  });
  expect(check && packageFacts(check, en)).toBe('3 files · 1 KB · licence not stated');
  expect(check && packageFacts({ ...check, sizeBytes: 4700, license: 'MIT', listing: {} }, zh)).toBe(
    '3 个文件 · 5 KB · 许可：MIT · 安装 0',
  );
});
