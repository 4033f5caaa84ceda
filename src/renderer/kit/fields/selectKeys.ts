/**
 * A letter opens the list of a select, and leads to what begins with it there. Browsers would choose
 * that at once, unseen by who believes to be in a text field. Our own lists open, too, and search for
 * it. One key-down listener on the page serves them all.
 */
export function selectKeys(event: KeyboardEvent): void {
  const { target, key, ctrlKey, altKey, metaKey } = event;
  const isLetter = key.length === 1 && key !== ' ' && !ctrlKey && !altKey && !metaKey;
  if (!isLetter || event.defaultPrevented || !(target instanceof HTMLElement)) return;
  // In an open list, the keys are its choices' own.
  if (target instanceof HTMLSelectElement)
    target.showPicker?.(); // not every browser can
  else if (target.matches('[aria-haspopup="listbox"][aria-expanded="false"]')) target.click();
}
