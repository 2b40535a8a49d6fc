/*
 * Renders the dialog with different notices and checks what the reader sees: when a suspension
 * ends, what the button says, and where the policy link leads. `show` fills in the remaining
 * props, by default a suspension in English.
 */
import { render, screen } from '@testing-library/react';
import { expect, test } from 'vitest';
import { ModerationDialog } from './ModerationDialog';

const show = (notice: object, suspended = true, language: 'en' | 'zh' = 'en') =>
  render(
    <ModerationDialog notice={{ ...notice }} suspended={suspended} language={language} onClose={() => {}} />,
  );

test.each([
  [{ permanent: true, banUntil: '2030-01-01' }, 'Permanent (contact support to appeal)'],
  [{ banUntil: '2030-01-05T12:00:00' }, '1/5/2030, 12:00:00 PM'],
  [{}, 'Automatic upon expiry'],
])('a suspension with %j says when it ends', (notice, end) => {
  show(notice);
  expect(screen.getByText(/^Suspension ends: /).textContent).toBe(`Suspension ends: ${end}`);
  expect(screen.getByRole('button').textContent).toBe('Acknowledge & Sign out');
});

// The rows follow the order of fallbacks: the general address when the reader's language has none,
// the address for that language, and the built-in page when the given address is refused.
test.each([
  [{ policyUrls: { en: 'https://a.test/en' }, policyUrl: 'https://a.test/all' }, 'https://a.test/all'],
  [{ policyUrls: { zh: 'https://a.test/zh' } }, 'https://a.test/zh'],
  [{ policyUrl: 'javascript:alert(1)' }, 'https://kovalo.example/zh/acceptable-use/'],
])('the policy of %j for a Chinese reader is %s', (notice, address) => {
  show(notice, false, 'zh');
  expect(screen.getByRole('link').getAttribute('href')).toBe(address);
});
