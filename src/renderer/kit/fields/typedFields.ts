import { keepTyped, letGoTyped } from '@renderer/store/typedTexts';
import { useWindow } from '@renderer/store/useWindow';
import { START, whatMoved, whereaboutsOf } from '@renderer/store/whereabouts';
import type { WindowWhereabouts } from '@shared/shell/placeRequests';
import { waitsForButton } from '../layers/waiting';
import type { TextControl } from './typeOn';

/** Shorter ones are typed again sooner than they are read. */
const LEAST_LETTERS = 20;

/** What was being typed in a field, and where that was. */
export interface LostFieldText {
  text: string;
  /** What was stored there; null in a form, which stores its texts by a button. */
  stored: string | null;
  label: string;
  field: { name: string; at: number };
  whereabouts: WindowWhereabouts;
}

const PLACE = 'field ';
export const isOfField = ({ place }: { place: string }): boolean => place.startsWith(PLACE);

/** Of this window, by the id of whoever stores them. */
const kept = new Set<string>();

interface Typed {
  field: HTMLElement;
  text: string;
  stored: string | null;
}

/** Keeps what is being typed in a field in case of a crash, or lets it go. */
export function keepField(id: string, typed: Typed | null): void {
  if (typed && typed.text.length >= LEAST_LETTERS) {
    kept.add(id);
    keepTyped(PLACE + id, () => withPlace(typed));
  } else if (kept.delete(id)) letGoTyped(PLACE + id);
}

function withPlace({ field, text, stored }: Typed): LostFieldText | null {
  const state = useWindow.getState();
  if (!field.isConnected) return null;
  const name = nameOf(field);
  return {
    text,
    stored,
    label: (field as TextControl).labels?.[0]?.textContent || field.ariaLabel || '',
    field: { name, at: fieldsNamed(name).indexOf(field as TextControl) },
    whereabouts: { ...whatMoved(START, whereaboutsOf(state)), screen: state.screen },
  };
}

const nameOf = (field: HTMLElement): string => lasting(field.id) || field.ariaLabel || '';

/** An id without what React puts into it, which is another at each start. */
const lasting = (id = ''): string => id.replaceAll(/_r_\w+_/g, '');

const fieldsNamed = (name: string): TextControl[] =>
  [...document.querySelectorAll<TextControl>('input, textarea')].filter(
    (field) => nameOf(field) === name && field.checkVisibility(),
  );

/** The field of a lost text, on a screen that shows it again; null while it isn't there. */
export function fieldOf({ field: { name, at }, stored }: LostFieldText): TextControl | null {
  const fields = fieldsNamed(name);
  const isSame = (field?: TextControl) => field?.value === stored;
  // Others may have come before it in a list.
  return (isSame(fields[at]) ? fields[at] : stored && fields.find(isSame)) || fields[at] || null;
}

/** The button that opens the field of a lost text: an empty one can be out of the way. */
export const openerOf = ({ field: { name } }: LostFieldText): HTMLElement | null =>
  [...document.querySelectorAll<HTMLElement>('[data-opens]')].find(
    ({ dataset }) => lasting(dataset.opens) === name,
  ) ?? null;

/** Fields that were typed in and wait for the button of their form. */
const waiting = new Map<TextControl, string>();
const LOOK_MS = 500;
let looking = 0;
let forms = 0;

/** A form that was stored or closed is no longer there, or empty. */
function lookAtForms(): void {
  for (const [field, id] of waiting) {
    if (field.isConnected && field.value) continue;
    waiting.delete(field);
    keepField(id, null);
  }
  if (waiting.size === 0) clearInterval(looking);
}

if (typeof window !== 'undefined') {
  addEventListener('input', ({ target }) => {
    const field = target as TextControl;
    if (!waitsForButton(field)) return;
    if (waiting.size === 0) looking = window.setInterval(lookAtForms, LOOK_MS);
    const id = waiting.get(field) ?? `form ${++forms}`;
    waiting.set(field, id);
    keepField(id, { field, text: field.value, stored: null });
  });
  // A window that goes as it should has just sent its texts to be stored.
  addEventListener('pagehide', () => {
    for (const id of kept) keepField(id, null);
  });
}
