import { formatModifier } from '@shared/basics/numbers';
import { SpellRules, srdSpellRules } from '@shared/combat/fight/spellRules';
import { abilityFacts } from '@shared/stats/abilityTexts';
import { abilityFromAttack, spellAttack } from '@shared/stats/attacks';
import { typeWords } from '@shared/stats/spellDice';
import type { AbilityKind } from '@shared/store/cardTypes';
import { expect, test } from 'vitest';
import type { AttackFigures } from './attackText';
import { readDataFile } from './dataFile';
import { srdMonstersByKey, srdSpells } from './srdTables';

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

test("every creature's attack tells its bonus and its damage", () => {
  interface Figures {
    key: string;
    actions: { name: string; kind: AbilityKind; attack?: AttackFigures }[];
  }
  const wrong = readDataFile<Figures[]>('creatures.json').flatMap(({ key, actions }) =>
    actions.flatMap(({ name, kind, attack }, at) => {
      if (!attack) return [];
      const facts = abilityFacts(srdMonstersByKey().get(key)!.actions[at]!.desc, kind);
      const [damage] = attack.damage;
      const dice = damage && /d/.test(damage.dice) ? damage.dice.replaceAll(' ', '') : '';
      const isRead = facts.hitDc === formatModifier(attack.bonus) && facts.effect.startsWith(dice);
      return isRead ? [] : [`${key} ${name}: ${facts.hitDc} ${facts.effect}`];
    }),
  );
  expect(wrong).toEqual([]);
});

test('a fight finds the rules of every spell in its text', () => {
  const rules = new Map(srdSpells().map((spell) => [spell.name, srdSpellRules(spell)]));
  for (const [name, found] of rules) expect(SpellRules.safeParse(found).success, name).toBe(true);
  expect(rules.get('Fireball')).toMatchObject({ save: 'DEX', halfOnSave: true, damage: ['fire'] });
  expect(rules.get('Hold Person')).toMatchObject({
    types: ['Humanoid'],
    conditions: ['Paralyzed'],
  });
  expect(rules.get('Blindness/Deafness')!.conditions).toEqual(['Blinded', 'Deafened']);
  expect(rules.get('Cure Wounds')!.heal).toBe(true);
  expect(rules.get('Shocking Grasp')).toMatchObject({ attack: 'melee' });
});
