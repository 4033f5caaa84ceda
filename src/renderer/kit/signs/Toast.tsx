interface ToastProps {
  text: string;
  isError?: boolean;
  action?: { label: string; run: () => void } | null;
}

/**
 * One sentence about what has just happened, with at most one thing to do about it. It is read out
 * where it comes into an area that is a `status`.
 */
export function Toast({ text, isError = false, action }: ToastProps) {
  return (
    <div className={isError ? 'toast toast-error' : 'toast'} role={isError ? 'alert' : undefined}>
      <span>{text}</span>
      {action && (
        <button type="button" className="toast-action" onClick={action.run}>
          {action.label}
        </button>
      )}
    </div>
  );
}
