import { callChannel } from '@renderer/store/callChannel';
import { useBoard } from '@renderer/store/useBoard';
import { IMPORT_KINDS } from '@shared/rulebooks/homebrewPack';
import type { EntryTicks, ImportListEntry, SameName } from '@shared/rulebooks/importRequests';
import { useState } from 'react';
import { countOf, KIND_WORDS } from './kinds';
import { ticksOf, useLeftOut } from './leftOut';
import type { ImportResult } from './ResultLine';

/** An entry whose name is taken, in one of the files. */
export interface Taken extends SameName {
  token: string;
  key: string;
}

/** Where the game master finds them. */
const WHERE = {
  monsters: 'Rules › Monsters, Library and encounters, beside those of the rules',
  items: 'Items',
  spells: 'Spells',
  rules: 'Rules',
};

/** The way of the ticked entries into the campaign: names first, then one file after the other. */
export function useImporting(files: readonly ImportListEntry[]) {
  const [busy, setBusy] = useState<string | null>(null);
  const [taken, setTaken] = useState<readonly Taken[] | null>(null);
  const [result, setResult] = useState<ImportResult | null>(null);

  /** Shows what is being done, and why it stopped if it did. */
  const doing = async (text: string, work: () => Promise<void>) => {
    setBusy(text);
    setResult(null);
    try {
      await work();
    } catch (failure) {
      setResult({ isDone: false, text: `The import stopped: ${(failure as Error).message}` });
    } finally {
      await useBoard.getState().refresh();
      setBusy(null);
    }
  };

  const importAll = (all: readonly Taken[], useNew: ReadonlySet<string>) =>
    doing('Importing…', async () => {
      setTaken(null);
      const leftOut = useLeftOut.getState();
      const isWanted = ({ key }: Taken) => useNew.has(key);
      const counts = { monsters: 0, items: 0, spells: 0, rules: 0 };
      for (const file of files) {
        const ticks = ticksOf(leftOut, file);
        const ofFile = all.filter(({ token }) => token === file.token);
        const wanted: EntryTicks = { monsters: [], items: [], spells: [], rules: [] };
        for (const one of ofFile.filter(isWanted)) wanted[one.kind].push(one.index);
        await callChannel('homebrew:import', { token: file.token, ticks, useNew: wanted });
        for (const kind of IMPORT_KINDS) counts[kind] += ticks[kind].length;
        for (const one of ofFile) if (!isWanted(one)) counts[one.kind]--;
      }
      const updated = all.filter((one) => one.cardId && isWanted(one)).length;
      const told = IMPORT_KINDS.filter((kind) => counts[kind] > 0).map(
        (kind) => `${countOf(counts[kind], KIND_WORDS[kind])} (${WHERE[kind]})`,
      );
      if (updated > 0) told.push(`${countOf(updated, 'card')} (updated with the new version)`);
      const text = `Imported: ${told.join(', ') || 'nothing, for you have all of it'}.`;
      setResult({ isDone: true, text });
    });

  const start = () =>
    doing('Checking names…', async () => {
      const found: Taken[] = [];
      for (const file of files) {
        const { token } = file;
        const ticks = ticksOf(useLeftOut.getState(), file);
        for (const one of await callChannel('homebrew:sameNames', { token, ticks })) {
          found.push({ ...one, token, key: `${token} ${one.kind} ${one.index}` });
        }
      }
      if (found.length > 0) setTaken(found);
      else await importAll([], new Set());
    });

  return {
    busy,
    taken,
    result,
    start: () => void start(),
    importAll: (useNew: ReadonlySet<string>) => void importAll(taken ?? [], useNew),
    back: () => setTaken(null),
    forget: () => setResult(null),
  };
}
