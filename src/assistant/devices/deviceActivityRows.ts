import { useState } from 'react';
import { shallow } from 'zustand/shallow';
import type { RowSource } from '../../chat/view/list/rowViews';
import type { PanelRows } from '../../chat/view/list/timeline';
import { type DeviceActivityRow, ReplyDeviceActivity } from './DeviceActivityStrip';
import type { DeviceActivity } from './deviceActivities';
import { usePlacedActivities } from './useDeviceActivities';

/** Makes a row for each reply; it stays the same object for as long as its steps are. */
function createRows() {
  let known = new Map<string, DeviceActivityRow[]>();
  return (byReply: ReadonlyMap<string, readonly DeviceActivity[]>): PanelRows<DeviceActivityRow> => {
    const after = new Map<string, DeviceActivityRow[]>();
    for (const [id, items] of byReply) {
      const before = known.get(id);
      const row = { kind: 'device-activity', key: `devices-${id}`, items } as const;
      after.set(id, before && shallow(before[0]?.items, items) ? before : [row]);
    }
    known = after;
    return { after };
  };
}

function useDeviceActivityRows() {
  const [rowsOf] = useState(createRows);
  return rowsOf(usePlacedActivities().byReply);
}

/** What the assistant did on its owner's devices, below the reply that it belongs to. */
export const deviceActivityRows: RowSource = {
  useRows: useDeviceActivityRows,
  views: { 'device-activity': ReplyDeviceActivity },
};
