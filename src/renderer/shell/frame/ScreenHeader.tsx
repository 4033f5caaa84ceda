import { ClockDialog } from '@renderer/calendar/ClockDialog';
import { ClockText } from '@renderer/calendar/ClockText';
import { dateTimeText } from '@renderer/calendar/dayTexts';
import { useLighting } from '@renderer/calendar/lighting';
import { IconButton } from '@renderer/kit';
import { RecordButtons } from '@renderer/sessions/record/RecordButtons';
import { Lamp, Redo2, Undo2 } from 'lucide-react';
import { type ReactNode, useState } from 'react';
import { FindButton } from '../find/FindButton';
import { useBoard } from '../useBoard';

interface ScreenHeaderProps {
  /** A text, or a field that renames the thing the screen is about. */
  title: ReactNode;
  /** A few small words before the title. */
  eyebrow?: ReactNode;
  /** A switch between the parts of the screen. */
  middle?: ReactNode;
  /** Stands on the bar, before what every screen has there. */
  candle?: ReactNode;
  className?: string;
  /** The screen's own actions: `<Button look="bar">`. */
  children?: ReactNode;
}

/** The top bar of every screen. */
export function ScreenHeader({
  title,
  eyebrow,
  middle,
  candle,
  className,
  children,
}: ScreenHeaderProps) {
  return (
    <header className={className ? `screen-head ${className}` : 'screen-head'}>
      {eyebrow && <span className="eyebrow">{eyebrow}</span>}
      {typeof title === 'string' ? <h1 className="screen-title">{title}</h1> : title}
      <FindButton />
      {middle && <div className="topbar-middle">{middle}</div>}
      {children && <div className="screen-actions">{children}</div>}
      <div className="screen-gap" />
      {candle}
      <RecordButtons />
      <span className="bar-sep" />
      <UndoButtons />
      <LightingButton />
      <span className="bar-sep" />
      <Clock />
    </header>
  );
}

function UndoButtons() {
  const labels = useBoard((s) => s.view?.undo);
  const { undo, redo } = useBoard.getState();
  return (
    <>
      <IconButton
        look="bar"
        icon={Undo2}
        label={labels?.undoLabel ? `Undo: ${labels.undoLabel}` : 'Nothing to undo'}
        disabled={!labels?.undoLabel}
        onClick={() => void undo()}
      />
      <IconButton
        look="bar"
        icon={Redo2}
        label={labels?.redoLabel ? `Redo: ${labels.redoLabel}` : 'Nothing to redo'}
        disabled={!labels?.redoLabel}
        onClick={() => void redo()}
      />
    </>
  );
}

function LightingButton() {
  const [isOn, setOn] = useLighting();
  return (
    <IconButton
      look="bar"
      icon={Lamp}
      label="Lighting: day and night"
      pressed={isOn}
      onClick={() => setOn(!isOn)}
    />
  );
}

function Clock() {
  const clockMin = useBoard((s) => s.info?.clockMin ?? 0);
  useBoard((s) => s.calendar); // names the months
  const [isOpen, setOpen] = useState(false);
  return (
    <>
      <button type="button" className="clock" title="Set the clock" onClick={() => setOpen(true)}>
        <ClockText text={dateTimeText(clockMin)} />
      </button>
      <ClockDialog open={isOpen} onClose={() => setOpen(false)} />
    </>
  );
}
