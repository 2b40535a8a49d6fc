/*
 * Drives the Markdown screen for documents against a simulated server: previewing, a refused and a
 * successful save of a draft, a failed load, and the filling of a site that has no documents yet.
 */
import { screen, waitFor } from '@testing-library/react';
import { HttpResponse, http } from 'msw';
import { expect, test, vi } from 'vitest';
import { fails, platform, server } from '../../testing/platform';
import { showInConsole } from '../../testing/showInConsole';
import { DocumentsManagement } from './DocumentsManagement';

function open() {
  const { user } = showInConsole(<DocumentsManagement />, '/admin/documents');
  const press = async (name: string | RegExp) => user.click(await screen.findByRole('button', { name }));
  return { user, press };
}

test('a document is previewed and kept as a draft, which readers don’t see', async () => {
  const told = vi.spyOn(window, 'alert').mockReturnValue();
  const { user, press } = open();
  await screen.findByText('请选择一个文档类型进行编辑');
  await press(/联系我们.*草稿/);
  await user.type(screen.getByLabelText('内容'), '## Hello <b>');
  await press('预览');
  // The typed `<b>` is part of the heading's name, so the preview shows it as letters and not as
  // markup.
  screen.getByRole('heading', { name: 'Hello <b>' });
  await user.selectOptions(screen.getByLabelText('状态'), 'draft');
  server.use(
    http.put('*/api/admin/documents/contact', () => HttpResponse.json({ success: false, message: 'Busy' })),
  );
  await press('保存更改');
  // A refusal is told in a dialog, exactly once and in the server's words, while the success
  // further down appears as a notice on the page.
  await waitFor(() => expect(told).toHaveBeenCalledExactlyOnceWith('Busy'));
  server.resetHandlers();
  await press('保存更改');
  await screen.findByText('文档已保存');
  expect(platform.siteDocuments.versionsOf('contact')[0]).toMatchObject({
    title: '联系我们',
    content: '## Hello <b>',
    status: 'draft',
  });
  // The draft is stored as the newest version, but readers get nothing, as no version of this
  // document is published.
  expect(platform.siteDocuments.shown('contact')).toBeUndefined();
});

test('a site without documents gets its first texts; after a failed load nothing can be edited', async () => {
  // The failed load is logged on purpose; the spy keeps it out of the test's output.
  vi.spyOn(console, 'error').mockReturnValue();
  server.use(fails('/admin/documents', 500));
  const { press } = open();
  await screen.findByText('加载失败');
  expect(screen.getByRole<HTMLButtonElement>('button', { name: /帮助中心/ }).disabled).toBe(true);
  server.resetHandlers();
  // Only the first list is empty. The second reading, after the first texts were sent, gets what
  // the simulated server has really stored.
  server.use(http.get('*/api/admin/documents', () => HttpResponse.json({ success: true }), { once: true }));
  await press('重试');
  await press(/联系我们.*已发布/);
  expect(screen.getByLabelText<HTMLTextAreaElement>('内容').value).toMatch(/^## 联系我们\n\n### 联系方式/);
});
