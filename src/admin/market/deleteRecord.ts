import { statusOf } from '../../core/api/errors';
import { unlessFoundDone } from '../../core/api/queries';
import { adminClient } from '../kit/adminClient';
import { unlessGone } from '../kit/sendEach';

const isGone = (address: string) =>
  adminClient.get(address).then(
    () => false,
    (error) => statusOf(error) === 404,
  );

/** Deletes what has this address; where the answer got lost, it counts whether it is still there. */
export const deleteRecord = (address: string) =>
  unlessFoundDone(unlessGone(adminClient.delete(address)), () => isGone(address));
