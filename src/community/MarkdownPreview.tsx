import { type ComponentProps, memo } from 'react';
import { toNativeApiUrl } from '../core/native/clientPlatform';
import { MarkdownText } from '../core/ui/markdown/MarkdownText';
import { markdownElements } from '../core/ui/markdown/markdownElements';

/** A picture may have been replaced behind its address, which then gets the time as a new name. */
const fresh = (address: string) => (address.includes('?') ? address : `${address}?_t=${Date.now()}`);

const elements = {
  ...markdownElements,
  img: ({ src, alt }: ComponentProps<'img'>) => (
    <img
      src={src && toNativeApiUrl(fresh(src))}
      alt={alt || '图片'}
      className="my-2 h-auto max-w-full rounded-xl"
    />
  ),
};

/** The text of a post. It is drawn anew only when it has changed: its pictures would load again. */
export const MarkdownPreview = memo(({ text = '' }: { text?: string | undefined }) => (
  <div className="text-[15px] leading-[1.7] wrap-anywhere">
    <MarkdownText elements={elements}>{text}</MarkdownText>
  </div>
));
