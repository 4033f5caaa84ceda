import type { SrdSpell } from '@shared/rulebooks/srd';
import { expect, test } from 'vitest';
import { findSpells, type Glossary } from './spellNames';

const SPELLS = ['Cure Wounds', 'Mass Cure Wounds', 'Fireball', 'Web'].map(
  (name) => ({ name }) as SrdSpell,
);

test.each<[string, Glossary, string[]]>([
  ['Mass Cure Wounds, then Fireball.', {}, ['Mass Cure Wounds', 'Fireball']],
  ['One fireball, or Fireballs.', {}, []],
  ['Web or Toll', {}, []],
  ['Web or Toll', { Web: 'Sticky.', Toll: 'Loud.' }, ['Web', 'Toll']],
])('the spells in "%s" with %o', (text, glossary, names) => {
  const found = findSpells(text, glossary, SPELLS);
  expect(found.map(({ phrase }) => phrase.text)).toEqual(names);
});
