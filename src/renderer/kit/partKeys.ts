import { focusableIn } from './focus';

/** The named sections of a screen, but for those that lie in another. The windows of the desk are such. */
const SECTIONS = 'main section:is([aria-label], [aria-labelledby]):not(section section)';

/** The parts of a screen, and notices with something to do about them. */
const PARTS = `nav, .screen-head, .tools, main, aside:not(main section *), ${SECTIONS}, .toast, .event-notices > div`;

/** Where one is in a list, or the tool that is in use. */
const CURRENT = '[aria-current], .tools [aria-pressed="true"]';

/** What has its place before the content of a part: one gets there by Shift+Tab. */
const BESIDE = '.dw-bar *, .box-tools *, .pop-out';

const lastIn = new WeakMap<Element, HTMLElement>();

/** What had the focus or was pressed last: Enter in a field leaves the focus nowhere. */
let last: Element | null = null;

/** Remembers where one is on the screen, and where the focus was in each part. */
export function rememberPart({ type, target }: Event): void {
  last = target as Element;
  const part = partOf(last);
  if (part && type === 'focusin') lastIn.set(part, last as HTMLElement);
}

/** F6 goes on to the next part of the screen, with Shift to the one before. */
export function partKeys(event: KeyboardEvent): void {
  if (event.key !== 'F6' || event.defaultPrevented || event.ctrlKey || event.altKey) return;
  event.preventDefault(); // the browser's own parts
  if (document.querySelector('.layer [aria-modal="true"]')) return;
  const parts = [...document.querySelectorAll<HTMLElement>(PARTS)].filter((part) => entryOf(part));
  if (parts.length === 0) return;
  const from = placeNow();
  const at = parts.indexOf(partOf(from) as HTMLElement);
  // Between two parts: on a screen that has just come, or where one has gone.
  const before = parts.findLastIndex((part) => isBefore(part, from));
  const back = at < 0 ? before : at - 1;
  const next = event.shiftKey ? back : (at < 0 ? before : at) + 1;
  entryOf(parts.at(next % parts.length)!)!.focus();
}

function placeNow(): Element {
  const focused = document.activeElement ?? document.body;
  return focused === document.body && last?.isConnected ? last : focused;
}

const partOf = (element: Element): Element | null => element.closest(PARTS);

const isBefore = (part: Element, place: Element): boolean =>
  (place.compareDocumentPosition(part) & Node.DOCUMENT_POSITION_PRECEDING) !== 0;

/** Where the focus goes in a part: back to where it was, else to what comes first. */
function entryOf(part: HTMLElement): HTMLElement | undefined {
  const isOwn = (stop: HTMLElement) => partOf(stop) === part && stop.role !== 'separator';
  const own = focusableIn(part).filter(isOwn);
  const last = lastIn.get(part);
  return last && own.includes(last)
    ? last
    : (own.find((stop) => stop.matches(CURRENT)) ??
        own.find((stop) => !stop.matches(BESIDE)) ??
        own[0]);
}
