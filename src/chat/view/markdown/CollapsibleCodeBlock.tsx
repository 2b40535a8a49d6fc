import { Check, ChevronDown, Copy } from 'lucide-react';
import type { ComponentProps } from 'react';
import { type Language, textIn } from '../../../core/session/language';
import { mergeClasses } from '../../../core/ui/mergeClasses';
import { onDemand } from '../../../core/ui/onDemand';
import { ScrollArea } from '../../../core/ui/ScrollArea';
import { useCopy } from '../../../core/ui/useCopy';
import { useUnfolded } from '../useUnfolded';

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
  const [isOpen, toggle] = useUnfolded(`code ${text}`);
  const lines = text.split(/\r?\n/).length;
  const isLong = lines > SHORT_LINES;
  return (
    <div className="my-3 max-w-full overflow-hidden rounded-xl border border-kv-line bg-kv-soft first:mt-0 last:mb-0">
      <div className="flex h-9 items-center gap-1 border-b border-kv-line pr-1.5 pl-3.5 text-xs text-kv-muted">
        <span className="mr-auto truncate font-mono">{language.toLowerCase() || 'code'}</span>
        {isLong && (
          <HeaderButton aria-expanded={isOpen} onClick={toggle}>
            <ChevronDown aria-hidden="true" className={mergeClasses(isOpen && 'rotate-180')} />
            {isOpen ? t('Collapse', '收起') : t(`Expand (${lines} lines)`, `展开 (${lines} 行)`)}
          </HeaderButton>
        )}
        <HeaderButton onClick={() => void copy(text)}>
          {copied ? <Check aria-hidden="true" className="text-kv-ok" /> : <Copy aria-hidden="true" />}
          {copied ? t('Copied', '已复制') : t('Copy', '复制')}
        </HeaderButton>
      </div>
      <ScrollArea
        label={t('Code', '代码')}
        className={mergeClasses(
          'px-3.5 py-3 text-[13px] leading-[1.55] wrap-normal',
          isLong && !isOpen && 'max-h-[380px] overflow-y-auto',
        )}
      >
        <pre>
          <code className={language && `language-${language}`}>
            {language && !plain ? <HighlightedCode language={language} text={text} /> : text}
          </code>
        </pre>
      </ScrollArea>
    </div>
  );
}

function HeaderButton(props: ComponentProps<'button'>) {
  return (
    <button
      type="button"
      className="flex h-7 shrink-0 items-center gap-1.5 rounded-lg px-2 hover:bg-kv-chip hover:text-kv-ink [&>svg]:size-3.5"
      {...props}
    />
  );
}
