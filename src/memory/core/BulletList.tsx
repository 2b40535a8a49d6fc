import { ClampedText } from '../../chat/view/ClampedText';

/** What the assistant keeps in a list, each text on its own. */
export const BulletList = ({ texts }: { texts: readonly string[] }) => (
  <ul className="mt-1.5 list-disc space-y-1 pl-5 empty:hidden marker:text-kv-faint">
    {texts.map((text, index) => (
      // biome-ignore lint/suspicious/noArrayIndexKey: a text may stand there twice
      <li key={index}>
        <ClampedText text={text} />
      </li>
    ))}
  </ul>
);
