import { editEncounter } from '@renderer/store/editEncounter';
import { useNewest } from '@renderer/store/useNewest';
import type { EncounterStory } from '@shared/combat/encounterStory';
import type { EncounterView } from '@shared/combat/encounters';
import { flushSync } from 'react-dom';

type Lists = Pick<EncounterStory, 'npcs' | 'items' | 'checks'>;

/** An encounter's story with the ways to change it. */
export interface StoryEdits {
  story: EncounterStory;
  change: (make: (story: EncounterStory) => EncounterStory) => Promise<unknown>;
  /** Adds a row, ready to be typed in. */
  add: <Key extends keyof Lists>(list: Key, row: Lists[Key][number]) => void;
  /** Answers `undefined` when it failed, as fields want to know. */
  edit: <Key extends keyof Lists>(
    list: Key,
    id: string,
    patch: Partial<Lists[Key][number]>,
  ) => Promise<unknown>;
  remove: (list: keyof Lists, ids: ReadonlySet<string>) => void;
}

export function useStory({ id, story: stored }: EncounterView): StoryEdits {
  const [story, change] = useNewest(stored, (story) => editEncounter(id, { story }));
  return {
    story,
    change,
    add: (list, row) => {
      // At once: whoever types on after the click doesn't wait for the next frame.
      flushSync(() => void change((story) => ({ ...story, [list]: [...story[list], row] })));
      document.querySelector<HTMLElement>(`[data-story-row="${row.id}"] input`)?.focus();
    },
    edit: (list, rowId, patch) =>
      change((story) => ({
        ...story,
        [list]: story[list].map((row) => (row.id === rowId ? { ...row, ...patch } : row)),
      })),
    remove: (list, ids) =>
      void change((story) => ({
        ...story,
        [list]: story[list].filter((row) => !ids.has(row.id)),
      })),
  };
}
