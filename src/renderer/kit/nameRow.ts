const ROW = 'li, tr, [data-row]';
const NAME = ':is(h2, h3, h4, h5, b, strong, [data-row-name])';
const LONGEST = 80;

/**
 * "Remove", eight times in a list, says nothing to who hears it: a button in a row also tells what
 * the row is about. That is its heading or what is bold in it, else the start of its text.
 */
export function nameRow({ target }: FocusEvent): void {
  const control = target as HTMLElement;
  if (!control.matches('button, select, [type="checkbox"]')) return;
  const row = control.closest(ROW);
  if (!row || control.hasAttribute('aria-describedby')) return;
  const name = row.querySelector(NAME)?.textContent ?? textOf(row);
  const own = control.ariaLabel ?? control.textContent;
  if (name.trim() && !own.includes(name.trim())) control.ariaDescription = name.trim();
  else control.ariaDescription = null;
}

/** What stands in a row beside what can be done with it. */
function textOf(row: Element): string {
  const texts = [];
  const walker = document.createTreeWalker(row, NodeFilter.SHOW_TEXT);
  while (walker.nextNode()) {
    const { parentElement, textContent } = walker.currentNode;
    if (!parentElement!.closest('.ink-button, select, .sr')) texts.push(textContent!.trim());
  }
  return texts.join(' ').slice(0, LONGEST);
}
