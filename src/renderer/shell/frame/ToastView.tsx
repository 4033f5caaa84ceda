import { Toast } from '@renderer/kit';
import { type ToastMessage, useBoard } from '@renderer/store/useBoard';
import { useEffect } from 'react';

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
  const run = () => {
    clearToast(); // first: the action may have something to say itself
    action?.run();
  };
  return (
    <div className="toast-place">
      <Toast text={text} isError={isError} action={action && { label: action.label, run }} />
    </div>
  );
}

const clearToast = () => useBoard.setState({ message: null });
