/**
 * A letter opens the list of a select at what begins with it. Browsers would choose that at once,
 * unseen by who believes to be in a text field. One key-down listener on the page serves them all.
 */
export function selectKeys(event: KeyboardEvent): void {
  const { target: select, key, ctrlKey, altKey, metaKey } = event;
  // In an open list, the keys are its choices' own.
  if (!(select instanceof HTMLSelectElement) || event.defaultPrevented) return;
  if (key.length > 1 || key === ' ' || ctrlKey || altKey || metaKey) return;
  event.preventDefault();
  select.showPicker();
  const begins = ({ label }: HTMLOptionElement) =>
    label.toLowerCase().startsWith(key.toLowerCase());
  [...select.options].find((option) => !option.disabled && begins(option))?.focus();
}
