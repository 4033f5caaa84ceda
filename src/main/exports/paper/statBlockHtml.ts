import { escapeHtml } from '@shared/basics/escapeHtml';
import { formatModifier } from '@shared/basics/numbers';
import type { AbilityView } from '@shared/cards/abilities';
import { initiativeWords } from '@shared/stats/initiative';
import type { AbilityKind } from '@shared/store/cardTypes';
import { ABILITY_KEYS, abilityModifier, type StatBlock } from '@shared/store/statBlock';
import { rulesHtml } from './printedTexts';

export type PrintedAbility = Pick<AbilityView, 'kind' | 'name' | 'description'>;

/** In the order of a printed stat block. */
const KIND_TITLES: Record<AbilityKind, string> = {
  ACTION: 'Actions',
  BONUS_ACTION: 'Bonus actions',
  REACTION: 'Reactions',
  LEGENDARY_ACTION: 'Legendary actions',
  SPELL: 'Spells',
  OTHER: 'Other',
};

/** A bold label with its value; nothing for a blank one. */
export const line = (label: string, value: string): string =>
  value.trim() && `<p class="line"><b>${label}</b> ${escapeHtml(value.trim())}</p>`;

/** What a creature is, its numbers and its scores. */
export function statNumbers(block: StatBlock): string {
  const kind = [block.size, block.creatureType].filter(Boolean).join(' ');
  const about = [kind, block.alignment].filter((text) => text.trim()).join(', ');
  const scores = ABILITY_KEYS.map(
    (key) => `<td><b>${block[key]}</b> <span>${formatModifier(abilityModifier(block[key]))}</span>`,
  );
  return [
    about && `<p class="sub">${escapeHtml(about)}</p>`,
    '<div class="rule"></div>',
    line('Armor Class', withDetail(block.ac, block.acDetail)),
    line('Hit Points', withDetail(block.hp, block.hitDice)),
    line('Speed', block.speed),
    line('Initiative', initiativeWords(block)),
    `<table class="scores"><tr>${ABILITY_KEYS.map((key) => `<th>${key.toUpperCase()}`).join('')}<tr>${scores.join('')}</table>`,
    '<div class="rule"></div>',
    line('Saving Throws', block.saves),
    line('Skills', block.skills),
    line('Vulnerabilities', block.vulnerabilities),
    line('Resistances', block.resistances),
    line('Immunities', block.immunities),
    line('Condition Immunities', block.conditionImmunities),
    line('Senses', block.senses),
    line('Languages', block.languages),
    line('Challenge', block.cr),
  ]
    .filter(Boolean)
    .join('\n');
}

/** Its traits and all that it can do, each kind under its heading. */
export function statAbilities(block: StatBlock, abilities: readonly PrintedAbility[]): string {
  const traits = block.traits.map(({ name, desc }) => ({ name, description: desc }));
  const kinds = Object.entries(KIND_TITLES).map(([kind, title]) =>
    section(
      title,
      abilities.filter((ability) => ability.kind === kind),
    ),
  );
  return [section('Traits', traits), ...kinds].filter(Boolean).join('\n');
}

const withDetail = (value: string, detail: string) =>
  [value, detail.trim() && `(${detail.trim()})`].filter(Boolean).join(' ');

function section(title: string, abilities: readonly Omit<PrintedAbility, 'kind'>[]): string {
  if (abilities.length === 0) return '';
  const texts = abilities.map(({ name, description }) => {
    const text = rulesHtml(description).replace(/\n+/g, '<br>');
    return `<p class="ab"><b>${escapeHtml(name)}.</b> ${text}</p>`;
  });
  return `<h2>${title}</h2>\n${texts.join('\n')}`;
}
