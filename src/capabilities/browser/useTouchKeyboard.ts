import { type ComponentProps, type PointerEvent, useEffect, useEffectEvent, useRef, useState } from 'react';
import { flushSync } from 'react-dom';
import { isComposing } from '../../core/ui/controls/inputMethod';
import { isSpecialKey, readField, restingText, type SpecialKey, specialKey } from './keys';
import type { TakeoverView } from './vncSession';

/** A press that closed the keyboard has taken the focus from its field just before. */
const REOPEN_MS = 250;
const DRAG_PX = 10;

interface TouchKeyboardOptions {
  view: { readonly current: TakeoverView | undefined };
  canType: boolean;
  /** Something was sent. */
  onInput: () => void;
}

/**
 * Turns the on-screen keyboard into keys of the remote browser. It needs a text field: `field` holds the properties of
 * a hidden one.
 */
export function useTouchKeyboard({ view, canType, onInput }: TouchKeyboardOptions) {
  const input = useRef<HTMLInputElement>(null);
  const [isOpen, setOpen] = useState(false);
  const isInWord = useRef(false);
  const leftAt = useRef(0);
  const pressedAt = useRef<{ x: number; y: number }>(undefined);

  const rest = () => {
    if (!input.current) return;
    input.current.value = restingText;
    // Some browsers give the focus back with it.
    if (input.current === document.activeElement) input.current.setSelectionRange(1, 1);
  };
  const leave = () => {
    isInWord.current = false;
    leftAt.current = Date.now();
    rest();
    setOpen(false);
  };
  const close = () => input.current?.blur();
  const sent = (isSent: boolean | undefined) => isSent && onInput();
  const press = (key: SpecialKey) => sent(view.current?.sendKey(...specialKey(key)));

  const stop = useEffectEvent(() => {
    close();
    // A field that was switched off loses the focus without a word.
    if (isOpen) leave();
  });
  useEffect(() => {
    if (!canType) stop();
  }, [canType]);

  function toggle() {
    if (isOpen) return close();
    if (!canType || Date.now() - leftAt.current < REOPEN_MS) return;
    // The field has to be ready when it gets the focus, or no keyboard comes.
    flushSync(() => setOpen(true));
    input.current?.focus({ preventScroll: true });
    rest();
  }

  function take(inputType?: string) {
    const typed = readField(input.current?.value ?? '', inputType);
    rest();
    if (!canType || !typed) return;
    if (typed === 'Backspace') press(typed);
    else sent(view.current?.sendText(typed.text));
  }

  async function paste() {
    const text = await navigator.clipboard?.readText?.().catch(() => '');
    if (text) sent(view.current?.sendText(text));
  }

  const field: ComponentProps<'input'> = {
    ref: input,
    disabled: !canType,
    readOnly: !isOpen,
    inputMode: isOpen ? 'text' : 'none',
    defaultValue: restingText,
    onCompositionStart: () => {
      isInWord.current = true;
    },
    onCompositionEnd: () => {
      isInWord.current = false;
      take();
    },
    onInput: ({ nativeEvent }) => {
      if (!isInWord.current) take((nativeEvent as InputEvent).inputType);
    },
    onKeyDown: (event) => {
      if (isComposing(event.nativeEvent) || !isSpecialKey(event.key)) return;
      event.preventDefault();
      press(event.key);
    },
    onBlur: leave,
  };

  return {
    isOpen,
    field,
    toggle,
    press,
    paste,
    /** For the remote screen: who drags there wants to see it. */
    onPointerDown: ({ clientX: x, clientY: y }: PointerEvent) => {
      pressedAt.current = { x, y };
    },
    onPointerMove: ({ buttons, clientX, clientY }: PointerEvent) => {
      const from = buttons > 0 && pressedAt.current;
      if (!isOpen || !from || Math.hypot(clientX - from.x, clientY - from.y) < DRAG_PX) return;
      pressedAt.current = undefined;
      close();
    },
  };
}

export type TouchKeyboard = ReturnType<typeof useTouchKeyboard>;
