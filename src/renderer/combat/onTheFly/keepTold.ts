import { act, say, useWindow } from '@renderer/store/useWindow';
import type { DraftInput } from '@shared/combat/creatureRequests';
import { type EncounterStory, newRowId } from '@shared/combat/encounterStory';
import type { QuickEntry } from '@shared/combat/rollTables/builtInTables';
import { QUICK_KINDS, type Told } from './quickKinds';

/** Makes an encounter of it, and a line of the session log if wanted; answers whether it is kept. */
export async function keepTold(told: Told, isLogged: boolean): Promise<boolean> {
  const { openEncounter } = useWindow.getState();
  const draft = draftOf(told);
  const id = await act('encounter:keepDraft', { draft, stash: false });
  if (!id) return false;
  const { entry } = told;
  const line = entry ? `${entry.title}: ${draft.scene}` : draft.scene;
  const text = line.slice(0, MOST_TEXT);
  if (isLogged && !(await act('log:add', { kind: 'note', text }))) return true;
  const action = { label: 'Open it', run: () => void openEncounter(id) };
  say(`Kept "${draft.name}" on Encounters.`, false, action);
  return true;
}

/** What an encounter's scene, its tactics and a line of the log can hold. */
export const MOST_TEXT = 5000;
const FOR_THE_DM = 'For the DM: ';
export const MOST_ANSWER = 3000 - FOR_THE_DM.length;

function draftOf({ kind, entry, text, answer }: Told): DraftInput {
  const scene = text.trim();
  const { label } = QUICK_KINDS.find(({ id }) => id === kind)!;
  const [firstClause = ''] = scene.split(/[.:,;]/);
  return {
    name: entry?.title ?? `${label}: ${firstClause.slice(0, 60)}`.trim(),
    scene,
    difficulty: 'low',
    locationId: null,
    placeName: '',
    groups: [],
    include: [],
    totalXp: 0,
    budget: 0,
    story: entry && storyOf(entry),
    tactics: answer.trim() && `${FOR_THE_DM}${answer.trim()}`,
    source: null,
  };
}

const storyOf = ({ checks }: QuickEntry): EncounterStory => ({
  npcs: [],
  items: [],
  checks: checks.map((check) => ({ id: newRowId(), ...check })),
  rewards: { gold: '', items: '', secretIds: [] },
});
