/*
 * Shows a terminal command in a code block and copies it on a click. The result from useCopy
 * drives the icon, the button's label and a status text together.
 */
import { Check, Copy } from 'lucide-react';
import { type Language, textIn } from '../core/session/texts';
import { CodeBlock, CodeButton } from '../core/ui/controls/CodeBlock';
import { useCopy } from '../core/ui/controls/useCopy';

/** A command for a terminal, with a button that copies it. */
export function CopyableCommand({ command, language }: { command: string; language: Language }) {
  const t = textIn(language);
  const { copy, copied, failed } = useCopy(2500);
  // False while there is nothing to tell. The status element then stays mounted but empty, so that
  // screen readers can announce the text when it arrives.
  const outcome =
    (copied && t('Copied', '已复制')) ||
    (failed && t('Copy failed; please copy manually', '复制失败，请手动复制'));
  const label = outcome || t('Copy code', '复制代码');
  return (
    <CodeBlock
      name="Bash"
      label={t('Command', '命令')}
      tools={
        <>
          <span role="status">{outcome}</span>
          <CodeButton aria-label={label} title={label} onClick={() => void copy(command)}>
            {copied ? <Check aria-hidden="true" className="text-kv-ok" /> : <Copy aria-hidden="true" />}
          </CodeButton>
        </>
      }
    >
      <code>{command}</code>
    </CodeBlock>
  );
}
