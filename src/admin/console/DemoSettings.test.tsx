import { screen } from '@testing-library/react';
import userEvent from '@testing-library/user-event';
import { afterEach, beforeEach, expect, test, vi } from 'vitest';
import { show } from '../../testing/show';
import { LogSettings } from './LogSettings';
import { SystemSettings } from './SystemSettings';

const alert = vi.fn();
beforeEach(() => vi.stubGlobal('alert', alert.mockClear()));
afterEach(() => vi.unstubAllGlobals());

const field = (name: RegExp) => screen.getByLabelText<HTMLInputElement>(name);
const user = userEvent.setup();
const save = () => user.click(screen.getByRole('button', { name: '保存设置' }));

test('fields that are switched off hold up no save', async () => {
  show(<LogSettings />);
  await user.clear(field(/审计日志保留天数/));
  await save();
  expect(alert).not.toHaveBeenCalled();
  await user.click(field(/启用审计日志/));
  await save();
  expect(alert).toHaveBeenCalledExactlyOnceWith('设置已保存（演示模式）');
  await user.click(field(/启用错误邮件告警/));
  await save();
  expect(alert).toHaveBeenCalledOnce();
});

test('a site needs its name, address and support address', async () => {
  show(<SystemSettings />);
  expect(field(/维护提示信息/).disabled).toBe(true);
  await save();
  await user.type(field(/网站名称/), 'Kovalo');
  await user.type(field(/网站 URL/), 'https://kovalo.test');
  await user.type(field(/支持邮箱/), 'nobody');
  await save();
  expect(alert).not.toHaveBeenCalled();
  await user.type(field(/支持邮箱/), '@kovalo.test{Enter}');
  expect(alert).toHaveBeenCalledOnce();
});
