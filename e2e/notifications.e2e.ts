import { expect } from 'vitest';
import { browserTest } from './fixture';

browserTest('shipped')(
  'a notification that loads another page is marked as read on the way',
  async ({ app }) => {
    const { page, platform } = app;
    await app.signIn('Mira');
    platform.notifications.tell(1, {
      type: 'system',
      title: ['Your wallet has a history', '钱包有历史记录了'],
      message: ['', ''],
      actionUrl: '/wallet#history',
    });
    await page.goto('/notifications');
    await page.getByRole('button', { name: 'Your wallet has a history' }).click();
    await page.waitForURL('**/wallet#history');
    expect(platform.notifications.of(1)[0]?.isRead).toBe(true);
  },
);
