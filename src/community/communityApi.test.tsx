/*
 * Checks communityApi at the level of requests: the query that getPosts writes, the message that a
 * refused request ends up with, and how listedCategories reads each form of the category answer.
 */
import { HttpResponse, http } from 'msw';
import { expect, test } from 'vitest';
import { fails, server, signInAs } from '../testing/platform';
import { listedCategories } from './categories';
import { communityApi } from './communityApi';

test('posts are asked for with whatever is set, and the failure of a request has its own words', async () => {
  const asked: string[] = [];
  server.use(
    http.get('*/api/community/posts', ({ request }) => void asked.push(new URL(request.url).search)),
  );
  // 0 and the empty text count as not set and are left out of the query.
  await communityApi.getPosts({ categoryId: 0, tag: '' });
  await communityApi.getPosts({ tag: 'lamps & light', categoryId: 2, page: 3 });
  await communityApi.getPosts('limit=5&sort=odd');
  expect(asked).toEqual([
    '?sort=hot&page=1&limit=20',
    '?sort=hot&page=3&limit=20&categoryId=2&tag=lamps+%26+light',
    '?limit=5&sort=odd',
  ]);

  server.use(fails('/community/vote', 200), fails('/community/hot', 200, { message: 'Closed today.' }));
  signInAs('Mira');
  // A refusal without a message gets the words of its request; the next one brings its own and
  // keeps them.
  await expect(communityApi.vote({ type: 1, postId: 1 }, [])).rejects.toThrow('操作失败');
  await expect(communityApi.getHotData()).rejects.toThrow('Closed today.');
  server.use(http.get('*/api/community/hot', () => HttpResponse.text('<html>')));
  await expect(communityApi.getHotData()).rejects.toThrow();
});

test.each([
  ['a tree', { categories: [{ id: 1, children: [{ id: 11 }] }], flat: false }, [1]],
  ['one row', { categories: [{ id: 1 }, null, { id: 11, parentId: 1 }] }, [1, 11]],
  ['a bare list', [{ id: 1 }], [1]],
  ['nothing', null, []],
  ['something else', 'categories', []],
])('categories that come as %s', (_, data, ids) => {
  expect(listedCategories(data).map(({ id }) => id)).toEqual(ids);
});
