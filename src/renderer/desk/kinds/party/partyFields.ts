/** What a row can tell beside the name, in the order of the menu. */
export const PARTY_FIELDS = [
  { value: 'avatar', label: 'Portraits' },
  { value: 'ac', label: 'Armor class (AC)' },
  { value: 'hp', label: 'Hit points (HP)' },
  { value: 'conditions', label: 'Conditions' },
  { value: 'pp', label: 'Passive Perception (PP)' },
  { value: 'slots', label: 'Spell slots left' },
  { value: 'hitDice', label: 'Hit dice left' },
  { value: 'level', label: 'Level' },
  { value: 'xp', label: 'XP' },
  { value: 'inspiration', label: 'Inspiration' },
  { value: 'exhaustion', label: 'Exhaustion' },
  { value: 'summary', label: 'One-line summary' },
] as const;
export type PartyField = (typeof PARTY_FIELDS)[number]['value'];

export const ALL_FIELDS: PartyField[] = PARTY_FIELDS.map(({ value }) => value);
const AT_FIRST_HIDDEN: PartyField[] = ['slots', 'hitDice', 'level', 'xp'];
export const FIRST_FIELDS = ALL_FIELDS.filter((field) => !AT_FIRST_HIDDEN.includes(field));
