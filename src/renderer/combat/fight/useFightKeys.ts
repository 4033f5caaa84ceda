import { isDialogOpen, isTypingTarget } from '@renderer/kit';
import type { CombatView } from '@shared/combat/fight/fightView';
import { useEffect, useRef } from 'react';
import { changeFight } from './changeFight';
import { amountFieldId } from './Fighter';
import { GROUP_FIELD } from './Hand';
import { pick, usePicks } from './picks';

/** The keys of a fight, wherever the focus is outside of its texts. */
export function useFightKeys(fight: CombatView, selectedId?: string): void {
  const latest = useRef({ fight, selectedId });
  latest.current = { fight, selectedId };
  const isActive = fight.status === 'active';
  useEffect(() => {
    if (!isActive) return;
    const onKeyDown = (event: KeyboardEvent) => {
      const { key, target, ctrlKey, metaKey, altKey } = event;
      // Elsewhere fields come first. A choice would open its list, so there the fight does.
      const isInChoice = target instanceof HTMLSelectElement;
      if (isInChoice !== (event.eventPhase === Event.CAPTURING_PHASE)) return;
      if (event.defaultPrevented || isDialogOpen() || ctrlKey || metaKey || altKey) return;
      if (isWriting(target, key)) return;
      if (isInChoice) event.stopPropagation();
      if (event.repeat && !key.startsWith('Arrow')) return;
      if (pressed(key, latest.current.fight, latest.current.selectedId)) event.preventDefault();
    };
    document.addEventListener('keydown', onKeyDown);
    document.addEventListener('keydown', onKeyDown, true);
    return () => {
      document.removeEventListener('keydown', onKeyDown);
      document.removeEventListener('keydown', onKeyDown, true);
    };
  }, [isActive]);
}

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
function pressed(key: string, { state }: CombatView, selectedId?: string): boolean {
  const { combatants, turn } = state;
  const currentId = combatants[turn]?.id;
  switch (key.toLowerCase()) {
    case 'n':
      void changeFight({ kind: 'nextTurn' });
      return true;
    case 'p':
      void changeFight({ kind: 'previousTurn' });
      return true;
    case 'escape':
      pick(null, currentId);
      return true;
    case 'arrowup':
    case 'arrowdown': {
      const at = combatants.findIndex(({ id }) => id === selectedId);
      const next = combatants[at + (key === 'ArrowUp' ? -1 : 1)];
      if (next) {
        pick(next.id, currentId);
        document
          .querySelector(`[data-fighter="${CSS.escape(next.id)}"]`)
          ?.scrollIntoView({ block: 'nearest' });
      }
      return true;
    }
  }
  if (/^\d$/.test(key) && selectedId) {
    const hasGroup = usePicks.getState().group.length > 0;
    const field = document.getElementById(hasGroup ? GROUP_FIELD : amountFieldId(selectedId));
    // The digit itself lands in the field, in place of the amount before.
    field?.focus();
    (field as HTMLInputElement | null)?.select();
  }
  return false;
}
