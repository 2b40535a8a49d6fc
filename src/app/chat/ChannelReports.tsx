/*
 * Switches between a weekly and a daily report of the open space, starting with the weekly one.
 */
import { useState } from 'react';
import { NewcomerOverview } from '../../chat/people/NewcomerOverview';
import { useChatText } from '../../chat/view/openChat';
import { ChoiceButtons } from '../../core/ui/controls/ChoiceButtons';
import { DailyReports } from '../../memory/DailyReports';

/** What the open space has been doing, by weeks and by days. */
export function ChannelReports() {
  const t = useChatText();
  const [view, setView] = useState<'weekly' | 'daily'>('weekly');
  // Both reports stay mounted and are merely hidden, so switching keeps their state. The daily one
  // is told through isOpen whether it is on display.
  return (
    <>
      <ChoiceButtons
        options={[
          ['weekly', t('Weekly report', '周报')],
          ['daily', t('Daily report', '日报')],
        ]}
        value={view}
        onChange={setView}
        className="mb-5"
      />
      <div hidden={view !== 'weekly'}>
        <NewcomerOverview />
      </div>
      <div hidden={view !== 'daily'}>
        <DailyReports isOpen={view === 'daily'} />
      </div>
    </>
  );
}
