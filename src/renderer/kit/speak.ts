import { useOnNew } from './useOnNew';

let place: HTMLElement | undefined;
let waiting: string[] = [];

/** Screen readers miss what is said by an area that has just come: this one is there from the start. */
export function startSpeaking(): void {
  place = Object.assign(document.createElement('div'), { className: 'sr', role: 'status' });
  document.body.append(place);
}

/** Says to a screen reader what others see at a glance. What changes at once is said in one go. */
export function speak(text: string): void {
  if (!place || waiting.includes(text)) return;
  waiting.push(text);
  if (waiting.length > 1) return;
  place.replaceChildren();
  // The same words are read again only after a moment without them.
  setTimeout(() => {
    const lines = waiting.map((textContent) =>
      Object.assign(document.createElement('p'), { textContent }),
    );
    waiting = [];
    place!.replaceChildren(...lines);
  }, 50);
}

/**
 * The one way in which a figure says that it has changed, here or elsewhere:
 *
 *   useSpoken(`${name}: ${hp} of ${maxHp} hit points`, id);
 *
 * `about`: whose figure it is. That of another one is no change.
 */
export function useSpoken(text: string, about = ''): void {
  useOnNew(`${about}\n${text}`, (before) => {
    if (text && before?.startsWith(`${about}\n`)) speak(text);
  });
}
