import { Toast } from '@renderer/kit';
import { type ToastMessage, useBoard } from '@renderer/store/useBoard';
import { useEffect, useLayoutEffect, useRef } from 'react';

/** How long a toast stays: an error takes longer to read, an action to decide about. */
export function toastMs({ isError, action }: ToastMessage): number {
  if (isError) return 8000;
  return action ? 7000 : 3000;
}

/** The window's one toast, at the top in the middle. */
export function ToastView() {
  const message = useBoard((s) => s.message);

  useEffect(() => {
    if (!message) return;
    const timer = setTimeout(clearToast, toastMs(message));
    return () => clearTimeout(timer);
  }, [message]);

  // What was pressed in a toast goes with it: the focus returns to where the work is.
  const cameFrom = useRef<HTMLElement | null>(null);
  // biome-ignore lint/correctness/useExhaustiveDependencies: once another toast is there, or none
  useLayoutEffect(() => {
    if (document.activeElement === document.body) cameFrom.current?.focus({ preventScroll: true });
    cameFrom.current = null;
  }, [message]);

  return (
    <div
      className="toast-place"
      role="status" // always there: screen readers miss what is said by an area that has just come
      data-keeps-focus
      onFocus={({ relatedTarget }) => {
        cameFrom.current ??= relatedTarget as HTMLElement | null;
      }}
      onBlur={({ relatedTarget }) => {
        if (relatedTarget) cameFrom.current = null;
      }}
    >
      {message && <MessageToast {...message} />}
    </div>
  );
}

function MessageToast({ text, isError, action }: ToastMessage) {
  const run = () => {
    clearToast(); // first: the action may have something to say itself
    action?.run();
  };
  return <Toast text={text} isError={isError} action={action && { label: action.label, run }} />;
}

const clearToast = () => useBoard.setState({ message: null });
