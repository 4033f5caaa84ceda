import { Done, ENOUGH, noteOpener, signOf } from './done';
import {
  CHOOSES,
  enter,
  isNumber,
  labelOf,
  otherNumber,
  shown,
  TEXT,
  textOf,
  texts,
  wordOf,
} from './fields';
import { pause, requests, settle } from './requests';

export interface PressTask {
  /** What was pressed or typed in already. */
  done: string[];
  firstWord: number;
  /** What is left out: buttons by how their label begins, fields by how it ends. */
  buttons: string[];
  fields: string[];
}

export interface Pressed {
  done: string[];
  /** How many buttons were pressed. */
  count: number;
  faults: string[];
  /** A button has led to another screen: there is more to press in this one. */
  isElsewhere: boolean;
}

declare global {
  interface Window {
    /** Whether the core refuses every change of the campaign. */
    refuseChanges(isOn: boolean): Promise<void>;
    /** Whether a word stands anywhere in the campaign. */
    isStored(word: string): Promise<boolean>;
  }
}

const BUTTON = 'button, [role^=menuitem], [role=button]';
/** The button that a form is filled in for. */
const MAIN = '[type=submit], .primary';

/**
 * A question to an AI is stored nowhere: its answer is, once it is kept. Its price stands beside it, and what
 * a picture is drawn from beside the picture.
 */
const asksAi = (button: HTMLElement) =>
  !!button.closest('.layer')?.querySelector('.receipt, .studio-words');

const WORD = /Marl\w{4}/;

const screenNow = () => shown('[data-screen]')[0]?.dataset.screen;
const topLayer = () => [...document.querySelectorAll('.layer:not([hidden])')].at(-1);

/**
 * Presses every button, and types in what they open. The core refuses every change meanwhile, but for a
 * moment after each form: then what was typed in it has to be stored.
 */
export async function pressEverything(task: PressTask): Promise<Pressed> {
  const done = new Done(task.done);
  const home = screenNow();
  const seen = new WeakSet<HTMLElement>();
  const pressed = new WeakSet<HTMLElement>();
  /** What opened an editor in its place, and how often: "Edit" in another row may open another. */
  const editors = new Map<string, number>();
  /** Words that wait for a button, by their fields. */
  const forms = new Map<HTMLElement, string>();
  const faults: string[] = [];
  let word = task.firstWord;
  let count = 0;

  for (;;) {
    const layer = topLayer();
    const button = nextButton();
    if (button) {
      await press(button);
      if (screenNow() !== home) await goBack();
      if (screenNow() !== home) break;
      await typeInNewFields();
    } else if (layer) {
      // The first Esc can be for a field in it, or for the screen below.
      for (let time = 0; time < 3 && topLayer() === layer; time++) await closeLayer();
      if (topLayer() !== layer) continue;
      faults.push(`"${layer.textContent.slice(0, 60)}" can't be closed`);
      break;
    } else break;
  }
  return { done: done.signs, count, faults, isElsewhere: screenNow() !== home };

  function nextButton(): HTMLElement | undefined {
    const layer = topLayer();
    const mayOpenAnother = (button: HTMLElement) =>
      !pressed.has(button) && (editors.get(signOf(button)) ?? ENOUGH) < ENOUGH;
    const buttons = shown(BUTTON).filter(
      (button) =>
        (layer ? layer.contains(button) : !button.matches('.rail > :not([aria-haspopup])')) &&
        !task.buttons.some((start) => labelOf(button).startsWith(start)) &&
        (!done.has(button) || mayOpenAnother(button)),
    );
    // What has just come is first, and there the button that all others are for.
    const fresh = buttons.filter((button) => !seen.has(button));
    for (const button of fresh) seen.add(button);
    return fresh.find((button) => button.matches(MAIN)) ?? fresh[0] ?? buttons[0];
  }

  async function press(button: HTMLElement): Promise<void> {
    const layer = topLayer();
    const sign = signOf(button);
    const label = labelOf(button);
    const before = controls();
    done.add(button);
    pressed.add(button);
    count++;
    requests.refused = [];
    button.click();
    await settle();

    const opened = topLayer();
    if (opened && opened !== layer) noteOpener(opened, sign);
    const isEditor = opened === layer && controls().length > before.length;
    if (editors.has(sign) || (isEditor && !button.matches('[role=tab]'))) {
      editors.set(sign, (editors.get(sign) ?? 0) + 1);
    }
    const { refused } = requests;
    if (refused.length === 0 || screenNow() !== home) return;
    // Another tab has other fields, and a folded part none: only words can get lost there.
    const isOther = button.matches('[role=tab], [aria-expanded]');
    const lost = lostSince(before).filter((control) => !isOther || WORD.test(control));
    if (lost.length > 0) faults.push(`${refused} refused, "${label}" loses ${lost.slice(0, 3)}`);
    else if (button.matches(MAIN) && !asksAi(button)) await store(button);
  }

  /** Presses it once more, and what was typed for it has to be stored. */
  async function store(button: HTMLElement): Promise<void> {
    const form = button.closest('form, .layer, section');
    const label = labelOf(button);
    // The text of a note stands in its file, which noteWriting.test.ts reads.
    const typed = [...forms]
      .filter(([field]) => !field.matches('.note-writing'))
      .filter(([field, text]) => form?.contains(field) && textOf(field) === text)
      .map(([field, text]) => ({ field: labelOf(field), text }));
    if (typed.length === 0) return;
    await window.refuseChanges(false);
    const changes = await window.countChanges();
    button.click();
    await settle();
    const isForCampaign = (await window.countChanges()) > changes;
    await window.refuseChanges(true);
    if (!isForCampaign) return; // an AI was asked, for instance
    for (const { field, text } of typed) {
      if (!(await window.isStored(text))) faults.push(`"${label}" doesn't store "${field}"`);
    }
  }

  async function typeInNewFields(): Promise<void> {
    const layer = topLayer();
    for (const field of texts()) {
      const label = labelOf(field);
      if (!field.isConnected || (layer && !layer.contains(field))) continue;
      if (task.fields.some((end) => label.endsWith(end)) || done.has(field)) continue;
      done.add(field);

      const before = textOf(field);
      const text = isNumber(before) ? otherNumber(before) : wordOf(word++);
      requests.refused = [];
      await enter(field, text);
      // Numbers are often worked out with what is stored: a request of their own comes first.
      for (let wait = 0; isNumber(before) && wait < 10 && requests.refused.length === 0; wait++) {
        await settle();
      }
      if (requests.refused.length === 0) {
        if (!isNumber(before)) forms.set(field, text);
        continue;
      }
      if (!isNumber(before)) {
        if (textOf(field) !== text) faults.push(`refused, "${label}" loses its text`);
        await window.refuseChanges(false);
        const stored = wordOf(word++);
        await enter(field, stored);
        if (textOf(field) !== stored) faults.push(`"${label}" doesn't keep its text`);
      }
      await enter(field, before);
      // A drawing shows the new size until its refusal is told.
      for (let wait = 0; wait < 10 && textOf(field) !== before; wait++) await pause(30);
      await window.refuseChanges(true);
    }
  }
}

/** What there is to be lost: texts, choices and ticks. A page that is written on stores itself. */
const controls = (): string[] =>
  shown(`${TEXT}, select, [type=checkbox]`)
    .filter((control) => !control.matches(CHOOSES) && !control.isContentEditable)
    .map((control) => `"${labelOf(control)}" ${control.matches(TEXT) ? textOf(control) : ''}`);

function lostSince(before: readonly string[]): string[] {
  const now = controls();
  return before.filter((control) => {
    const at = now.indexOf(control);
    if (at >= 0) now.splice(at, 1);
    // What has no field any more is offered to be copied.
    const word = WORD.exec(control)?.[0];
    const isOffered = word && topLayer()?.textContent.includes(word);
    return at < 0 && !isOffered;
  });
}

async function goBack(): Promise<void> {
  if (topLayer()) await closeLayer();
  document.querySelector<HTMLElement>('.rail-back')?.click();
  await settle();
}

async function closeLayer(): Promise<void> {
  const key = { key: 'Escape', bubbles: true, cancelable: true };
  (document.activeElement ?? document.body).dispatchEvent(new KeyboardEvent('keydown', key));
  await settle();
  const throwAway = shown('[role=dialog] .danger').find((one) => labelOf(one) === 'Throw away');
  throwAway?.click();
  await settle();
}
