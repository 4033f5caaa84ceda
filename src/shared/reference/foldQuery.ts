/** The rules are written in American English; a search for "armour" is to find "Armor" too. */
const SPELLING_FOLDS = [
  ['mould', 'mold'],
  ['colour', 'color'],
  ['armour', 'armor'],
  ['grey', 'gray'],
  ['defence', 'defense'],
  ['honour', 'honor'],
  ['favour', 'favor'],
  ['vapour', 'vapor'],
  ['rumour', 'rumor'],
  ['centre', 'center'],
  ['metre', 'meter'],
  ['jewell', 'jewel'],
] as const;

/** A search text as every search of the rules compares it. */
export function foldQuery(text: string): string {
  return SPELLING_FOLDS.reduce(
    (folded, [british, american]) => folded.replaceAll(british, american),
    text.trim().toLowerCase(),
  );
}
