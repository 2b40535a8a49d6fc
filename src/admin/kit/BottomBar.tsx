import { type ComponentProps, useLayoutEffect } from 'react';

/** Buttons for what is chosen or written on the page. They keep to the window's lower edge: nothing moves when they come. */
export function BottomBar(props: Omit<ComponentProps<'section'>, 'className'>) {
  useLayoutEffect(() => {
    const { classList } = document.documentElement;
    classList.add('kovalo-barred');
    return () => classList.remove('kovalo-barred');
  }, []);

  return (
    <section
      {...props}
      className="sticky bottom-3 z-10 flex flex-wrap items-center gap-2 rounded-2xl border border-kv-line bg-white px-4 py-2.5 text-[13px] shadow-kv-float"
    />
  );
}
