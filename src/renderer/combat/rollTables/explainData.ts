import { srdAttacks, srdItems, srdMonsters } from '@renderer/store/rulesLists';
import type { ExplainData } from '@shared/combat/rollTables/explainRoll';
import { explainedItems, explainedSpells } from '@shared/combat/rollTables/openings';
import { useEffect, useState } from 'react';
import creatureLines from './creatureLines.json';

const NOTHING: ExplainData = { items: new Map(), spells: new Map(), creatures: [] };

/** What the rules say of the creatures, items and spells that a result can name. */
export function useExplainData(): ExplainData {
  const [data, setData] = useState(NOTHING);
  useEffect(() => {
    let isShown = true;
    load().then(
      (loaded) => isShown && setData(loaded),
      () => {}, // a result stands without it; the next opening asks again
    );
    return () => {
      isShown = false;
    };
  }, []);
  return data;
}

async function load(): Promise<ExplainData> {
  const [items, { spells }, monsters] = await Promise.all([
    srdItems.ask(),
    srdAttacks.ask(),
    srdMonsters.ask(),
  ]);
  const byName = new Map(monsters.map((monster) => [monster.name.toLowerCase(), monster]));
  const creatures = Object.entries(creatureLines).map(([name, about]) => {
    const monster = byName.get(name.toLowerCase());
    const sub = monster ? `${monster.size} ${monster.type}, CR ${monster.cr}.` : '';
    return { name, about, sub, key: monster?.key };
  });
  return { items: explainedItems(items), spells: explainedSpells(spells), creatures };
}
