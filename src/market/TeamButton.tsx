/*
 * Turns the state of a chat space into one of three things: nothing where there is no team, a
 * disabled button for an archived one, and otherwise a link into the chat.
 */
import { Users } from 'lucide-react';
import { chatAddress } from '../core/session/chatAddress';
import { Button, buttonClasses } from '../core/ui/controls/Button';
import { ScreenLink } from '../core/ui/controls/ScreenLink';

interface TeamButtonProps {
  label: string;
  team: { id: string | number; status?: string } | undefined;
}

/** The way to the chat space that both sides of a task or an order got. */
export function TeamButton({ label, team }: TeamButtonProps) {
  if (!team) return null;
  const icon = <Users aria-hidden="true" className="size-4" />;
  // Only this exact status closes the way in. A team with another status, or with none, gets the
  // link.
  if (team.status === 'archived') {
    return (
      <Button variant="outline" size="sm" disabled>
        {icon}
        {label}(Disbanded)
      </Button>
    );
  }
  return (
    <ScreenLink to={chatAddress(team.id)} className={buttonClasses('outline', 'sm')}>
      {icon}
      {label}(Active)
    </ScreenLink>
  );
}
