import { goOnFrom } from '../focus';
import { TypeAhead } from '../typeAhead';

const typeAhead = new TypeAhead();

/**
 * A letter opens the list of a select, and leads to what begins with it there. Browsers would choose
 * that at once, unseen by who believes to be in a text field, and in the open list they would take a
 * blank within a name for the choice. Tab takes what is lit, and leads on. Our own lists open, too, and
 * search for it. One key-down listener on the page serves them all.
 */
export function selectKeys(event: KeyboardEvent): void {
  const { target, key } = event;
  if (key === 'Tab' && target instanceof HTMLOptionElement) {
    goOnFrom(choose(target), event.shiftKey);
  }
  if (event.defaultPrevented || !(target instanceof HTMLElement) || !typeAhead.takes(event)) return;
  if (target instanceof HTMLOptionElement) {
    event.preventDefault();
    moveTo(target, key)?.focus();
  } else if (target instanceof HTMLSelectElement) {
    moveTo(target.options[target.selectedIndex], key);
    target.showPicker?.(); // not every browser can
  } else if (target.matches('[aria-haspopup="listbox"][aria-expanded="false"]')) target.click();
}

/** Takes the lit choice of an open list, as Enter does. */
function choose(option: HTMLOptionElement): HTMLSelectElement {
  const select = option.closest('select')!;
  if (!option.disabled && !option.selected) {
    option.selected = true;
    select.dispatchEvent(new Event('change', { bubbles: true }));
  }
  return select;
}

/** The choice that is meant by the letters so far. */
function moveTo(at: HTMLOptionElement | undefined, key: string): HTMLOptionElement | undefined {
  const options = [...(at?.closest('select')?.options ?? [])].filter(({ disabled }) => !disabled);
  const names = options.map(({ text }) => text.trim());
  return options[typeAhead.press(key, names, at ? options.indexOf(at) : -1)];
}
