interface ToastProps {
  text: string;
  isError?: boolean;
  action?: { label: string; run: () => void } | null;
  /** Where it stands, such as `in-bar`. */
  className?: string;
}

/**
 * One sentence about what has just happened, with at most one thing to do about it. It is read out
 * where it comes into an area that is a `status`.
 */
export function Toast({ text, isError = false, action, className }: ToastProps) {
  const classes = ['toast', isError && 'toast-error', className].filter(Boolean);
  return (
    <div className={classes.join(' ')} role={isError ? 'alert' : undefined}>
      <span>{text}</span>
      {action && (
        <button type="button" className="toast-action" onClick={action.run}>
          {action.label}
        </button>
      )}
    </div>
  );
}
