import { Check, ChevronDown, Copy } from 'lucide-react';
import { type Language, textIn } from '../../session/texts';
import { CodeBlock, CodeButton } from '../controls/CodeBlock';
import { mergeClasses } from '../controls/mergeClasses';
import { useCopy } from '../controls/useCopy';
import { useUnfolded } from '../controls/useUnfolded';
import { onDemand } from '../loading/onDemand';

const plainText = ({ text }: { text: string }) => text;

/** Comes with the first code block; a text without colours is better than none. */
const HighlightedCode = onDemand(() => import('./HighlightedCode'), 'HighlightedCode', {
  loading: plainText,
  failed: plainText,
});

const SHORT_LINES = 18;

interface CollapsibleCodeBlockProps {
  /** The name after the opening fence, or nothing. */
  language: string;
  text: string;
  uiLanguage: Language;
  /** Without colours: they cost too much to follow every letter of a code that is being written. */
  plain?: boolean;
}

/** A block of code with its language, a button that copies it, and the rest of a long one when asked for. */
export function CollapsibleCodeBlock({ language, text, uiLanguage, plain }: CollapsibleCodeBlockProps) {
  const t = textIn(uiLanguage);
  const { copy, copied } = useCopy();
  const lines = text.split(/\r?\n/);
  const isLong = lines.length > SHORT_LINES;
  // The beginning names the code: the end may still be on its way.
  const [isOpen, toggle] = useUnfolded(`code ${lines.slice(0, SHORT_LINES).join('\n')}`);
  return (
    <CodeBlock
      name={language.toLowerCase() || 'code'}
      label={t('Code', '代码')}
      className={isLong && !isOpen && 'max-h-[380px] overflow-y-auto'}
      tools={
        <>
          {isLong && (
            <CodeButton aria-expanded={isOpen} onClick={toggle}>
              <ChevronDown aria-hidden="true" className={mergeClasses(isOpen && 'rotate-180')} />
              {isOpen
                ? t('Collapse', '收起')
                : t(`Expand (${lines.length} lines)`, `展开 (${lines.length} 行)`)}
            </CodeButton>
          )}
          <CodeButton onClick={() => void copy(text)}>
            {copied ? <Check aria-hidden="true" className="text-kv-ok" /> : <Copy aria-hidden="true" />}
            {copied ? t('Copied', '已复制') : t('Copy', '复制')}
          </CodeButton>
        </>
      }
    >
      <code className={language && `hljs language-${language}`}>
        {language && !plain ? <HighlightedCode language={language} text={text} /> : text}
      </code>
    </CodeBlock>
  );
}
