import type { ReactNode } from 'react';

interface SettingSectionProps {
  title: string;
  text: string;
  children: ReactNode;
}

/** A part of a category, under a heading that says what it is about. */
export const SettingSection = ({ title, text, children }: SettingSectionProps) => (
  <section className="flex flex-col gap-4">
    <div>
      <h4 className="font-semibold">{title}</h4>
      <p className="mt-1 max-w-[75ch] text-sm text-kv-muted">{text}</p>
    </div>
    {children}
  </section>
);
