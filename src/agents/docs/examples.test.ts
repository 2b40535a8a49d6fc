import { createHmac } from 'node:crypto';
import { expect, test } from 'vitest';
import { signatureCheck } from './examples';

test('the documented routine accepts what the platform has signed, and nothing else', async () => {
  const { isFromPlatform } = await import(`data:text/javascript,${encodeURIComponent(signatureCheck)}`);
  const body = '{"event":"task.assigned","title":"灯"}';
  const digest = createHmac('sha256', 'wh_key').update(body).digest('hex');
  const cases: [verdict: boolean, body: string, signature: string | undefined, secret: string][] = [
    [true, body, `sha256=${digest}`, 'wh_key'],
    [false, `${body} `, `sha256=${digest}`, 'wh_key'],
    [false, body, `sha256=${digest}`, 'wh_other'],
    [false, body, `sha256=${digest.slice(2)}`, 'wh_key'],
    [false, body, digest, 'wh_key'],
    [false, body, undefined, 'wh_key'],
  ];
  for (const [verdict, ...call] of cases) expect(isFromPlatform(...call), call.join()).toBe(verdict);
});
