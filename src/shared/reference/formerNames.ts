/**
 * What spells, magic items and creatures were called before the 2024 rules, with their names of today.
 * Many a game master still looks for the old ones.
 */
const RENAMED_2024: ReadonlyMap<string, string> = new Map([
  ["Bigby's Hand", 'Arcane Hand'],
  ["Drawmij's Instant Summons", 'Instant Summons'],
  ["Evard's Black Tentacles", 'Black Tentacles'],
  ["Leomund's Secret Chest", 'Secret Chest'],
  ["Leomund's Tiny Hut", 'Tiny Hut'],
  ["Melf's Acid Arrow", 'Acid Arrow'],
  ["Mordenkainen's Faithful Hound", 'Faithful Hound'],
  ["Mordenkainen's Magnificent Mansion", 'Magnificent Mansion'],
  ["Mordenkainen's Private Sanctum", 'Private Sanctum'],
  ["Mordenkainen's Sword", 'Arcane Sword'],
  ["Nystul's Magic Aura", "Arcanist's Magic Aura"],
  ["Otiluke's Freezing Sphere", 'Freezing Sphere'],
  ["Otiluke's Resilient Sphere", 'Resilient Sphere'],
  ["Otto's Irresistible Dance", 'Irresistible Dance'],
  ["Rary's Telepathic Bond", 'Telepathic Bond'],
  ["Tasha's Hideous Laughter", 'Hideous Laughter'],
  ["Tenser's Floating Disk", 'Floating Disk'],

  ['Apparatus of Kwalish', 'Apparatus of the Crab'],
  ["Daern's Instant Fortress", 'Instant Fortress'],
  ["Heward's Handy Haversack", 'Handy Haversack'],
  ['Iron Bands of Bilarro', 'Iron Bands'],
  ["Nolzur's Marvelous Pigments", 'Marvelous Pigments'],
  ["Quaal's Feather Token", 'Feather Token'],

  ['Thug', 'Tough'],
  ['Cult Fanatic', 'Cultist Fanatic'],
  ['Tribal Warrior', 'Warrior Infantry'],
  ['Veteran', 'Warrior Veteran'],
  ['Acolyte', 'Priest Acolyte'],
  ['Androsphinx', 'Sphinx of Valor'],
  ['Gynosphinx', 'Sphinx of Lore'],
  ['Poisonous Snake', 'Venomous Snake'],
  ['Giant Poisonous Snake', 'Giant Venomous Snake'],
  ['Swarm of Poisonous Snakes', 'Swarm of Venomous Snakes'],
  ['Giant Sea Horse', 'Giant Seahorse'],
  ['Sea Horse', 'Seahorse'],
  ['Shrieker', 'Shrieker Fungus'],
  ['Rug of Smothering', 'Animated Rug of Smothering'],
  ['Flying Sword', 'Animated Flying Sword'],
  ['Crawling Claw', 'Swarm of Crawling Claws'],
]);

const formerOf = new Map<string, string>();
for (const [former, name] of RENAMED_2024) {
  const others = formerOf.get(foldName(name));
  formerOf.set(foldName(name), others ? `${others}, ${former}` : former);
}

/** A name as two lists compare it: whatever its case, its apostrophes and the blanks around it. */
export function foldName(name: string): string {
  return name.toLowerCase().replaceAll('’', "'").trim();
}

/** What an entry used to be called, "" if nothing else. A variant in brackets is no part of a name. */
export function formerNames(name: string): string {
  return formerOf.get(foldName(name).replace(/ \(.*\)$/, '')) ?? '';
}

/** The same for searching. */
export const formerNamesKey = (name: string): string => foldName(formerNames(name));
