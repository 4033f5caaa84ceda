import { isDeepStrictEqual } from 'node:util';
import { formatModifier } from '@shared/basics/numbers';
import { upperFirst } from '@shared/basics/upperFirst';
import { aurasIn } from '@shared/combat/fight/auras';
import { guardOf } from '@shared/combat/fight/hitReactions';
import { hitsIn } from '@shared/combat/fight/hitsInText';
import { SpellRules, srdSpellRules } from '@shared/combat/fight/spellRules';
import { fromWords } from '@shared/combat/fight/spellWords';
import { abilityFacts } from '@shared/stats/abilityTexts';
import { abilityFromAttack, spellAttack } from '@shared/stats/attacks';
import { typeWords } from '@shared/stats/spellDice';
import type { AbilityKind } from '@shared/store/cardTypes';
import { expect, test } from 'vitest';
import type { AttackFigures } from './attackText';
import { readDataFile } from './dataFile';
import { srdMonsters, srdMonstersByKey, srdSpells } from './srdTables';

const bare = (dice: string) => dice.replaceAll(' ', '');

/* Character sheets and fights read rules out of our texts: they must find what the rule says. */

test('every spell on a card tells its casting time, attack or save, and what it does', () => {
  const found = srdSpells().map((spell) => {
    const { description } = abilityFromAttack(spellAttack(spell, 0, 5, 1));
    const { hitDc, effect, notes } = abilityFacts(description, 'SPELL');
    return [spell.name, hitDc, effect, notes].join('|');
  });
  const written = srdSpells().map((spell) => {
    const { name, attack, concentration, ritual, healing } = spell;
    const save = spell.save && `${spell.save.slice(0, 3).toUpperCase()} 13`;
    const parts = spell.damage.map((part) => `${bare(part.dice)} ${typeWords(part)}`.trim());
    const effect = healing ? `${bare(healing.dice)} Healing` : parts.join(' + ');
    const notes = [concentration && 'Concentration', ritual && 'Ritual'].filter(Boolean).join(', ');
    const hitDc = name === 'Contact Other Plane' ? 'INT 15' : attack ? '+5' : save;
    return [name, hitDc, effect, notes].join('|');
  });
  expect(found).toEqual(written);
});

test("every creature's attack tells its bonus, and all its damage as one hit", () => {
  interface Figures {
    key: string;
    actions: { name: string; kind: AbilityKind; attack?: AttackFigures }[];
  }
  const wrong = readDataFile<Figures[]>('creatures.json').flatMap(({ key, actions }) =>
    actions.flatMap(({ name, kind, attack }, at) => {
      if (!attack) return [];
      const { desc } = srdMonstersByKey().get(key)!.actions[at]!;
      const facts = abilityFacts(desc, kind);
      const effect = attack.damage.map(({ dice, type }) => `${bare(dice)} ${upperFirst(type)}`);
      const [first] = hitsIn(desc);
      const isRead =
        facts.hitDc === formatModifier(attack.bonus) &&
        facts.effect === effect.map((part) => part.trim()).join(' + ') &&
        (first?.hit ?? []).map(({ type }) => type).join() ===
          attack.damage.map(({ type }) => type).join();
      return isRead ? [] : [`${key} ${name}: ${facts.hitDc} ${facts.effect}`];
    }),
  );
  expect(wrong).toEqual([]);
});

/* What a fight knows of a spell stands in a table. Another reader, who only has its text, must find the same. */

/** Here somebody must know the rule: the words don't tell it, or they speak of somebody else. */
const SAID_OTHERWISE =
  'Acid Arrow, Animal Messenger, Antipathy/Sympathy, Arcane Hand, Astral Projection, Command, Compulsion, Contact Other Plane, Divine Word, Earthquake, Fear, Flesh to Stone, Freezing Sphere, Guiding Bolt, Hallow, Holy Aura, Imprisonment, Irresistible Dance, Magic Jar, Planar Binding, Power Word Stun, Prismatic Spray, Prismatic Wall, Rope Trick, Searing Smite, Shield, Simulacrum, Storm of Vengeance, Summon Dragon, Symbol';

test("a spell's conditions, saves and limits in a fight are those of its text", () => {
  const inOrder = (rules: Partial<SpellRules>) =>
    Object.entries(rules).map(([key, value]) => [
      key,
      Array.isArray(value) ? value.toSorted() : value,
    ]);
  const others = srdSpells().flatMap((spell) => {
    const rules = srdSpellRules(spell);
    expect(SpellRules.parse(rules), spell.name).toEqual(rules);
    const read = fromWords(spell.desc);
    const told = Object.keys(read).map((key) => [key, rules[key as keyof SpellRules]]);
    return isDeepStrictEqual(inOrder(read), inOrder(Object.fromEntries(told))) ? [] : [spell.name];
  });
  expect(others.sort().join(', ')).toBe(SAID_OTHERWISE);
});

test("a spell's dice, types of damage and saving throw are those of its text", () => {
  const wrong = srdSpells().flatMap(({ name, desc, damage, burst = [], healing, save }) => {
    const told = [...damage, ...burst].every(({ dice, types }) => {
      const [type = ''] = types.length === 1 ? types : [];
      const modifier = '(?: \\+ your spellcasting modifier)?';
      const words = `${dice.replace('+', '\\+')}${modifier}(?: more| extra)? ${type}`;
      const named = types.every((one) => desc.toLowerCase().includes(one.toLowerCase()));
      return named && new RegExp(words, 'i').test(desc);
    });
    const heals = !healing || desc.includes(healing.dice);
    return told && heals && desc.includes(save) ? [] : [name];
  });
  expect(wrong).toEqual([]);
});

test('the traits that strike whoever is near are known, with what they do', () => {
  const found = srdMonsters().flatMap((monster) =>
    aurasIn(monster.statblock.traits.map(({ name, desc: text }) => ({ name, text }))).map(
      ({ name, on, save, dc, hit, conditions }) => {
        const harm = hit.map(({ amount, type }) => `${amount} ${type}`);
        const what = [save && `${save} ${dc}`, ...harm, ...conditions.map((one) => one.name)];
        return `${monster.name}: ${name} ${on} ${what.filter(Boolean).join(' ')}`;
      },
    ),
  );
  expect(found).toEqual([
    'Azer Sentinel: Fire Aura own 5 fire',
    'Balor: Fire Aura own 13 fire',
    'Barbed Devil: Barbed Hide own 5 piercing',
    'Fire Elemental: Fire Aura own 5 fire',
    'Ghast: Stench theirs CON 10 Poisoned',
    'Gibbering Mouther: Gibbering theirs WIS 10',
    'Hezrou: Stench theirs CON 16 Poisoned',
    'Pit Fiend: Fear Aura theirs WIS 21 Frightened',
    'Remorhaz: Heat Aura own 16 fire',
    'Salamander: Fire Aura own 7 fire',
    'Sea Hag: Vile Appearance theirs WIS 11 Frightened',
  ]);
});

test('the reactions that parry a hit or soften it are known', () => {
  const found = srdMonsters().flatMap((monster) =>
    monster.actions
      .filter(({ kind }) => kind === 'REACTION')
      .flatMap(({ name, desc: text }) => {
        const guard = guardOf({ name, text });
        const changes = guard && Object.entries(guard).filter(([, value]) => value);
        return changes ? `${monster.name}: ${name} ${changes.flat().join(' ')}` : [];
      }),
  );
  expect(found).toEqual([
    'Bandit Captain: Parry ac 2',
    'Erinyes: Parry ac 4',
    'Gladiator: Parry ac 3',
    'Knight: Parry ac 2',
    'Marilith: Parry ac 5',
    'Mummy Lord: Whirlwind of Sand ac 2',
    'Noble: Parry ac 2',
    'Pirate Captain: Riposte ac 3',
    'Shield Guardian: Protection ac 5 lasts true',
    'Stone Giant: Deflect Missile (Recharge 5–6) less 11',
    'Warrior Veteran: Parry ac 2',
  ]);
});
