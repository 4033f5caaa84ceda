import { focusableIn, stepByKey } from './focus';

/**
 * In a list with `data-rows`, ↑ and ↓ lead to the same control of the row above or below: from one
 * character's hit points to the next one's.
 */
export function rowKeys(event: KeyboardEvent): void {
  const { key, target, ctrlKey, altKey, metaKey, shiftKey } = event;
  if (!/^Arrow(Up|Down)$/.test(key) || ctrlKey || altKey || metaKey || shiftKey) return;
  const control = target as HTMLElement;
  const row = control.closest('[data-rows] > *');
  if (!row || event.defaultPrevented) return;
  const isLike = (stop: HTMLElement) =>
    stop.tagName === control.tagName && stop.className === control.className;
  const alike = (row: Element) => focusableIn(row as HTMLElement).filter(isLike);
  const at = alike(row).indexOf(control);
  const rows = [...row.parentElement!.children].filter((other) => alike(other)[at]);
  const next = rows[stepByKey(event, rows.indexOf(row), rows.length) ?? -1];
  if (!next) return;
  event.preventDefault();
  alike(next)[at]!.focus();
}
