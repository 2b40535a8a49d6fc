import { type ComponentProps, useEffect, useState } from 'react';
import { type Language, textIn } from '../core/session/texts';
import { FieldLabel, Input } from '../core/ui/controls/fields';
import { Notice } from '../core/ui/controls/Notice';
import { CAPABILITY_ERROR_MESSAGES } from './failures';
import { createKeyPair } from './sealing';

/** Where a secret is typed that this page seals. A browser that can't do it says so before anybody types. */
export function SecretField({
  label,
  language,
  ...rest
}: ComponentProps<typeof Input> & { label: string; language: Language }) {
  const [cannotSeal, setCannotSeal] = useState(false);
  useEffect(() => {
    createKeyPair().catch(() => setCannotSeal(true));
  }, []);
  return (
    <>
      <FieldLabel>
        {label}
        <Input type="password" spellCheck={false} disabled={cannotSeal} {...rest} />
      </FieldLabel>
      {cannotSeal && <Notice>{textIn(language)(...CAPABILITY_ERROR_MESSAGES.SEALING_UNSUPPORTED)}</Notice>}
    </>
  );
}
