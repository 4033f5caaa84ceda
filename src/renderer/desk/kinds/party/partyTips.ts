/** What the numbers of a character mean at the table, and what to do with them. */
const PARTY_TIPS = {
  ac: `Armor Class. An attack roll that reaches it hits.
Tip: just say “hit” or “miss”; keep the number to yourself so monsters stay a mystery.`,
  hp: `Hit points now / most (+ temporary).
Temporary hit points go first and don’t add up. At 0 the character drops and makes death saves.`,
  pp: `Passive Perception: 10 + Perception.
Tip: compare it to a hidden creature’s Stealth or a trap’s DC without asking for a roll, so the players aren’t tipped off.`,
  ins: `Passive Insight: 10 + Insight.
Tip: compare it to an NPC’s Deception. If it’s higher, tell that player something feels off, no roll needed.`,
  inv: `Passive Investigation: 10 + Investigation.
Tip: use it when they look around without rolling: a seam in the wall, a forged seal, how a trap works.`,
  saves: `Saving throws: d20 + this bonus against your DC. Red or * means proficient.
Tip: aim effects at a weak save to challenge them, at a strong one to go easy.`,
  dc: `Spell save DC: monsters roll a save against this number to resist this character’s spells (8 + proficiency + spellcasting ability).
Tip: a monster with a big bonus in that save will shrug many spells off.`,
  lang: `Languages this character speaks and reads.
Tip: let only the speakers understand an overheard conversation or an old inscription; hand that player a note.`,
  senses: `Special senses. Darkvision: dim light within range looks bright, darkness looks dim (shades of grey).
Tip: in darkness, sight-based Perception is at disadvantage (−5 passive) even with darkvision. Who carries the torch?`,
  story: `The character’s objective, background and personality.
Tip: give each player a moment that touches their objective or bonds every session or two.`,
  xp: `Experience points.
Tip: the line turns gold when they are close to the next level.`,
  slots: 'Spell slots left. A long rest brings them back (warlock Pact slots: a short rest).',
  hitDice:
    'Hit dice left: spent on a short rest to heal (roll + Constitution). A long rest gives them all back.',
};
export type PartyTip = keyof typeof PARTY_TIPS;

export const INSPIRATION_TIP =
  '★ Heroic Inspiration: reroll one die and take the new roll. Then it is used up.';

export const exhaustionTip = (level: number): string =>
  `Exhaustion ${level}: each level makes every d20 test harder. A long rest takes one away; level 6 is death.`;

/** The tip, under what this character has of it. */
export const partyTip = (about: PartyTip, firstLine?: string): string =>
  firstLine ? `${firstLine}\n\n${PARTY_TIPS[about]}` : PARTY_TIPS[about];
