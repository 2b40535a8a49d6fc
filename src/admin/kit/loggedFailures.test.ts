/*
 * Checks both helpers with an error that carries the server's message and one that carries none.
 */
import { expect, test, vi } from 'vitest';
import { ApiError } from '../../core/api/errors';
import { explainOrLog, logLoad } from './loggedFailures';

test('what the server says is told apart from a failure without words', () => {
  const logged = vi.spyOn(console, 'error').mockReturnValue();
  const refused = new ApiError({ status: 200, body: { message: '没有权限' } });
  const broken = new ApiError({ lost: 'network' });
  expect(() => logLoad('获取评论列表')(refused)).toThrow(refused);
  expect(() => logLoad('获取评论列表')(broken)).toThrow(broken);
  expect(explainOrLog('批准评论')(refused)).toBe('没有权限');
  expect(explainOrLog('批准评论')(broken)).toBe('批准评论失败');
  // Four calls leave three entries: `explainOrLog` writes nothing when the server's words are
  // already its result.
  expect(logged.mock.calls).toEqual([
    ['获取评论列表失败:', '没有权限'],
    ['获取评论列表错误:', broken],
    ['批准评论错误:', broken],
  ]);
});
