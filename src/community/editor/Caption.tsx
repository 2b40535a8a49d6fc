import type { ReactNode } from 'react';

/** Names a part of a form that has several controls, as the label of a single field does. */
export const Caption = ({ isRequired, children }: { isRequired?: boolean; children: ReactNode }) => (
  <p className="text-[13px] font-medium text-kv-body">
    {children}
    {isRequired && (
      <span aria-hidden="true" className="text-kv-err">
        {' *'}
      </span>
    )}
  </p>
);
