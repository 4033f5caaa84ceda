import { useDeskStore } from './useDesk';

interface WindowControlsProps {
  id: string;
  title: string;
  isFull: boolean;
  onToggleFull: () => void;
}

/** The buttons at the right end of a window's bar. */
export function WindowControls({ id, title, isFull, onToggleFull }: WindowControlsProps) {
  const desk = useDeskStore();
  const controls = [
    {
      className: 'dw-btn dw-big',
      sign: '⧉',
      name: 'Open in a window of its own',
      onClick: () => void desk.getState().popOut(id),
    },
    {
      className: 'dw-btn dw-big dw-full',
      sign: isFull ? '❐' : '□',
      name: isFull ? `Put ${title} back` : `Full screen ${title}`,
      hint: isFull ? 'Restore size and position' : 'Full screen (fills the desk)',
      onClick: onToggleFull,
    },
    {
      className: 'dw-btn',
      sign: '–',
      name: `Hide ${title}`,
      hint: 'Hide (moves to the Hidden tray)',
      onClick: () => desk.getState().updateWindow(id, { hidden: true }),
    },
    {
      className: 'dw-btn',
      sign: '✕',
      name: `Close ${title}`,
      hint: 'Close (reopen with Add window)',
      onClick: () => desk.getState().close(id),
    },
  ];
  return (
    <span className="dw-ctl">
      {controls.map(({ className, sign, name, hint = name, onClick }) => (
        <button
          key={name}
          type="button"
          className={className}
          aria-label={name}
          title={hint}
          onClick={onClick}
        >
          {sign}
        </button>
      ))}
    </span>
  );
}
