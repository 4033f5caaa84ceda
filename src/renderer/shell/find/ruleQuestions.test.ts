import { allSrdItems, allSrdMonsters, srdAttacks, srdRules } from '@main/rulebooks/srdView';
import { shelves } from '@renderer/desk/reference/entries';
import { bestRule } from '@shared/reference/ruleSearch';
import { expect, test, vi } from 'vitest';
import { rulesItems } from './rulesItems';
import { searchItems } from './searchItems';

/** What is typed in the middle of a scene, and the entries that answer it. */
const QUESTIONS: Record<string, string[]> = {
  'healing potion': ['Potion of Healing'],
  'drink potion': ['Potion of Healing', 'Healing', 'Bonus Action'],
  'how far can I jump': ['Jumping', 'Long Jump'],
  'interrupt long rest': ['Long Rest', 'Resting'],
  suffocate: ['Suffocation'],
  offhand: ['Two Weapons (Light and Nick)'],
  'escape grapple': ['Grappling', 'Grappled'],
  'concentration dc': ['Concentration'],
  'initiative tie': ['Initiative', 'The Order of Combat'],
  drown: ['Suffocation'],
  potion: ['Potion of Healing'],
  falling: ['Falling'],
  restrained: ['Restrained'],
  'half cover': ['Cover'],
  shove: ['Shoving'],
  'opportunity attack': ['Opportunity Attacks'],
  surprised: ['Surprise'],
  'knock out': ['Knocking a Creature Out', 'Knocking Out a Creature'],
  flanking: ['Flanking'],
  'death save': ['Dropping to 0 Hit Points', 'Death Saving Throw'],
  invisible: ['Invisible'],
  torch: ['Torch'],
  hide: ['Hiding', 'Hide [Action]'],
  mounted: ['Mounted Combat'],
  'improvised weapon': ['Improvised Weapons'],
  poisoned: ['Poisoned'],
  prone: ['Prone'],

  'move after attacking': ['Movement and Position', 'Actions in Combat', 'Attack [Action]'],
  'stand up': ['Prone'],
  'pick lock': ["Thieves' Tools", 'Lock'],
  'shoot into melee': ['Ranged Attacks'],
  'see in the dark': ['Darkvision', 'Vision and Light'],
  'sneak past guard': ['Hiding'],
  'how much can I carry': ['Carrying Capacity'],
  dying: ['Dropping to 0 Hit Points', 'Death Saving Throw'],
  'crit damage': ['Critical Hits', 'Critical Hit'],
  'bonus action spell': [
    'Spell Slots per Turn',
    'Bonus Actions and Reactions',
    'Spellcasting Basics',
  ],
  'swim in armour': ['Climbing, Swimming and Crawling', 'Swimming', 'Underwater Combat'],
  'break down door': ['Breaking Objects'],
  helping: ['Help [Action]', 'Actions in Combat'],
  'dispell magic': ['Dispel Magic'],
  'throw oil': ['Oil'],
  'running away': ['Opportunity Attacks', 'Disengage [Action]', 'Actions in Combat'],
  'half damage on save': ['Saving Throws and Damage', 'Saving Throw'],
  'heal short rest': ['Resting', 'Short Rest'],
  'tie up': ['Rope', 'Manacles'],
  exhausted: ['Exhaustion'],
};

const answers: Record<string, () => unknown> = {
  'rules:srd': srdRules,
  'srd:attacks': srdAttacks,
  'srd:monsters': allSrdMonsters,
  'srd:items': allSrdItems,
};

test.each(Object.entries(QUESTIONS))('"%s" leads to %j', async (typed, names) => {
  vi.stubGlobal('window', {
    corvane: { invoke: async (channel: string) => ({ ok: true, value: answers[channel]!() }) },
  });
  const lists = await Promise.all(Object.values(shelves).map((shelf) => shelf.ask()));
  expect(names).toContain(bestRule(lists.flat(), typed)?.name);
  expect(names).toContain(searchItems(await rulesItems.ask(), typed)[0]?.name);
});
