import { Minus, X } from 'lucide-react';
import {
  type KeyboardEvent,
  type ReactNode,
  useId,
  useLayoutEffect,
  useRef,
  useState,
} from 'react';
import { createPortal } from 'react-dom';
import { Button, IconButton } from '../buttons/Button';
import { focusableIn } from '../focus';
import { Layer } from './Layer';

interface DialogProps {
  title: string;
  open: boolean;
  onClose: () => void;
  /** Put on the dialog as `data-dialog`, for styles of its own. */
  kind?: string;
  wide?: boolean;
  /** While the AI works on an answer, the dialog can be made small. */
  busy?: boolean;
  children: ReactNode;
}

/** A modal window. Its content is drawn only while it is open. */
export function Dialog({ open, ...props }: DialogProps) {
  return open ? <OpenDialog {...props} /> : null;
}

function OpenDialog({
  title,
  onClose,
  kind,
  wide,
  busy = false,
  children,
}: Omit<DialogProps, 'open'>) {
  const [isSmall, setSmall] = useState(false);
  if (isSmall && !busy) setSmall(false);
  const titleId = useId();
  const panel = useRef<HTMLDivElement>(null);
  const body = useRef<HTMLDivElement>(null);

  useLayoutEffect(() => {
    if (isSmall || panel.current?.contains(document.activeElement)) return;
    (body.current?.querySelector<HTMLElement>(TEXT_FIELDS) ?? panel.current)?.focus();
  }, [isSmall]);

  return (
    <>
      <Layer modal onClose={onClose}>
        <div className="dialog-scrim">
          <div
            ref={panel}
            className={wide ? 'cv-dialog wide' : 'cv-dialog'}
            data-dialog={kind}
            role="dialog"
            aria-modal="true"
            aria-labelledby={titleId}
            aria-busy={busy}
            tabIndex={-1}
            onKeyDown={(event) => keepTabInside(event, panel.current!)}
          >
            <header className="cv-dialog-head">
              <h2 id={titleId}>{title}</h2>
              {busy && (
                <IconButton
                  icon={Minus}
                  label="Minimize"
                  title="Hides this window until the answer arrives"
                  onClick={() => setSmall(true)}
                />
              )}
              <IconButton icon={X} label="Close" onClick={onClose} />
            </header>
            <div ref={body} className="cv-dialog-body">
              {children}
            </div>
          </div>
        </div>
      </Layer>
      {isSmall &&
        createPortal(
          <Button look="link" onClick={() => setSmall(false)}>
            Show
          </Button>,
          document.body,
        )}
    </>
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
].join();

function keepTabInside(event: KeyboardEvent, panel: HTMLElement): void {
  if (event.key !== 'Tab') return;
  const stops = focusableIn(panel);
  const first = stops[0];
  const last = stops.at(-1);
  const leaving = event.shiftKey
    ? document.activeElement === first || document.activeElement === panel
    : document.activeElement === last;
  if (!leaving) return;
  event.preventDefault();
  (event.shiftKey ? last : first)?.focus();
}
