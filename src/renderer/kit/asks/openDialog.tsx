import { windowStore } from '@renderer/store/stores';
import { useWindow } from '@renderer/store/useWindow';
import type { ReactElement } from 'react';
import { TimesAsked } from '../layers/Dialog';

interface Opened {
  key: number;
  dialog: ReactElement;
  timesAsked: number;
  /** Hears that it has gone, by whatever way. */
  onGone?: () => void;
}

/** The lowest first. */
export const useOpened = windowStore<readonly Opened[]>(() => []);
let lastKey = 0;

/**
 * Opens a dialog from where no component stands ready to draw it, such as a menu's row:
 *
 *   onClick: () => openDialog((onClose) => <ColourDialog cards={cards} onClose={onClose} />)
 *
 * It lies on those that are open already. Its `onClose` closes this one and no other, however late it
 * is called. What is open already isn't opened twice.
 */
export function openDialog(draw: (onClose: () => void) => ReactElement, onGone?: () => void): void {
  const key = ++lastKey;
  const dialog = draw(() => close(key));
  const open = useOpened.getState();
  const twin = open.find((one) => isSame(one.dialog, dialog));
  if (twin) {
    const again = { ...twin, timesAsked: twin.timesAsked + 1 };
    useOpened.setState(open.with(open.indexOf(twin), again), true);
    onGone?.();
  } else useOpened.setState([...open, { key, dialog, timesAsked: 0, onGone }], true);
}

/**
 * Asks in a dialog, and waits for what the game master answers:
 *
 *   const minutes = await ask<number>((answer) => <MoveClockDialog onAnswer={answer} />);
 *
 * `null` stands for no answer: "Cancel", Esc, or a campaign that was closed meanwhile.
 */
export const ask = <Answer,>(
  draw: (answer: (answer: Answer | null) => void) => ReactElement,
): Promise<Answer | null> =>
  new Promise((done) => {
    const drawAsk = (onClose: () => void) =>
      draw((answer) => {
        done(answer);
        onClose();
      });
    openDialog(drawAsk, () => done(null));
  });

function close(key: number): void {
  const open = useOpened.getState();
  const closed = open.find((one) => one.key === key);
  if (!closed) return;
  const others = open.filter((one) => one !== closed);
  useOpened.setState(others, true);
  closed.onGone?.();
}

/** The same component about the same things, as a double click opens it. */
const isSame = (one: ReactElement, other: ReactElement): boolean =>
  one.type === other.type && JSON.stringify(one.props) === JSON.stringify(other.props);

// They go with the campaign they are about.
useWindow.subscribe(({ isReady }, before) => {
  if (isReady || !before.isReady) return;
  for (const { key } of useOpened.getState()) close(key);
});

/** Draws what was opened; mounted once in every window. */
export const OpenedDialogs = () =>
  useOpened().map(({ key, dialog, timesAsked }) => (
    <TimesAsked key={key} value={timesAsked}>
      {dialog}
    </TimesAsked>
  ));
