/*
 * Lets the user of a space see, filter, add, correct, restore and delete what the assistant
 * remembers. The cards are read per status, current or replaced, and filtered by type here. Every
 * change goes through one useCardChanges, whose busy flag, notice and error serve the whole panel.
 * Which card is being written is held in state and, from the first change on, also in a waiting
 * form, so that a later mount opens the same editor. Where the space has no cards, `otherwise`
 * takes the panel's place.
 */
import { type ReactNode, useState } from 'react';
import { useChatText, useOpenChat } from '../../chat/view/openChat';
import type { Text } from '../../core/session/texts';
import { useWaitingForm } from '../../core/session/useWaitingForm';
import { drawEach } from '../../core/ui/controls/Boundary';
import { Button } from '../../core/ui/controls/Button';
import { Card } from '../../core/ui/controls/Card';
import { ChoiceButtons } from '../../core/ui/controls/ChoiceButtons';
import { InSight } from '../../core/ui/controls/InSight';
import { useLeaveGuard } from '../../core/ui/controls/leaveGuards';
import { Notice } from '../../core/ui/controls/Notice';
import { useLastKnown } from '../../core/ui/lists/useLastKnown';
import { LoadFailure } from '../../core/ui/loading/LoadFailure';
import { LoadingLine } from '../../core/ui/loading/LoadingLine';
import { MemoryCardEditor } from './MemoryCardEditor';
import { MemoryCardItem } from './MemoryCardItem';
import { type CardStatus, type MemoryCard, useMemoryCards } from './memoryCards';
import { TypeSelect } from './TypeSelect';
import { useCardChanges } from './useCardChanges';

interface Edited {
  /** The card that is corrected, or a new one. */
  card?: MemoryCard | 'new' | undefined;
}

interface MemoryCardsPanelProps {
  isOpen: boolean;
  /** Stands in its place where the space has no cards. */
  otherwise: ReactNode;
}

/** What the assistant uses when it replies, and what it used before. Its user corrects it. */
export function MemoryCardsPanel({ isOpen, otherwise }: MemoryCardsPanelProps) {
  const t = useChatText();
  const { teamId, language } = useOpenChat().channel;
  const [status, setStatus] = useState<CardStatus>('active');
  // "all" is a value of the filter, not a type of card. Filtering works on the cards already read
  // and leaves the counts alone.
  const [type, setType] = useState('all');
  // Whoever comes back to a half-written text finds its editor open.
  const written = useWaitingForm<Edited>(`memory card in work of space ${teamId}`, {});
  // The waiting form is read only when the panel mounts. After that the state leads, and onWrite
  // below copies it back.
  const [edited, edit] = useState(written.form.card);
  // `data` has three meanings: undefined while there is no answer to use, null where the space has
  // no cards, and otherwise the cards with their counts.
  const { data, isError, refetch } = useMemoryCards(teamId, status, isOpen);
  // Whatever becomes of the chosen cards, the way to the others stays.
  const counts = useLastKnown(data)?.counts;
  const changes = useCardChanges();
  // Guards a running change even when no editor is open, as with deleting or restoring; unsaved
  // text is guarded by the editor itself.
  useLeaveGuard(changes.busy);

  // Stands below all the hooks, because React needs the same hooks in the same order at each
  // render.
  if (data === null) return otherwise;
  const failure = isError && (
    <LoadFailure language={language} onRetry={refetch}>
      {t('Could not load memories. Please retry.', '没能读取记忆，请重试。')}
    </LoadFailure>
  );
  const loading = <LoadingLine>{t('Loading…', '加载中…')}</LoadingLine>;
  // Without counts the two choices have no labels, so the failure or the loading line stands
  // alone. Once counts are known, a later failure appears inside the panel and the choices remain.
  if (!counts) return failure || loading;

  const isHistory = status === 'superseded';
  // Under History the edited card is passed over but not dropped, so its editor returns with
  // "Current". A new card has its editor above the list and is left out here.
  const corrected = isHistory || edited === 'new' ? undefined : edited;
  // Stays undefined until the cards have come, which is not the same as an empty list: the first
  // shows the loading line, the second the text for nothing found.
  const found = data?.cards.filter((card) => type === 'all' || card.type === type);
  // A card may vanish under the hands of somebody who corrects it.
  const isGone = corrected && !found?.some(({ id }) => id === corrected.id);
  // Puts the corrected card on top when the list, the filter or a read under way no longer yields
  // it; otherwise its editor would vanish while somebody writes. With card 5 in work and a filter
  // that finds 2 and 3, the list is 5, 2, 3.
  const shown = isGone ? [corrected, ...(found ?? [])] : found;
  const editor = {
    busy: changes.busy,
    // Noted at the first change and not on opening, so an editor that was opened but left
    // untouched does not open again on the next visit.
    onWrite: () => written.change({ card: edited }),
    // The editor has already forgotten the text. This forgets which card it was, or the next mount
    // would open an editor for finished work.
    onClose() {
      written.forget();
      edit(undefined);
    },
  };
  return (
    <div className="flex flex-col items-stretch gap-4">
      <p className="max-w-[75ch] text-sm text-kv-muted">
        {t(
          'These are the memories your AI uses when it replies. They are organised from your chats automatically. Correct or delete anything that is wrong.',
          '这些是 AI 回复时使用的记忆，会根据你们的聊天自动整理。发现不对的，可以改正或删除。',
        )}
      </p>
      <div className="flex flex-wrap items-center justify-between gap-3">
        <ChoiceButtons
          options={[
            ['active', t(`Current (${counts.active})`, `当前记忆（${counts.active}）`)],
            ['superseded', t(`History (${counts.superseded})`, `历史版本（${counts.superseded}）`)],
          ]}
          value={status}
          onChange={(next) => {
            setStatus(next);
            // An error tells of an action in the list that is being left, so it does not follow
            // into the other one.
            changes.clearError();
          }}
        />
        <TypeSelect
          aria-label={t('Filter by type', '按类型筛选')}
          value={type}
          onChange={(event) => setType(event.target.value)}
          className="w-auto"
        >
          <option value="all">{t('All types', '全部类型')}</option>
        </TypeSelect>
      </div>
      {isHistory && (
        <p className="text-sm text-kv-muted">
          {t(
            'Older versions that were replaced by newer information or by your corrections. Your AI does not use them.',
            '被新信息或你的改正替代的旧版本，AI 不会使用。',
          )}
        </p>
      )}
      {changes.notice && (
        <Notice tone="info" role="status">
          {changes.notice}
        </Notice>
      )}
      {changes.error && (
        <InSight>
          <Notice>{changes.error}</Notice>
        </InSight>
      )}
      {failure}
      {!isHistory && (
        <div>
          {edited === 'new' ? (
            <Card className="p-4 sm:p-5">
              <MemoryCardEditor {...editor} onSave={(draft) => changes.run({ action: 'create', draft })} />
            </Card>
          ) : (
            <Button variant="outline" disabled={changes.busy} onClick={() => edit('new')} className="w-full">
              {t('+ Add a memory', '+ 添加记忆')}
            </Button>
          )}
        </div>
      )}
      {!shown && !isError && loading}
      {shown?.length === 0 && (
        <p className="py-6 text-center text-kv-muted">{nothingText(t, isHistory, type === 'all')}</p>
      )}
      <ul className="flex flex-col gap-3">
        {drawEach(shown, (card) => (
          <MemoryCardItem
            key={card.id}
            card={card}
            status={status}
            changes={changes}
            onEdit={() => edit(card)}
            editor={
              corrected?.id === card.id && (
                <MemoryCardEditor
                  {...editor}
                  card={card}
                  onSave={(draft) => changes.run({ action: 'edit', card, draft })}
                />
              )
            }
          />
        ))}
      </ul>
    </div>
  );
}

/**
 * History comes first, so its text is the same whatever the filter says. Only for current cards
 * does it matter whether the filter or the memory itself leaves the list empty.
 */
function nothingText(t: Text, isHistory: boolean, isUnfiltered: boolean) {
  if (isHistory) return t('No earlier versions.', '没有历史版本。');
  if (!isUnfiltered) return t('No memories of this type.', '没有这个类型的记忆。');
  return t(
    'No memories yet. They appear after you have chatted with your AI for a while.',
    '还没有记忆。和 AI 聊一段时间后会出现在这里。',
  );
}
