import { useState } from 'react';
import type { Text } from '../../core/session/texts';
import { Button } from '../../core/ui/controls/Button';
import type { TouchKeyboard } from './useTouchKeyboard';

interface TouchBarProps {
  t: Text;
  /** Missing where nothing can be typed at all: on a computer, or while one only looks on. */
  keyboard?: TouchKeyboard;
  canType: boolean;
  /** On phones. */
  zoom?: { isOn: boolean; toggle: () => void };
  /** Ends an assistant's request from a phone. */
  end?: { disabled: boolean; run: () => void };
}

/** What fingers need below the remote screen. */
export function TouchBar({ t, keyboard, canType, zoom, end }: TouchBarProps) {
  const [more, setMore] = useState(false);
  return (
    // biome-ignore lint/a11y/noStaticElementInteractions: it only leaves the focus where it is
    <div
      onMouseDown={(event) => event.preventDefault()}
      className="flex flex-wrap items-center justify-center gap-1.5 px-3 py-2 [&>button]:px-3"
    >
      {zoom && (
        <Button variant="secondary" size="sm" onClick={zoom.toggle}>
          {zoom.isOn ? t('Fit screen', '适应屏幕') : t('Zoom in', '放大')}
        </Button>
      )}
      {keyboard && (
        <>
          <Button
            variant={keyboard.isOpen ? 'primary' : 'secondary'}
            size="sm"
            aria-pressed={keyboard.isOpen}
            disabled={!canType}
            onClick={keyboard.toggle}
          >
            {t('Keyboard', '键盘')}
          </Button>
          {keyboard.isOpen && (
            <>
              <Button
                variant="secondary"
                size="sm"
                disabled={!canType}
                onClick={() => keyboard.press('Enter')}
              >
                {t('Enter', '回车')}
              </Button>
              <Button variant="secondary" size="sm" disabled={!canType} onClick={keyboard.paste}>
                {t('Paste', '粘贴')}
              </Button>
            </>
          )}
        </>
      )}
      {end && (
        <Button variant="secondary" size="sm" aria-expanded={more} onClick={() => setMore(!more)}>
          {t('More', '更多')}
        </Button>
      )}
      {end && more && (
        <Button variant="danger-outline" size="sm" disabled={end.disabled} onClick={end.run}>
          {t('End', '结束')}
        </Button>
      )}
    </div>
  );
}
