/*
 * Gives the sign-in screens one frame: a centred column with the wordmark, a heading, a line of
 * text and a card. A screen passes its form as children and can close the card with a CardFooter
 * row; BackToSignIn is such a row, ready made. What goes into footer stands below the card,
 * outside it.
 */
import type { ReactNode } from 'react';
import { Link } from 'react-router';
import { useText } from '../core/session/language';
import { Card } from '../core/ui/controls/Card';
import { Wordmark } from '../core/ui/controls/pictures';

interface AuthCardProps {
  title: string;
  line: ReactNode;
  children: ReactNode;
  /** Under the card. */
  footer?: ReactNode;
}

/** The look that the sign-in screens share: the brand, a heading and a card. */
export function AuthCard({ title, line, children, footer }: AuthCardProps) {
  return (
    <main className="kovalo-auth flex flex-1 flex-col items-center justify-center bg-kv-soft px-4 py-10 text-kv-ink">
      <div className="w-full max-w-[420px]">
        <Wordmark className="mx-auto" />
        <h1 className="mt-8 text-center">{title}</h1>
        <p className="mt-2 text-center text-kv-body">{line}</p>
        <Card className="mt-7 flex flex-col gap-5">{children}</Card>
        {footer && <div className="mt-6 flex justify-center gap-2 text-[13px] text-kv-muted">{footer}</div>}
      </div>
    </main>
  );
}

/** The last row of a card, under a rule. */
export function CardFooter({ children }: { children: ReactNode }) {
  return <p className="border-t border-kv-line pt-5 text-center text-sm text-kv-body">{children}</p>;
}

export function BackToSignIn() {
  const t = useText();
  return (
    <CardFooter>
      <Link to="/login" className={authLink}>
        {t('Back to sign in', '返回登录')}
      </Link>
    </CardFooter>
  );
}

/**
 * BackToSignIn above can use this constant although it is declared later, because it is read only
 * when that component renders, after the module has been evaluated.
 */
export const authLink = 'kovalo-reach font-medium text-kv-ink underline-offset-4 hover:underline';
