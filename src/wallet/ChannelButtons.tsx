/*
 * Draws payment channels as tiles and keeps no choice of its own: the caller passes the chosen id
 * and hears of another through onChoose.
 */
import { ChoiceButtons } from '../core/ui/controls/ChoiceButtons';
import type { PaymentChannel } from './payments';

interface ChannelButtonsProps {
  label: string;
  channels: PaymentChannel[];
  chosen: string | undefined;
  onChoose: (id: string) => void;
}

/** The ways of paying, of which one is chosen. */
export function ChannelButtons({ label, channels, chosen, onChoose }: ChannelButtonsProps) {
  // A channel without an icon leaves its span empty, and empty:hidden then takes it out of the
  // layout.
  return (
    <ChoiceButtons
      look="tiles"
      label={label}
      options={channels.map(({ id, icon, name }) => [
        id,
        <>
          <span aria-hidden="true" className="text-2xl leading-none empty:hidden">
            {icon}
          </span>
          {name}
        </>,
      ])}
      value={chosen}
      onChange={onChoose}
    />
  );
}
