import { addEncounterToPrep } from '@renderer/cards/addEncounterToPrep';
import { askName, type MenuItem, moveToFolderMenu, singly } from '@renderer/kit';
import { typeIntoNew } from '@renderer/kit/fields/typeIntoNew';
import { editEncounter, encounterNameId } from '@renderer/store/editEncounter';
import { runEncounter } from '@renderer/store/runEncounter';
import { isBuilt } from '@renderer/store/screens';
import { saveTypedTexts } from '@renderer/store/unsavedTexts';
import { act, query, say, useWindow } from '@renderer/store/useWindow';
import { findById } from '@shared/basics/findById';
import type { EncountersView, EncounterView } from '@shared/combat/encounters';

/* What can be done with a planned encounter, wherever one is listed. */

/** The encounter with what was typed a moment ago; nothing when that couldn't be stored. */
export async function encounterNow(id: string): Promise<EncounterView | undefined> {
  if (!(await saveTypedTexts())) return undefined;
  const view = await query('encounters:view');
  return view && findById(view.encounters, id);
}

/** A line for the session log, which may be paused. */
export async function logFight({ id, name }: Pick<EncounterView, 'id' | 'name'>): Promise<void> {
  const line = await act('encounter:run', { encounterId: id });
  if (line) say(`Logged the fight: ${name}`);
  else if (line === null) say('The session log is paused: resume it to log the fight.', true);
}

/** What leads to its fight is called. */
export const runLabel = ({ round }: Pick<EncounterView, 'round'>): string =>
  round === null ? 'Run encounter' : 'Back to the fight';

export const canRun = (): boolean => isBuilt('combat');

/** Nobody fights yet, and there is no fight to go back to. */
export const isUnmanned = ({ creatures, round }: EncounterView): boolean =>
  creatures.length === 0 && round === null;

/** Plans one more, in that folder, and opens it, with its name ready to be typed over. */
export const newEncounter = singly((name: string, folder?: string) =>
  typeIntoNew(async () => {
    const { openEncounter } = useWindow.getState();
    const id = await act('encounter:create', { name });
    if (!id) return undefined;
    if (folder) await act('folders:move', { kind: 'encounter', ids: [id], folder });
    await openEncounter(id);
    return encounterNameId(id);
  }),
);

export function askSaveAs({ id, name }: EncounterView, onOpen: (id: string) => void): void {
  askName({
    title: `Save ${name} as a new encounter`,
    label: 'Name of the new encounter',
    value: `${name} (copy)`,
    maxLength: 200,
    onDone: async (newName) => {
      const copy = await act('encounter:saveAs', { id, name: newName });
      if (copy) onOpen(copy);
      return copy;
    },
  });
}

/** One after the other: each can be taken back by itself. */
export async function removeEncounters(ids: readonly string[]): Promise<void> {
  for (const id of ids) await act('entity:setStatus', { id, status: 'defunct' });
}

export function encounterMenu(
  encounter: EncounterView,
  { folders }: EncountersView,
  onOpen: (id: string) => void,
): MenuItem[] {
  const { id, name } = encounter;
  return [
    { label: 'Open', onClick: () => onOpen(id) },
    {
      label: runLabel(encounter),
      hint: encounter.round === null ? 'Starts the fight' : undefined,
      hidden: !canRun(),
      disabled: isUnmanned(encounter),
      onClick: () => void runEncounter(encounter),
    },
    {
      label: 'Rename…',
      onClick: () =>
        askName({
          title: `Rename ${name}`,
          label: 'Name',
          value: name,
          maxLength: 200,
          onDone: (newName) => editEncounter(id, { name: newName }),
        }),
    },
    {
      label: 'Duplicate (save as new)…',
      hint: 'A copy you can change; this one stays as it is',
      onClick: () => askSaveAs(encounter, onOpen),
    },
    moveToFolderMenu('encounter', folders, [id]),
    {
      label: 'Add to prep sheet',
      hint: 'A Likely scene on the next session’s prep sheet',
      onClick: () => void addEncounterToPrep(encounter),
    },
    'separator',
    {
      label: 'Move to History',
      danger: true,
      onClick: () => void removeEncounters([id]),
    },
  ];
}
