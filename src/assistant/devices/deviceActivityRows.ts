import { useState } from 'react';
import { createReplyRows } from '../../chat/view/list/replyRows';
import type { RowSource } from '../../chat/view/list/rowViews';
import { ReplyDeviceActivity } from './DeviceActivityStrip';
import type { DeviceActivity } from './deviceActivities';
import { usePlacedActivities } from './useDeviceActivities';

const kind = 'device-activity';

function useDeviceActivityRows() {
  const [rowsOf] = useState(() => createReplyRows<DeviceActivity>(kind));
  return rowsOf(usePlacedActivities().byReply);
}

/** What the assistant did on its owner's devices, below the reply that it belongs to. */
export const deviceActivityRows: RowSource = {
  useRows: useDeviceActivityRows,
  views: { [kind]: ReplyDeviceActivity },
};
