import { useWindow } from '@renderer/store/useWindow';
import { Redo2, Undo2 } from 'lucide-react';
import type { ReactNode } from 'react';
import { IconButton } from '../buttons/Button';
import { useFrameParts } from './frameParts';

export interface ScreenHeaderProps {
  /** A text, or a field that renames the thing the screen is about. */
  title: ReactNode;
  /** A few small words behind the title, which so stands in the same place on every screen. */
  beside?: ReactNode;
  /** Stands on the bar, before what every screen has there. */
  candle?: ReactNode;
  /** The screen's own actions: `<Button look="bar">`. */
  children?: ReactNode;
}

/** The top bar of every screen. */
export function ScreenHeader(props: ScreenHeaderProps) {
  const { phone } = useFrameParts();
  return phone ? <phone.Header {...props} /> : <TopBar {...props} />;
}

function TopBar({ title, beside, candle, children }: ScreenHeaderProps) {
  const { find, record, lamp, clock } = useFrameParts();
  return (
    <header className="screen-head">
      {typeof title === 'string' ? <h1 className="screen-title">{title}</h1> : title}
      {beside && <span className="eyebrow">{beside}</span>}
      {find}
      {children && <div className="screen-actions">{children}</div>}
      <div className="screen-gap" />
      {candle}
      {record}
      <span className="bar-sep" />
      <UndoButtons />
      {lamp}
      <span className="bar-sep" />
      {clock}
    </header>
  );
}

function UndoButtons() {
  const labels = useWindow((s) => s.info?.undo);
  const { undo, redo } = useWindow.getState();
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
