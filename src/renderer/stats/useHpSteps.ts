import { storeBeforeLeaving } from '@renderer/store/unsavedTexts';
import type { LivePc } from '@shared/sessions/live';
import { applyHpChange } from '@shared/stats/hitPoints';
import { useEffect, useState } from 'react';
import { changeHp } from './typedHp';

const QUIET_MS = 400;

/**
 * Steps of hit points that show at once, however slow the line is. Quick presses are one hit: in a fight
 * each asks for a save. `shown` gives the party as it will be. What holds the buttons has `data-hp-steps`.
 */
export function useHpSteps(party: readonly LivePc[]) {
  /** What was asked for and isn't stored yet, by character. */
  const [asked, setAsked] = useState<Record<string, number>>({});
  const [steps] = useState(() => new Steps(setAsked));
  useEffect(() => {
    const forget = storeBeforeLeaving(steps.send);
    // Whatever else is pressed, a rest or an undo, comes after them.
    const sendBefore = (event: Event) => {
      const isStep = event.target instanceof Element && event.target.closest('[data-hp-steps]');
      const isPress = !(event instanceof KeyboardEvent) || ['Enter', ' '].includes(event.key);
      if (!isStep || !isPress) steps.send();
    };
    addEventListener('click', sendBefore, { capture: true });
    addEventListener('keydown', sendBefore, { capture: true });
    return () => {
      forget();
      removeEventListener('click', sendBefore, { capture: true });
      removeEventListener('keydown', sendBefore, { capture: true });
      steps.send();
    };
  }, [steps]);
  const shown = party.map((pc) => {
    const by = asked[pc.id];
    if (!by) return pc;
    const next = applyHpChange(pc.hp, pc.tempHp, pc.maxHp, Math.abs(by), by > 0);
    return { ...pc, hp: next.current_hp, tempHp: next.temp_hp };
  });
  return { shown, step: steps.add };
}

class Steps {
  readonly #waiting = new Map<string, number>();
  #timer: ReturnType<typeof setTimeout> | undefined;

  constructor(
    private readonly show: (
      change: (asked: Record<string, number>) => Record<string, number>,
    ) => void,
  ) {}

  add = (id: string, by: number): void => {
    this.#waiting.set(id, (this.#waiting.get(id) ?? 0) + by);
    this.#showMore(id, by);
    clearTimeout(this.#timer);
    this.#timer = setTimeout(this.send, QUIET_MS);
  };

  send = (): void => {
    clearTimeout(this.#timer);
    for (const [entityId, by] of this.#waiting) {
      const stored = by === 0 ? null : changeHp(entityId, by);
      // By then the party that is shown has it, or the failure has been told.
      void Promise.resolve(stored).then(() => this.#showMore(entityId, -by));
    }
    this.#waiting.clear();
  };

  #showMore(id: string, by: number): void {
    this.show((asked) => ({ ...asked, [id]: (asked[id] ?? 0) + by }));
  }
}
