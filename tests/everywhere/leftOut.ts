/**
 * What the sweeps through all screens leave out, each with its reason. A new field that stores what
 * is typed in it needs no word here.
 */
type LeftOut = Record<string, string>;

/** Fields, by the end of their label. */
export const FIELDS: LeftOut = {
  'search all scenes': 'finds a scene to add, and stores nothing',
  'Hit points': 'is the number that stands as "Max", too',
  bonus: 'is a sum, which moves with the proficiency',
  Level: 'is the sum of the levels of all classes',
  'until removed)': 'takes a number of rounds',
  'Heal or damage amount': 'takes a number, which is gone once it was healed or dealt',
  Damage: 'takes dice; the new attack is shown as it will be',
  'Extra damage': 'takes dice',
  'amage: type': 'goes with its dice',
  'What to change': 'tells an AI what to draw anew, and ends with the picture that is kept',
};

/** Buttons, by the start of what they say. */
export const BUTTONS: LeftOut = {
  'Close this campaign': 'nothing would be left to press',
  'Delete this campaign': 'nor here',
  Undo: 'has its own tests, and takes back what was prepared',
  Redo: 'as Undo',
  'Back to the map': 'shows the map that was drawn; plan and words wait behind it',
  'Back to the default': 'takes away what was typed, as it says',
};

/** Two labels for one thing: what is typed in one field also stands in the other. */
export const SAME: readonly [string, string][] = [
  ['Walking', 'Speed'],
  ['Species', 'Creature type'],
];

/** Texts that are stored in two places, which are kept the same. */
export const STORED_TWICE: LeftOut = {
  'prep_item.body, secret.text': 'a secret on a prep sheet',
  'campaign_settings.value, session.dm_notes': 'the notes of the session that is played',
  'entity.attributes, entity.name': 'a place, in the cards that are there',
  'combat.state, entity.name': 'a fighter, whose name follows the card',
};
