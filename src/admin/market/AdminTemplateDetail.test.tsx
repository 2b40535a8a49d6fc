/*
 * These tests open one template on its detail page and follow it through reading, editing, saving,
 * cancelling and deleting. They look closely at the body of the save, because fields come from a
 * form where lists are typed as JSON, while untouched values must go back as they were. Others
 * make the server fail first, to see that typed text, the question before a deletion and the
 * choice of categories survive until a second attempt. Here the page is shown under its route,
 * since it reads the id from the address.
 */
import { screen, waitFor, within } from '@testing-library/react';
import { HttpResponse, http } from 'msw';
import { expect, test, vi } from 'vitest';
import { fails, losesAnswer, platform, server, signInAsOperator } from '../../testing/platform';
import { show } from '../../testing/show';
import { AdminTemplateDetail } from './AdminTemplateDetail';

function open(id: number) {
  signInAsOperator('admin');
  const view = show(<AdminTemplateDetail />, { at: `/admin/templates/${id}`, route: '/admin/templates/:id' });
  const press = async (name: string | RegExp) => view.user.click(await screen.findByRole('button', { name }));
  return { ...view, press };
}

const templateOf = (id: number) => platform.templates.find((one) => one.id === id);

test('lists and amounts are typed as JSON, and what nobody touched keeps its value', async () => {
  const { user, press } = open(500);
  await screen.findByText('["Photography","Retouching"]');
  await press('编辑模板');
  // One added space is enough to count as a change, and it must stay in the field as typed instead
  // of being parsed and written out again.
  await user.type(screen.getByLabelText('所需技能'), ' ');
  await user.clear(screen.getByLabelText('预计工期(天)'));
  expect(screen.getByLabelText('所需技能')).toHaveProperty('value', '["Photography","Retouching"] ');
  server.use(fails('/admin/templates/500', 500));
  await press('保存修改');
  await screen.findByText('更新失败');
  server.resetHandlers();
  const sent: object[] = [];
  // This handler only listens: it returns nothing, so the platform's own handler still stores the
  // template.
  server.use(
    http.put('*/api/admin/templates/500', async ({ request }) => {
      // A request body can be read just once, so the copy is read here and the original is left
      // for the handler that answers.
      sent.push((await request.clone().json()) as object);
    }),
  );
  await press('保存修改');
  await screen.findByText('更新成功');
  // The edited list goes out as the typed string, the emptied number as null, and the untouched
  // budget as the object it was.
  expect(sent).toMatchObject([
    {
      requiredSkills: '["Photography","Retouching"] ',
      budgetRange: { min: 80, max: 160 },
      estimatedDays: null,
      tags: [],
    },
  ]);
  await screen.findByRole('button', { name: '编辑模板' });
});

test('categories that failed to load are asked for again when editing begins', async () => {
  vi.spyOn(console, 'error').mockReturnValue();
  server.use(fails('/templates/meta/categories', 500));
  const { press } = open(500);
  await screen.findByRole('button', { name: '编辑模板' });
  // The handlers are reset only after the failure was logged; otherwise the first request might
  // still succeed and the test would prove nothing.
  await waitFor(() => expect(console.error).toHaveBeenCalledWith('加载分类失败:', expect.anything()));
  server.resetHandlers();
  await press('编辑模板');
  await waitFor(() => expect(screen.getByLabelText('分类').children.length).toBeGreaterThan(2));
});

test('a save sends back the nulls of fields that nobody touched; a stored text reads as it was typed', async () => {
  const stored = { id: 500, type: 'task', name: 'Knots', category: null, requiredSkills: '["Ropes"]' };
  const template = { ...stored, budgetRange: { min: 80, max: null } };
  const sent: unknown[] = [];
  // Both handlers answer by themselves here, so the stored template holds exactly the nulls under
  // test and the platform's data plays no part.
  server.use(
    http.get('*/api/admin/templates/500', () => HttpResponse.json({ success: true, data: template })),
    http.put('*/api/admin/templates/500', async ({ request }) => {
      sent.push(await request.json());
      return HttpResponse.json({ success: true });
    }),
  );
  const { press } = open(500);
  await screen.findByText('["Ropes"]');
  await press('编辑模板');
  await press('保存修改');
  await screen.findByText('更新成功');
  // Null in the category and in the upper end of the budget come back unchanged. Only tags is
  // added, as an empty list, because the stored template had none.
  expect(sent).toEqual([{ ...template, tags: [] }]);
});

test('a template for skills has tags; without saving everything is as before', async () => {
  const template = platform.templates.find(({ type, tags }) => type === 'skill' && tags?.length);
  if (!template) throw new Error('No template has tags.');
  const { press } = open(template.id);
  // The text is taken before anything is pressed, as the later steps compare with it, once after
  // cancelling and once after Python was added.
  const before = template.tags?.join('、') ?? '';
  await press('编辑模板');
  await press(`× ${template.tags?.[0]}`);
  await press('取消编辑');
  // The removed tag is back because cancelling drops the changes, and the page reads from the
  // loaded record again.
  await screen.findByText(before);
  await press('编辑模板');
  await press(/Python/);
  await press('保存修改');
  await screen.findByText(`${before}、Python`);
  expect(templateOf(template.id)?.tags).toContain('Python');
});

test('a template is deleted after a question, which stays open when that fails, and leaves with one that has gone', async () => {
  const { user, press, address } = open(500);
  await press('删除模板');
  // The dialog and its button bear the same name, so the button is looked up inside the dialog.
  const dialog = within(await screen.findByRole('dialog', { name: '确认删除' }));
  server.use(http.delete('*/api/admin/templates/500', () => HttpResponse.json({}, { status: 500 })));
  await user.click(dialog.getByRole('button', { name: '确认删除' }));
  await screen.findByText('删除失败');
  server.use(losesAnswer('/admin/templates/500'));
  await user.click(dialog.getByRole('button', { name: '确认删除' }));
  // The first failure's message is still on the screen, so only a second one proves that the
  // second attempt has failed as well.
  await waitFor(() => expect(screen.getAllByText('删除失败')).toHaveLength(2));
  server.resetHandlers();
  // The button is pressed again only after it has left its disabled state, when the failed attempt
  // is over.
  await waitFor(() => expect(dialog.getByRole('button', { name: '确认删除' }).ariaDisabled).not.toBe('true'));
  await user.click(dialog.getByRole('button', { name: '确认删除' }));
  await waitFor(() => expect(address()).toBe('/admin/templates'));
  expect(templateOf(500)).toBeUndefined();
});
