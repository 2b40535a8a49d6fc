/*
 * Renders the guide to a package's archive: its folder tree, a description of the main entries and
 * the steps for copying it into the local skills directory. One table feeds both boxes: the
 * component turns its lines and notes into the tree on render, while the descriptions are looked
 * up from it once, when the module loads. The folder name given by the caller heads the tree and
 * is set into the paths, and the caller's children close the card.
 */
import type { ReactNode } from 'react';
import { Card } from '../../../core/ui/controls/Card';
import { ScrollArea } from '../../../core/ui/controls/ScrollArea';

/** What lies in the folder of a package: its place in the tree, a note there, and what it is for. */
const entries = [
  ['├── SKILL.md', 'SkillsFile( OpenClaw Use)', 'OpenClaw standardFormat, Skills,  AI activateUse'],
  ['├── README.md', 'QuicklyStart', 'QuicklyStart, QuicklySkills'],
  ['├── config/', 'configtemplate', 'JSON configtemplate, Supportcustomconfig'],
  ['│   └── settings.json'],
  ['├── scripts/', 'thisUse', 'thisUse, executeDescription'],
  ['│   └── README.md'],
  ['├── prompts/', 'AI Tiptemplate', 'AI Tiptemplate, Tip'],
  ['│   └── *.md'],
  [
    '└── docs/',
    'Detaileddoc(、Acceptance Criteria)',
    'Detaileddoc, includeincludeService Content、、Acceptance Criteria',
  ],
  ['    └── README.md'],
] as const;

/** The rows of the second box, in its own order. */
const described = ['SKILL.md', 'README.md', 'config/', 'prompts/', 'scripts/', 'docs/'].map((name) => {
  // Matching on the end of the drawn line lets a plain name find its entry whatever branch sign
  // stands before it. README.md fits three lines, and find takes the first, so the one at the top
  // level must stay above those nested in scripts/ and docs/, which have no text.
  const [, , text] = entries.find(([line]) => line.endsWith(`── ${name}`)) ?? [];
  return [name, text] as const;
});

/**
 * Ends with a slash, so that a folder name can follow directly.
 */
const SKILLS = '~/.openclaw/workspace/skills/';

interface PackageGuideProps {
  /** That of the package. */
  folder: string;
  /** The way to the file. */
  children: ReactNode;
}

/** Tells what is in the file of a package, and where it has to go. */
export function PackageGuide({ folder, children }: PackageGuideProps) {
  // Padding to 18 characters puts the arrows in one column: "├── SKILL.md" has 12 and gets six
  // spaces more. An entry with a longer name would push its arrow out of line.
  const tree = entries.map(([line, note]) => (note ? `${line.padEnd(18)} ← ${note}` : line));
  return (
    <Card as="section" className="flex flex-col gap-5">
      <div>
        <h2 className="text-lg">📖 Skill Documentation & Usage Guide</h2>
        <p className="mt-1 text-sm text-kv-body">
          After downloading the skill package, extract and copy contents to the OpenClaw skills directory to
          use.
        </p>
      </div>
      <Box title="📁 ZIP Package Contents">
        <ScrollArea label="ZIP Package Contents" className="text-[13px] leading-relaxed">
          <pre>{[`${folder}/`, ...tree].join('\n')}</pre>
        </ScrollArea>
      </Box>
      <Box title="📋 Directory Descriptions">
        <dl className="grid gap-x-5 gap-y-2 text-sm sm:grid-cols-[auto_minmax(0,1fr)]">
          {described.map(([name, text]) => (
            <div key={name} className="contents">
              <dt className="font-mono text-[13px]">{name}</dt>
              <dd className="wrap-anywhere text-kv-body max-sm:mb-1">{text}</dd>
            </div>
          ))}
        </dl>
      </Box>
      <Box title="💻 Local OpenClaw Usage">
        <ol className="flex flex-col gap-2 text-sm wrap-anywhere">
          <li>1. Download and extract skill package</li>
          <li>
            2. Copy to OpenClaw skills directory: <Code>{`${SKILLS}${folder}/`}</Code>
          </li>
          <li>
            3. Place the package contents <Code>SKILL.md</Code> into the above directory
          </li>
          <li className="text-kv-muted">
            Example: <Code>{`cp -r ${folder}/* ${SKILLS}`}</Code>
          </li>
        </ol>
      </Box>
      {children}
    </Card>
  );
}

/**
 * Defined below its user, which works because the name is read only when PackageGuide renders,
 * after the module has loaded.
 */
const Box = ({ title, children }: { title: string; children: ReactNode }) => (
  <div className="rounded-2xl bg-kv-soft p-4">
    <h3 className="mb-3 text-sm">{title}</h3>
    {children}
  </div>
);

/**
 * Accepts one string as its child, which is why the paths above are built as template literals
 * instead of mixing text and expressions in JSX.
 */
const Code = ({ children }: { children: string }) => (
  <code className="rounded-md bg-kv-chip px-1.5 py-0.5 text-[13px]">{children}</code>
);
