import type { RulesEntry } from '@shared/reference/rulesEntry';
import type { SrdAction, SrdItem, SrdMonster, SrdSpell, SrdWeapon } from '@shared/rulebooks/srd';
import type { AbilityKind } from '@shared/store/cardTypes';
import type { StatBlock } from '@shared/store/statBlock';
import { type AttackFigures, attackText, chatMacro } from './attackText';
import { readDataFile } from './dataFile';

/*
 * The rules' weapons, spells, creatures, items and chapters, with figures and texts put together.
 * The figures lie in `srd/`, our texts beside them in `srd/texts/`. They never change while the
 * program runs.
 */

export const srdWeapons = once(() => readDataFile<SrdWeapon[]>('weapons.json'));

type SpellTexts = Partial<Pick<SrdSpell, 'desc' | 'higher' | 'trigger'>>;

/** By level, then by name. */
export const srdSpells = once(() => {
  const texts = byKey(readDataFile<({ key: string } & SpellTexts)[]>('texts/spells.json'));
  return readDataFile<Omit<SrdSpell, keyof SpellTexts>[]>('spells.json').map(
    (spell): SrdSpell => ({
      desc: '',
      higher: '',
      trigger: '',
      fight: {},
      ...spell,
      ...texts.get(spell.key),
    }),
  );
});

/** By name. */
export const srdMonsters = once(() => {
  const shared = readDataFile<Texts>('texts/sharedCreatureTexts.json');
  const texts = byKey(readDataFile<CreatureTexts[]>('texts/creatures.json'));
  return readDataFile<CreatureFigures[]>('creatures.json').map((figures): SrdMonster => {
    const own = texts.get(figures.key);
    const traits = figures.traits.map((name) => ({
      name,
      desc: own?.traits?.[name] ?? shared[name] ?? '',
    }));
    return {
      key: figures.key,
      name: figures.name,
      statblock: { ...figures.statblock, traits },
      actions: figures.actions.map((action) =>
        withText(action, (name) => own?.actions?.[name] ?? shared[name] ?? ''),
      ),
    };
  });
});
export const srdMonstersByKey = once(() => byKey(srdMonsters()));

/** By name. */
export const srdItems = once(() => {
  const texts = new Map(
    readDataFile<{ keys: string[]; desc: string }[]>('texts/items.json').flatMap(({ keys, desc }) =>
      keys.map((key) => [key, desc] as const),
    ),
  );
  return readDataFile<Omit<SrdItem, 'desc'>[]>('items.json').map(
    (item): SrdItem => ({ ...item, desc: texts.get(item.key) ?? '' }),
  );
});
export const srdItemsByKey = once(() => byKey(srdItems()));

/** The openings of the chapters, then their sections, then classes, species, feats and backgrounds. */
export const srdRulesEntries = once(() => readDataFile<RulesEntry[]>('texts/rules.json'));

/** Texts by the full name of a trait or an action: "Fire Breath (Recharge 5–6)". */
type Texts = Record<string, string>;

interface CreatureTexts {
  key: string;
  traits?: Texts;
  actions?: Texts;
}

interface CreatureFigures {
  key: string;
  name: string;
  statblock: Omit<StatBlock, 'traits'>;
  traits: string[];
  actions: ActionFigures[];
}

interface ActionFigures {
  name: string;
  kind: AbilityKind;
  /** "Recharge 5–6", "3/Day" */
  uses?: string;
  /** `more`: a text says what else it does. */
  attack?: AttackFigures & { more?: boolean };
}

function withText(
  { name, kind, uses, attack }: ActionFigures,
  textOf: (fullName: string) => string,
): SrdAction {
  const fullName = uses ? `${name} (${uses})` : name;
  const ownText = attack && !attack.more ? '' : textOf(fullName);
  const desc = [attack && attackText(attack), ownText].filter(Boolean).join(' ');
  return { name: fullName, kind, desc, macro: chatMacro(fullName, desc, attack) };
}

export function byKey<T extends { key: string }>(records: readonly T[]): ReadonlyMap<string, T> {
  return new Map(records.map((record) => [record.key, record]));
}

/** Makes a value when it is first asked for, and keeps it. */
function once<T extends object>(make: () => T): () => T {
  let value: T | undefined;
  return () => {
    value ??= make();
    return value;
  };
}
