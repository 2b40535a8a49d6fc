import { useState } from 'react';
import { CopyButton, RegenerateButton } from './CredentialButtons';
import type { OneTimeSecret } from './useOneTimeSecret';

interface CredentialProps {
  label: string;
  /** The whole text; empty when the page doesn't know it. */
  text: string;
  /** What is shown of it. */
  masked?: string;
  /** What stands there when nothing can be shown. */
  note?: string;
  /** For what can be made anew. */
  secret?: OneTimeSecret;
}

/** A key or secret, masked, with what can be done about it. */
export function Credential({ label, text, masked, note, secret }: CredentialProps) {
  // Whoever has to copy by hand has to see it.
  const [shown, show] = useState('');
  return (
    <div className="flex flex-col gap-2">
      <p className="text-[13px] font-medium text-kv-body">{label}</p>
      <div className="flex flex-wrap items-center gap-2">
        {masked ? (
          <code className="mr-auto min-w-0 rounded-xl bg-kv-soft px-3 py-2 font-mono text-[13px] break-all">
            {text && shown === text ? text : masked}
          </code>
        ) : (
          <p className="mr-auto text-sm text-kv-muted">{note}</p>
        )}
        {text && (
          <CopyButton name={label} text={text} success="Copied to clipboard" onRefused={() => show(text)} />
        )}
        {secret && <RegenerateButton name={label} secret={secret} />}
      </div>
    </div>
  );
}
