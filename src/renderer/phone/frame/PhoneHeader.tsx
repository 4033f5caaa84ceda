import { ClockDialog } from '@renderer/calendar/ClockDialog';
import type { ScreenHeaderProps } from '@renderer/kit/frame/ScreenHeader';
import { useWindow } from '@renderer/store/useWindow';
import { timeText } from '@shared/calendar/clock';
import { useState } from 'react';
import { createPortal } from 'react-dom';
import { useMore } from './more';

/** Where one is, and what time it is. Nothing in it is needed in play; the screen's actions are in More. */
export function PhoneHeader({ title, beside, children }: ScreenHeaderProps) {
  const log = useWindow((s) => s.info?.recording);
  const actions = useMore((s) => s.actions);
  return (
    <header className="phone-head">
      {typeof title === 'string' ? <h1 className="screen-title">{title}</h1> : title}
      {beside && <span className="eyebrow">{beside}</span>}
      {log && (
        <i
          className={log.paused ? 'rec-dot is-paused' : 'rec-dot'}
          title={log.paused ? 'The session log is paused' : 'The session log records'}
        />
      )}
      <PhoneClock />
      {children && actions && createPortal(children, actions)}
    </header>
  );
}

function PhoneClock() {
  const clockMin = useWindow((s) => s.info?.clockMin ?? 0);
  const [isOpen, setOpen] = useState(false);
  return (
    <>
      <button type="button" className="clock" title="Set the clock" onClick={() => setOpen(true)}>
        {timeText(clockMin)}
      </button>
      <ClockDialog open={isOpen} onClose={() => setOpen(false)} />
    </>
  );
}
