import { phoneLayout } from '@renderer/store/phoneLayout';
import { Minus, X } from 'lucide-react';
import {
  createContext,
  type KeyboardEvent,
  type ReactNode,
  useContext,
  useLayoutEffect,
  useRef,
  useState,
} from 'react';
import { createPortal } from 'react-dom';
import { Button, IconButton } from '../buttons/Button';
import { goOnInText } from '../fields/typeOn';
import { focusableIn, isTypingTarget } from '../focus';
import { useOnNew } from '../useOnNew';
import { Layer, LayerHome } from './Layer';
import { useOwnPresses } from './useOwnPresses';
import { whatWaits } from './waiting';

/** How often a dialog was asked for that is open already: one that was made small then comes back. */
export const TimesAsked = createContext(0);

interface DialogProps {
  title: string;
  open: boolean;
  onClose: () => void;
  /** Put on the dialog as `data-dialog`, for styles of its own. */
  kind?: string;
  wide?: boolean;
  /** Without a title bar; a press beside it closes it. */
  bare?: boolean;
  /** While the AI works on an answer, the dialog can be made small. */
  busy?: boolean;
  children: ReactNode;
}

/**
 * A modal window. Its content is drawn only while it is open. Esc and × ask before they throw away
 * what was typed or chosen in it and still waits for a button.
 */
export function Dialog({ open, ...props }: DialogProps) {
  return open ? <OpenDialog {...props} /> : null;
}

function OpenDialog({
  title,
  onClose,
  kind,
  wide,
  bare = false,
  busy = false,
  children,
}: Omit<DialogProps, 'open'>) {
  const panel = useRef<HTMLDivElement>(null);
  const [isSmall, setSmall] = useState(false);
  const [isAsking, setAsking] = useState(false);
  /** What the dialog held before the first key or press in it. With another kind it holds something new. */
  const untouched = useRef<{ kind?: string; held: string }>(null);
  const noteUntouched = () => {
    if (untouched.current && untouched.current.kind === kind) return;
    untouched.current = { kind, held: whatWaits(panel.current!) };
  };
  const tryToClose = () => {
    const { current: before } = untouched;
    const isChanged =
      before !== null && before.kind === kind && before.held !== whatWaits(panel.current!);
    if (isChanged) setAsking(true);
    else onClose();
  };
  const timesAsked = useContext(TimesAsked);
  const [timesSeen, setTimesSeen] = useState(timesAsked);
  if (timesSeen !== timesAsked) setTimesSeen(timesAsked);
  if (isSmall && (!busy || timesSeen !== timesAsked)) setSmall(false);

  const ownPresses = useOwnPresses();
  const wasSmall = useRef(false);
  useLayoutEffect(() => {
    // A small dialog comes back by itself: whoever is typing by then is left to finish.
    const isInterrupting = wasSmall.current && isTypingTarget(document.activeElement);
    if (!isSmall && !isInterrupting) takeFocus(panel.current!);
    wasSmall.current = isSmall;
  }, [isSmall]);
  useOnNew(kind, () => {
    // What had the focus went with the old content.
    if (!isTypingTarget(document.activeElement)) takeFocus(panel.current!);
  });

  return (
    <>
      <Layer modal onClose={tryToClose} hidden={isSmall}>
        {/* biome-ignore lint/a11y/noStaticElementInteractions: Esc closes it, too */}
        <div
          className="dialog-scrim"
          {...ownPresses}
          onMouseDown={(event) => {
            if (event.target !== event.currentTarget) return;
            // What is typed next still goes into the dialog.
            event.preventDefault();
            if (bare) tryToClose();
          }}
        >
          <div
            ref={panel}
            className={wide ? 'cv-dialog wide' : 'cv-dialog'}
            data-dialog={kind}
            role="dialog"
            aria-modal="true"
            aria-label={title}
            aria-busy={busy}
            tabIndex={-1}
            onKeyDown={keepTabInside}
            onKeyDownCapture={noteUntouched}
            onPointerDownCapture={noteUntouched}
            onBeforeInputCapture={noteUntouched}
          >
            {!bare && (
              <header className="cv-dialog-head">
                <h2>{title}</h2>
                {busy && (
                  <IconButton
                    icon={Minus}
                    label="Minimize"
                    title="Hides this window until the answer arrives"
                    onClick={() => setSmall(true)}
                  />
                )}
                <IconButton icon={X} label="Close" onClick={tryToClose} />
              </header>
            )}
            <div className="cv-dialog-body">{children}</div>
          </div>
        </div>
      </Layer>
      {isSmall && <BusyChip title={title} onShow={() => setSmall(false)} />}
      {isAsking && (
        <ThrowAwayAsk title={title} onKeep={() => setAsking(false)} onThrowAway={onClose} />
      )}
    </>
  );
}

interface ThrowAwayAskProps {
  title: string;
  onKeep: () => void;
  onThrowAway: () => void;
}

function ThrowAwayAsk({ title, onKeep, onThrowAway }: ThrowAwayAskProps) {
  return (
    <OpenDialog title="Throw away your changes?" kind="ask-box" onClose={onKeep}>
      <p>What you changed in “{title}” isn’t saved yet.</p>
      <DialogFoot>
        <Button look="danger" onClick={onThrowAway}>
          Throw away
        </Button>
        <Button look="main" autoFocus onClick={onKeep}>
          Go on editing
        </Button>
      </DialogFoot>
    </OpenDialog>
  );
}

/** Stands for a dialog that was made small while the AI works for it. */
function BusyChip({ title, onShow }: { title: string; onShow: () => void }) {
  const home = useContext(LayerHome) ?? document.body;
  return createPortal(
    <div className="toast busy-chip is-afloat" role="status">
      <span className="spin" />
      <span>{title}: waiting for the AI… ·</span>
      <Button look="link" onClick={onShow}>
        Show
      </Button>
    </div>,
    home,
  );
}

/** The last row of a dialog: taking away at the left, then Cancel and the main step. */
export function DialogFoot({ left, children }: { left?: ReactNode; children: ReactNode }) {
  return (
    <div className="cv-dialog-foot">
      {left}
      <span className="grow" />
      {children}
    </div>
  );
}

const TEXT_FIELDS = [
  'input:not([type]):not(:disabled)',
  'input[type="text"]:not(:disabled)',
  'input[type="search"]:not(:disabled)',
  'input[type="number"]:not(:disabled)',
  'textarea:not(:disabled)',
]
  // A figure that is stored as it is left would be typed over by whoever meant something else.
  .map((field) => `${field}:not([data-stores-itself], .cv-dialog-foot *)`)
  .join();

/**
 * The first text field; else the dialog itself, so that its title is read out and Tab goes on. A field
 * that comes a moment later, with an answer of the core, still gets what is typed from then on.
 */
function takeFocus(panel: HTMLElement): void {
  // What a question says is read out with its title.
  const question = panel.querySelector('.cv-dialog-body > p');
  if (question) panel.ariaDescription = question.textContent;
  if (panel.contains(document.activeElement)) return;
  // A keyboard that comes up by itself would cover half of what a phone shows.
  const field = phoneLayout ? null : panel.querySelector<HTMLElement>(TEXT_FIELDS);
  startIn(field ?? panel);
  if (field || phoneLayout) return;
  const arrival = new MutationObserver(() => {
    const field = panel.querySelector<HTMLElement>(TEXT_FIELDS);
    if (field && document.activeElement === panel) startIn(field);
    if (document.activeElement !== panel) arrival.disconnect();
  });
  arrival.observe(panel, { childList: true, subtree: true });
}

/** A longer text goes on at its end. */
function startIn(element: HTMLElement): void {
  if (element instanceof HTMLTextAreaElement) goOnInText(element);
  else element.focus();
}

function keepTabInside(event: KeyboardEvent<HTMLElement>): void {
  if (event.key !== 'Tab') return;
  const panel = event.currentTarget;
  const stops = focusableIn(panel);
  const [first, last] = [stops[0], stops.at(-1)];
  const focused = document.activeElement;
  const isLeaving = event.shiftKey ? focused === first || focused === panel : focused === last;
  if (!isLeaving) return;
  event.preventDefault();
  (event.shiftKey ? last : first)?.focus();
}
