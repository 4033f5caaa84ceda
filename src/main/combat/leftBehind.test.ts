import { srdMonsters } from '@main/rulebooks/srdTables';
import { srdCopy } from '@main/rulebooks/srdView';
import { applyChange } from '@shared/combat/fight/changes';
import { limitedUses } from '@shared/combat/fight/creatureTexts';
import type { CombatantInfo } from '@shared/combat/fight/fightView';
import { leavingsOf, leftBehindIn } from '@shared/combat/fight/leftBehind';
import { harmBy, owedSaves } from '@shared/combat/fight/owedSaves';
import { type CombatState, newCombatant } from '@shared/combat/fight/state';
import { nextTurn } from '@shared/combat/fight/turns';
import { expect, test } from 'vitest';

const textsOf = (key: string) =>
  srdCopy(key).abilities.map(({ name, description: text = '' }) => ({ name, text }));
const leftBy = (key: string) => leftBehindIn(textsOf(key));

test('of all creatures of the rules, these leave damage for later turns', () => {
  const told = srdMonsters().flatMap(({ key, name }) =>
    leftBy(key).map(({ damage, on, at, again, conditions, rounds }) =>
      [
        `${name}: ${damage}`,
        on === 'own' ? `own ${at}` : at,
        `${conditions}${rounds ? ` ${rounds}` : ''}`,
        ...(again ? ['until saved'] : []),
      ].join(', '),
    ),
  );
  expect(told).toEqual([
    'Animated Rug of Smothering: 2d6 + 3 bludgeoning, start, Grappled,Blinded,Restrained',
    'Bearded Devil: 1d10, start, Infernal Glaive 10',
    'Behir: 6d6 acid, own start, Blinded,Restrained',
    'Djinni: 6d6 thunder, start, Restrained, until saved',
    'Fire Elemental: 1d4 fire, start, Burning',
    'Gelatinous Cube: 3d6 acid, own start, Restrained',
    'Giant Frog: 2d4 acid, own end, Blinded,Restrained',
    'Giant Toad: 3d6 acid, own end, Blinded,Restrained',
    'Horned Devil: 3d6, start, Infernal Tail 10',
    'Invisible Stalker: 2d6 thunder, own start, Grappled',
    'Kraken: 7d6 acid, start, Restrained',
    'Magmin: 1d4 fire, start, Burning',
    'Pit Fiend: 6d6 poison, start, Poisoned 10, until saved',
    'Purple Worm: 5d6 acid, own start, Blinded,Restrained',
    'Remorhaz: 3d6 acid + 3d6 fire, own start, Blinded,Restrained',
    'Shambling Mound: 3d6 lightning, start, Grappled,Blinded,Restrained',
    'Stirge: 2d4 necrotic, own start, Proboscis',
    'Tarrasque: 16d6 acid, own start, Blinded,Restrained',
    'Vrock: 1d10 poison, start, Poisoned, until saved',
    'Water Elemental: 2d8 bludgeoning, own start, Grappled,Restrained',
  ]);
});

/** Ana and Bo against one creature, whose turn it is. */
function against(key: string): { state: CombatState; cards: Record<string, CombatantInfo> } {
  const { name } = srdCopy(key);
  const one = (id: string, side: 'party' | 'foe') =>
    newCombatant({ id, entityId: id, name: id, side, hp: 100, maxHp: 100 });
  return {
    state: {
      round: 1,
      turn: 0,
      combatants: [one(name, 'foe'), one('Ana', 'party'), one('Bo', 'party')],
      log: [],
      effects: [],
    },
    cards: {
      [name]: { leftBehind: leftBy(key), limited: limitedUses(textsOf(key)) } as CombatantInfo,
    },
  };
}

/** Its first such action leaves what it does on Ana. */
function strikesAna(key: string) {
  const { state, cards } = against(key);
  const onWhom = (now: CombatState) =>
    leavingsOf(now, now.combatants[0]!, cards).flatMap(({ each }) => each.map(({ who }) => who.id));
  expect(onWhom(state)).toEqual(['Ana', 'Bo']);
  const [ana] = leavingsOf(state, state.combatants[0]!, cards)[0]!.each;
  const after = applyChange(state, ana!.save.after(false)).state;
  expect(onWhom(after)).toEqual(['Bo']);
  return after;
}

const anaIn = ({ combatants }: CombatState) => combatants[1]!;

test('the poison of a Pit Fiend comes as each turn starts, and the save as it ends', () => {
  const starts = nextTurn(strikesAna('srd-2024_pit-fiend'));
  const [poison, ...others] = owedSaves(anaIn(starts));
  expect([poison!.words, poison!.why, others]).toEqual(['6d6 poison', 'from Pit Fiend’s Bite', []]);
  const hurt = applyChange(starts, poison!.after(false)).state;
  expect([anaIn(hurt).hp, owedSaves(anaIn(hurt))]).toEqual([79, []]);
  const ends = nextTurn(hurt);
  const [save] = owedSaves(anaIn(ends));
  expect(`${save!.words} ${save!.why}`).toBe('CON DC 21 against Pit Fiend’s Bite');
  const free = applyChange(ends, save!.after(true)).state;
  expect(anaIn(free).conditions).toEqual([]);
});

test('whoever is swallowed takes the acid on the turns of its bearer, while that one lives', () => {
  const swallowed = strikesAna('srd-2024_behir');
  const herTurn = nextTurn(swallowed);
  expect(owedSaves(anaIn(herTurn))).toEqual([]);
  const itsTurn = nextTurn(nextTurn(herTurn));
  const [acid] = harmBy(anaIn(itsTurn), 'Behir');
  expect(acid!.words).toBe('6d6 acid');
  expect(anaIn(applyChange(itsTurn, acid!.after(false)).state).hp).toBe(79);

  const dead = applyChange(herTurn, { kind: 'out', id: 'Behir', out: 'down' }).state;
  expect(owedSaves(anaIn(nextTurn(nextTurn(nextTurn(dead)))))).toEqual([]);
});

test('the spores of a Vrock are spent with the first who breathes them', () => {
  expect(strikesAna('srd-2024_vrock').combatants[0]!.used).toEqual({ 're:Spores': 1 });
});

test('a frog’s acid comes once, as its next turn ends', () => {
  const swallowed = strikesAna('srd-2024_giant-frog');
  const ends = nextTurn(swallowed);
  expect(owedSaves(anaIn(ends))).toEqual([]);
  const again = nextTurn(nextTurn(nextTurn(ends)));
  const [acid] = harmBy(anaIn(again), 'Giant Frog');
  const out = applyChange(again, acid!.after(false)).state;
  expect([anaIn(out).hp, harmBy(anaIn(out), 'Giant Frog')]).toEqual([95, []]);
});
