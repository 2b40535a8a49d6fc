import { Bold, Code, Image, Italic, Link, type LucideIcon, SquareCode } from 'lucide-react';

interface MarkdownCommand {
  name: string;
  icon: LucideIcon;
  before: string;
  after: string;
  /** Stands between the two when nothing is selected. */
  sample?: string;
}

/** What the toolbar of a Markdown text puts around the selection, whatever stands there already. */
export const markdownCommands: readonly MarkdownCommand[] = [
  { name: 'bold', icon: Bold, before: '**', after: '**' },
  { name: 'italic', icon: Italic, before: '*', after: '*' },
  { name: 'code', icon: Code, before: '`', after: '`' },
  { name: 'code-block', icon: SquareCode, before: '```\n', after: '\n```' },
  { name: 'link', icon: Link, before: '[', after: '](url)', sample: 'link text' },
  { name: 'image', icon: Image, before: '\n![', after: '](image-url)\n', sample: 'alt text' },
];
