/** What a row can tell beside the name, in the order of the menu, and whether it does at first. */
export const PARTY_FIELDS = [
  { value: 'avatar', label: 'Portraits', atFirst: true },
  { value: 'ac', label: 'Armor Class (AC)', atFirst: true },
  { value: 'hp', label: 'Hit points (HP)', atFirst: true },
  { value: 'conditions', label: 'Conditions', atFirst: true },
  { value: 'pp', label: 'Passive Perception (PP)', atFirst: true },
  { value: 'slots', label: 'Spell slots left', atFirst: false },
  { value: 'hitDice', label: 'Hit dice left', atFirst: false },
  { value: 'level', label: 'Level', atFirst: false },
  { value: 'xp', label: 'XP', atFirst: true },
  { value: 'inspiration', label: 'Inspiration', atFirst: true },
  { value: 'exhaustion', label: 'Exhaustion', atFirst: true },
  { value: 'summary', label: 'One-line summary', atFirst: true },
  { value: 'size', label: 'Size and resistances', atFirst: false },
  { value: 'insight', label: 'Passive Insight and Investigation', atFirst: false },
  { value: 'saves', label: 'Saving throws and spell save DC', atFirst: false },
  { value: 'languages', label: 'Languages', atFirst: false },
  { value: 'senses', label: 'Senses (darkvision)', atFirst: false },
  { value: 'story', label: 'Objective, background, ideals, bonds, flaws', atFirst: false },
] as const;
export type PartyField = (typeof PARTY_FIELDS)[number]['value'];
export type PartyShow = Record<PartyField, boolean>;

const showWhere = (isShown: (field: (typeof PARTY_FIELDS)[number]) => boolean) =>
  Object.fromEntries(PARTY_FIELDS.map((field) => [field.value, isShown(field)])) as PartyShow;

export const PARTY_SHOW = showWhere(({ atFirst }) => atFirst);
export const SHOW_EVERYTHING = showWhere(() => true);
export const SHOW_NONE = showWhere(() => false);
