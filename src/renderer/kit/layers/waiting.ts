/**
 * A form in which every change counts. `data-nothing-lost` says of a form or a field that it stores
 * itself as it is left, or that one only chooses there.
 */
const FORM = 'form:not([data-nothing-lost])';
const IN_FORM = ['input', 'textarea', 'select', '.chip']
  .concat('[aria-pressed]', '[aria-checked]', '[aria-haspopup]')
  .map((control) => `${FORM} ${control}`);

/** Outside of forms a tick or a choice holds at once; a text may still wait for a button. */
const TEXT =
  ':is(textarea, input:not([type]), input[type="text"]):not([data-nothing-lost], [data-stores-itself], form *)';

const WAITING = [...IN_FORM, TEXT].join();
const EMPTY_BOX = ':is([type="checkbox"], [type="radio"]):not(:checked)';
const NO_TEXT = '[type="checkbox"], [type="radio"], [type="password"], [type="range"]';
const SEARCH = '[type="search"], [role="combobox"]';

/**
 * What waits for a button in a dialog, as the game master sees it: texts, ticks and choices. Two
 * answers differ when something was changed in between and not changed back.
 */
export function whatWaits(dialog: HTMLElement): string {
  const controls = [...dialog.querySelectorAll(WAITING)].filter(
    // Boxes without a tick come and go as a list is searched.
    (one) => !one.matches(SEARCH) && !one.matches(EMPTY_BOX),
  );
  return JSON.stringify(controls.map(stateOf));
}

function stateOf(control: Element): unknown {
  if (control instanceof HTMLInputElement && /checkbox|radio/.test(control.type)) {
    return control.labels?.[0]?.textContent ?? control.value;
  }
  if (control.matches('input, textarea, select')) return (control as HTMLInputElement).value;
  return control.ariaPressed ?? control.ariaChecked ?? control.textContent;
}

/** Whether a text that is typed there is stored only by a button. */
export const waitsForButton = (field: Element): boolean =>
  field.matches(`:is(textarea, input):is(${WAITING}):not(${SEARCH}, ${NO_TEXT})`);

/** Whether a field stands in a dialog's form: Esc is then for the dialog, which asks first. */
export const waitsInDialog = (field: Element): boolean =>
  field.closest(`[role="dialog"] ${FORM}`) !== null;
