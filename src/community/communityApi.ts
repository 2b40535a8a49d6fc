import { http } from '../core/api/clients';
import { ApiError } from '../core/api/errors';
import type { CommunityHotData } from './records';

/** Gives the answer's data. A failure for which the server has no words gets those of the request. */
async function dataOf<T>(request: Promise<{ data: T }>, failure: string): Promise<T> {
  try {
    return (await request).data;
  } catch (error) {
    if (error instanceof ApiError) error.message ||= failure;
    throw error;
  }
}

/** The forum's requests. */
export const communityApi = {
  getHotData: () =>
    dataOf(http.get<CommunityHotData | null>('/community/hot', { anonymous: true }), '获取热议数据失败'),
};
