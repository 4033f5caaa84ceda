const FRAMES = 30;

/** Puts the focus into a field that is about to be shown, with its text selected. */
export function focusField(id: string, framesLeft = FRAMES): void {
  const field = document.getElementById(id);
  if (field instanceof HTMLInputElement || field instanceof HTMLTextAreaElement) {
    field.focus();
    field.select();
  } else if (framesLeft > 0) {
    requestAnimationFrame(() => focusField(id, framesLeft - 1));
  }
}
