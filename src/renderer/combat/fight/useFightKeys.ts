import { isDialogOpen, isTypingTarget } from '@renderer/kit';
import type { CombatView } from '@shared/combat/fight/fightView';
import type { Combatant } from '@shared/combat/fight/state';
import { turnKey } from '@shared/combat/fight/turns';
import { useEffect, useRef } from 'react';
import { changeFight } from './changeFight';
import { amountFieldId } from './Fighter';
import {
  amountWaiting,
  dealTyped,
  GROUP_FIELD,
  lookAt,
  mark,
  markOnWay,
  pick,
  usePicks,
} from './picks';

/** The keys of a fight, wherever the focus is outside of its texts. */
export function useFightKeys(fight: CombatView, selectedId?: string, targetId?: string): void {
  const latest = useRef({ fight, selectedId, targetId });
  latest.current = { fight, selectedId, targetId };
  const isActive = fight.status === 'active';
  useEffect(() => {
    if (!isActive) return;
    const onKeyDown = (event: KeyboardEvent) => {
      const { key, target, ctrlKey, metaKey, altKey } = event;
      // Elsewhere fields come first. A choice would open its list, so there the fight does.
      const isInChoice = target instanceof HTMLSelectElement;
      if (isInChoice !== (event.eventPhase === Event.CAPTURING_PHASE)) return;
      if (event.defaultPrevented || isDialogOpen() || ctrlKey || metaKey) return;
      if (altKey && !STEPS[key]) return;
      if (isWriting(target, key)) return;
      if (/^( |Enter)$/.test(key) && (target as Element).closest('button, a, summary')) return;
      if (isInChoice) event.stopPropagation();
      if (event.repeat && !STEPS[key]) return;
      const { fight, selectedId, targetId } = latest.current;
      if (/^\d$/.test(key) && targetId) startAmount(targetId);
      // With the turn another page comes: else one of its buttons would get the focus of the one pressed last.
      if (/^[np]$/i.test(key)) (target as HTMLElement).blur();
      if (!pressed(event, fight, selectedId, targetId)) return;
      event.preventDefault();
      // Else the next number would be typed behind the one that is there.
      if ((target as Element).matches('[data-amount]')) (target as HTMLElement).blur();
    };
    document.addEventListener('keydown', onKeyDown);
    document.addEventListener('keydown', onKeyDown, true);
    return () => {
      document.removeEventListener('keydown', onKeyDown);
      document.removeEventListener('keydown', onKeyDown, true);
    };
  }, [isActive]);
}

const STEPS: Readonly<Record<string, 1 | -1>> = { ArrowUp: -1, ArrowDown: 1 };

/** Whether the key means something where the focus is: else it is one of the fight's. */
function isWriting(target: EventTarget | null, key: string): boolean {
  if (!isTypingTarget(target)) return false;
  const field = target as HTMLElement;
  if (field.matches('[type="checkbox"]')) return false;
  // An amount holds no letters, and most choices none that begin with a digit.
  if (field.matches('[data-amount]')) return !/^[np]$/i.test(key);
  if (!(field instanceof HTMLSelectElement) || key.length > 1) return true;
  return [...field.options].some(({ text }) => text.toLowerCase().startsWith(key.toLowerCase()));
}

/** Whether the key did all there was to do. */
function pressed(
  { key, altKey, shiftKey }: KeyboardEvent,
  { state }: CombatView,
  selectedId?: string,
  targetId?: string,
): boolean {
  const step = STEPS[key];
  if (step) {
    if (altKey) moveOn(selectedId, step);
    else goOn(state.combatants, selectedId, step, shiftKey);
    return true;
  }
  switch (key.toLowerCase()) {
    case 'n':
      void changeFight({ kind: 'nextTurn', from: turnKey(state) });
      return true;
    case 'p':
      void changeFight({ kind: 'previousTurn', from: turnKey(state) });
      return true;
    case 'enter': {
      const waiting = amountWaiting(targetId);
      if (waiting) dealTyped(waiting, shiftKey);
      return waiting !== undefined;
    }
    case 'escape':
      pick(null);
      return true;
    case ' ':
      if (selectedId) mark(selectedId);
      return true;
  }
  return false;
}

/** The digit itself lands in the field, in place of the amount before. */
function startAmount(id: string): void {
  const hasGroup = usePicks.getState().group.length > 0;
  const field = document.getElementById(hasGroup ? GROUP_FIELD : amountFieldId(id));
  field?.focus();
  (field as HTMLInputElement | null)?.select();
}

/** To the next one who is still in the fight, and from the last to the first. */
function goOn(
  combatants: readonly Combatant[],
  selectedId: string | undefined,
  step: 1 | -1,
  marks: boolean,
): void {
  const at = combatants.findIndex(({ id }) => id === selectedId);
  const others = [...combatants.slice(at + 1), ...combatants.slice(0, Math.max(0, at))];
  const next = (step === 1 ? others : others.reverse()).find(({ out }) => !out);
  if (!next) return;
  if (marks && selectedId) markOnWay(selectedId, next.id);
  else if (usePicks.getState().group.length > 0) lookAt(next.id);
  else pick(next.id);
  showRow(next.id);
}

/** Its own place in the order changes; it stays picked. */
function moveOn(id: string | undefined, by: 1 | -1): void {
  if (!id) return;
  lookAt(id);
  void changeFight({ kind: 'move', id, by });
  showRow(id);
}

function showRow(id: string): void {
  requestAnimationFrame(() =>
    document
      .querySelector(`[data-fighter="${CSS.escape(id)}"]`)
      ?.scrollIntoView({ block: 'nearest' }),
  );
}
