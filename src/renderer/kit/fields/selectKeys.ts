/**
 * A letter opens the list of a select, and leads to what begins with it there. Browsers would choose
 * that at once, unseen by who believes to be in a text field. One key-down listener on the page
 * serves them all.
 */
export function selectKeys(event: KeyboardEvent): void {
  const { target: select, key, ctrlKey, altKey, metaKey } = event;
  // In an open list, the keys are its choices' own.
  if (!(select instanceof HTMLSelectElement) || event.defaultPrevented) return;
  const isLetter = key.length === 1 && key !== ' ' && !ctrlKey && !altKey && !metaKey;
  if (isLetter) select.showPicker?.(); // not every browser can
}
