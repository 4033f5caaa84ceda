import { useEffect } from 'react';
import { type ToastMessage, useBoard } from '../useBoard';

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

  if (!message) return null;
  const { text, isError, action } = message;
  return (
    <div className="toast-place">
      <div className={isError ? 'toast toast-error' : 'toast'} role={isError ? 'alert' : 'status'}>
        {text}
        {action && (
          <button
            type="button"
            className="toast-action"
            onClick={() => {
              clearToast();
              action.run();
            }}
          >
            {action.label}
          </button>
        )}
      </div>
    </div>
  );
}

const clearToast = () => useBoard.setState({ message: null });
