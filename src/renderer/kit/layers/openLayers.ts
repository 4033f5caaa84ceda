import { countOfChanges } from '@renderer/store/useWindow';
import { openWayBack } from '@renderer/store/wayBack';
import { untilTyped } from '../fields/typeOn';
import { focusPart, isEditedText } from '../focus';

/** What lies over the screens: dialogs, menus, drop-down lists and hover cards, lowest first. */
export interface OpenLayer {
  element: HTMLElement;
  /** The button that opened it. A press there is left to the button, which closes it itself. */
  opener?: HTMLElement | null;
  /** A modal layer keeps the focus, and only its own buttons or Esc close it. */
  modal: boolean;
  /** Where the focus was before, nearest first. */
  cameFrom: HTMLElement[];
  /** How many changes had been made when it had opened. */
  changesBefore?: number;
  close: () => void;
}

const open: OpenLayer[] = [];

export function openLayer(layer: OpenLayer): () => void {
  if (open.length === 0) listen();
  // A dialog that was small comes back below what was opened meanwhile.
  const above = open.findIndex(
    ({ element }) =>
      layer.element.compareDocumentPosition(element) & Node.DOCUMENT_POSITION_FOLLOWING,
  );
  open.splice(above < 0 ? open.length : above, 0, layer);
  return () => {
    open.splice(open.indexOf(layer), 1);
    if (open.length === 0) stopListening();
  };
}

/** Whether a dialog is open: the keys of the screens below it then rest. */
export const isDialogOpen = (): boolean => open.some((layer) => layer.modal);

/** Where each open layer will give the focus back to; what has gone there can be replaced. */
export const focusReturns = (): HTMLElement[][] => open.map(({ cameFrom }) => cameFrom);

/** The focused element, and behind it where the focus returns to if that element goes away. */
export function whereFocusIs(): HTMLElement[] {
  const focused = document.activeElement;
  if (!(focused instanceof HTMLElement) || focused === document.body) return [];
  const around = open.findLast((layer) => layer.element.contains(focused));
  return around ? [focused, ...around.cameFrom] : [focused];
}

/**
 * Gives the focus back, unless it has already gone somewhere else. In a text, Ctrl+Z then takes back what was
 * done in the layer, and no letters.
 */
export function giveFocusBack(
  layer: Pick<OpenLayer, 'element' | 'cameFrom' | 'changesBefore'>,
): void {
  const focused = document.activeElement;
  if (focused && focused !== document.body && !layer.element.contains(focused)) return;
  const back = layer.cameFrom.find(staysThere);
  if (back && back.tabIndex < 0) focusPart(back);
  else back?.focus({ preventScroll: true });
  const isChanged = countOfChanges() > (layer.changesBefore ?? Number.POSITIVE_INFINITY);
  if (back && isChanged && isEditedText(back)) untilTyped(back);
}

/** The row that a submenu dropped from is still in the page while its whole menu goes. */
function staysThere(element: HTMLElement): boolean {
  const around = element.closest('.layer');
  return element.isConnected && (!around || open.some((layer) => layer.element === around));
}

let endWayBack = () => {};

function listen(): void {
  endWayBack = openWayBack('layer', () => open.at(-1)?.close());
  document.addEventListener('pointerdown', closeAllNotPressed, true);
  // After the fields, which React serves below it; before the screens' keys on the document.
  document.documentElement.addEventListener('keydown', closeTopOnEscape);
  document.addEventListener('focusin', keepFocusInDialog);
}

function stopListening(): void {
  endWayBack();
  document.removeEventListener('pointerdown', closeAllNotPressed, true);
  document.documentElement.removeEventListener('keydown', closeTopOnEscape);
  document.removeEventListener('focusin', keepFocusInDialog);
}

/** The one rule: a press closes every layer above the one it lands in, down to the next dialog. */
function closeAllNotPressed(event: PointerEvent): void {
  const pressed = event.target as Node;
  for (const layer of open.toReversed()) {
    if (layer.modal || layer.element.contains(pressed) || layer.opener?.contains(pressed)) return;
    layer.close();
  }
}

/** Fields come first: one that puts its old text back on Esc has prevented the default. */
function closeTopOnEscape(event: KeyboardEvent): void {
  const top = open.at(-1);
  if (event.key !== 'Escape' || event.defaultPrevented || event.isComposing || !top) return;
  // The open list of a select, which closes itself.
  if (event.target instanceof HTMLOptionElement) return;
  event.preventDefault();
  event.stopPropagation();
  // Held down a moment too long, the key still closes one layer.
  if (!event.repeat) top.close();
}

function keepFocusInDialog(event: FocusEvent): void {
  const dialogAt = open.findLastIndex((layer) => layer.modal);
  const focused = event.target as Element;
  if (dialogAt < 0 || focused.closest('.toast, .help')) return;
  // A field with `autoFocus` takes the focus a moment before its layer is listed here.
  const around = focused.closest('.layer');
  if (around && !open.slice(0, dialogAt).some((layer) => layer.element === around)) return;
  const dialog = open[dialogAt]!.element;
  const before = event.relatedTarget;
  if (before instanceof HTMLElement && dialog.contains(before)) before.focus();
  else dialog.querySelector<HTMLElement>('[role="dialog"]')?.focus();
}
