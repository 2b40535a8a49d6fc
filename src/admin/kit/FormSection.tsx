import { type ReactNode, useId } from 'react';

interface FormSectionProps {
  title: string;
  /** Stands right of the title: the switch that turns the section on. */
  aside?: ReactNode;
  children: ReactNode;
}

/** A part of a page, of a form above all, under its heading. */
export function FormSection({ title, aside, children }: FormSectionProps) {
  const id = useId();
  return (
    <section
      aria-labelledby={id}
      className="flex flex-col gap-4 rounded-2xl border border-kv-line bg-white p-4 sm:p-5"
    >
      <div className="flex items-center justify-between gap-3">
        <h2 id={id} className="text-base">
          {title}
        </h2>
        {aside}
      </div>
      {children}
    </section>
  );
}
