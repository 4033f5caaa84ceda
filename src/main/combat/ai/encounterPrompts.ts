import { clip } from '@main/ai/clip';
import { STATBLOCK_FORM } from '@main/ai/readStatBlock';
import { counted } from '@shared/basics/counted';
import { type Difficulty, RATING_LABELS } from '@shared/combat/budgets';
import type { StoryCheck } from '@shared/combat/encounterStory';
import type { EncountersView, EncounterView } from '@shared/combat/encounters';

const LONGEST_RULES = 6000;
const LONGEST_TEXT = 3000;
const LONGEST_WISH = 2000;
const MOST_NPCS = 80;
export const MOST_SECRETS = 60;

export const DRAFT_SYSTEM = `You design encounters for the game master of a D&D 5e campaign (2024 rules). \
Every encounter has one theme and a small story: creatures of one family or with one cause, never a random mix, \
that fit the place, the game master's words and the house rules. \
It has exactly 3 checks, each of another skill, chosen from what is there. Perception is usually one of them. For \
the others: beasts and plants ask for Nature, Survival or Animal Handling; cultists, undead and fiends for \
Religion; ruins, old orders and nobles for History; wild land for Survival; sickness, poison and wounds for \
Medicine; magic and strange runes for Arcana; climbing, ropes and water for Athletics or Acrobatics; tracks and \
hidden people for Investigation or Stealth; liars, bargainers and the frightened for Insight. Each check has 2 to 4 \
results, the lowest DC first, each a short text that the game master reads to whoever rolled that high. The highest \
gives a real clue. Things on the ground can hold others: a cart holds crates, a crate holds wine. Rewards suit the \
creatures and the place. \
Reply with one JSON object and nothing else. Its keys: "name" (a short title), "scene" (what the players see, 2 to 4 \
sentences to read aloud), "creatures" (a list of {"srd": the exact name from the list of monsters, "count", "notes": \
its part in this}), "tactics" (two sentences), "npcs" (a list of {"name", "notes"}), "items" (a list of {"name", \
"count", "notes", "inside": a list of the same form}), "checks" (a list of {"skill", "tiers": a list of {"dc", \
"text"}}, with DCs such as "5" and "20+"), "rewards" ({"gold", "items", "secrets": the numbers of at most 2 campaign \
secrets that come out here}).`;

export const CHECK_SYSTEM = `You help the game master of a D&D 5e campaign (2024 rules) with one ability check in an \
encounter: what a roll finds or learns there, for each DC. Each result is a short text to read to whoever rolled that \
high; the highest gives a real clue. Reply with one JSON object and nothing else: {"tiers": a list of {"dc", \
"text"}, the lowest DC first}.`;

export const BUILD_SYSTEM = `You choose the creatures of an encounter for the game master of a D&D 5e campaign (2024 \
rules). They fit the scene, the place, the game master's words and the house rules, and come close to the XP asked \
for. Prefer monsters from the list, by their exact names. Make a new one only where none fits, with a whole stat \
block of 2024. Reply with one JSON object and nothing else. Its keys: "creatures" (a list whose elements are either \
{"srd": the exact name from the list, "count", "notes": where it stands and what it does} or {"new": {"name", \
${STATBLOCK_FORM}}, "count", "notes"}) and "tactics" (two or three sentences: how they fight, and when they flee or \
surrender).`;

export const RATE_SYSTEM = `You judge how hard an encounter is for a party of D&D 5e characters (2024 rules), for \
their game master. House rules count more than the book. Answer in fewer than 150 words, as plain text: first a \
verdict in one line (too easy, about right, hard or deadly for this party), then the main risks (who acts how often, \
sudden damage, the ground, conditions), then two changes that would help.`;

/** What a new encounter and one that is written up have in common. */
export interface Setting {
  view: Pick<EncountersView, 'fighters' | 'secrets' | 'houseRules'>;
  party: Party;
  place: { name: string; lands: readonly string[] };
}

interface Party {
  size: number;
  level: number;
}

const lines = (...all: (string | false)[]) => all.filter(Boolean).join('\n');

export const npcCards = ({ fighters }: Pick<EncountersView, 'fighters'>) =>
  fighters.filter(({ type }) => type === 'NPC');

const partyLine = ({ size, level }: Party) =>
  `Party: ${counted(size, 'character')} of level ${level}.`;

export const houseRules = (rules: string) =>
  rules.trim() && `House rules:\n${rules.trim().slice(0, LONGEST_RULES)}`;

const wishLine = (ask: string) => ask.trim() && `The DM wants: ${clip(ask, LONGEST_WISH)}`;

function contextLines({ view, party, place }: Setting): string {
  const names = npcCards(view).slice(0, MOST_NPCS);
  const secrets = view.secrets.slice(0, MOST_SECRETS);
  const lands = place.lands.length > 0 && ` (${place.lands.join(', ')})`;
  return lines(
    partyLine(party),
    `Place: ${place.name || 'not set'}${lands || ''}.`,
    names.length > 0 &&
      `NPC cards in the campaign (use their exact names where one fits): ${names.map(({ name }) => name).join('; ')}`,
    secrets.length > 0
      ? `Campaign secrets and clues (numbers for rewards.secrets):\n${secrets
          .map(({ label }, at) => `${at + 1}. ${clip(label, 200)}`)
          .join('\n')}`
      : 'The campaign has no secrets yet: leave rewards.secrets empty.',
    houseRules(view.houseRules),
  );
}

interface Counted {
  name: string;
  cr: string;
  count: number;
}

const inShort = ({ count, name, cr }: Counted) => `${count} × ${name} (CR ${cr || '?'})`;

const monsterList = (monsters: readonly Pick<Counted, 'name' | 'cr'>[]) =>
  `Monsters (name, CR): ${monsters.map(({ name, cr }) => `${name} (${cr})`).join('; ')}`;

interface DraftWishes {
  difficulty: Difficulty;
  budget: number;
  creatureType?: string;
  description: string;
  /** The game master's own cards. */
  include: readonly Counted[];
}

export function draftPrompt(
  setting: Setting,
  { difficulty, budget, creatureType, description, include }: DraftWishes,
  monsters: readonly Pick<Counted, 'name' | 'cr'>[],
): string {
  return lines(
    contextLines(setting),
    `Aim for ${difficulty}: about ${budget} XP in total (2024 rules), the DM's own creatures included.`,
    include.length > 0 &&
      `These are in it in any case; don't list them in "creatures": ${include.map(inShort).join(', ')}`,
    Boolean(creatureType) && `Creature type wanted: ${creatureType}.`,
    description.trim()
      ? `The DM's description: ${description.trim()}`
      : 'No description: invent something that fits the place.',
    monsterList(monsters),
  );
}

export function writePrompt(setting: Setting, encounter: EncounterView, ask: string): string {
  const { name, scene, creatures, tactics } = encounter;
  const told = creatures.map((one) => inShort(one) + (one.notes && `, ${clip(one.notes, 300)}`));
  return lines(
    contextLines(setting),
    `Encounter: ${name}.`,
    scene.trim() && `The DM's scene so far: ${clip(scene, LONGEST_TEXT)}`,
    told.length > 0
      ? `These creatures are in it. Keep them as they are, and leave "creatures" empty: ${told.join('; ')}`
      : 'There are no creatures yet. Leave "creatures" empty all the same.',
    tactics.trim() && `Tactics: ${clip(tactics, LONGEST_TEXT)}`,
    wishLine(ask),
  );
}

export function checkPrompt(setting: Setting, encounter: EncounterView, check: StoryCheck): string {
  const { name, scene, creatures, story } = encounter;
  const dcs = check.tiers.map(({ dc }) => dc.trim()).filter(Boolean);
  const people = story.npcs
    .filter((npc) => npc.name.trim())
    .map((npc) => (npc.notes ? `${npc.name} (${clip(npc.notes, 200)})` : npc.name));
  const things = story.items.map((item) => item.name.trim()).filter(Boolean);
  return lines(
    `Encounter: ${name}, at ${setting.place.name || 'no special place'}.`,
    scene.trim() && `The scene: ${clip(scene, LONGEST_TEXT)}`,
    creatures.length > 0 && `Creatures: ${creatures.map(inShort).join(', ')}.`,
    people.length > 0 && `NPCs: ${people.join('; ')}.`,
    things.length > 0 && `On the ground: ${things.join(', ')}.`,
    houseRules(setting.view.houseRules),
    `Write the ${check.skill} check, one result for each DC: ${dcs.join(', ') || '10, 15'}.`,
  );
}

const called = ({ name, locationName }: EncounterView) =>
  `Encounter: ${name}${locationName ? ` at ${locationName}` : ''}.`;

const budgetsOf = ({ difficulty: { budgets } }: EncounterView) =>
  `Low ${budgets.low}, Moderate ${budgets.moderate}, High ${budgets.high}`;

export function buildPrompt(
  { party, view }: Pick<Setting, 'party' | 'view'>,
  encounter: EncounterView,
  ask: string,
  monsters: readonly Pick<Counted, 'name' | 'cr'>[],
): string {
  const { scene, target, difficulty, creatures } = encounter;
  return lines(
    partyLine(party),
    called(encounter),
    scene.trim()
      ? `The scene: ${clip(scene, LONGEST_TEXT)}`
      : 'No scene is written yet: invent one that fits.',
    `Aim for ${target}: about ${difficulty.budgets[target]} XP in total (${budgetsOf(encounter)}).`,
    creatures.length > 0
      ? `Already in it (they stay; add to them): ${creatures.map(inShort).join(', ')}.`
      : 'Nobody is in it yet.',
    wishLine(ask),
    houseRules(view.houseRules),
    monsterList(monsters),
  );
}

export function ratePrompt(
  { party, view }: { party: Party; view: Pick<EncountersView, 'adaptation' | 'houseRules'> },
  encounter: EncounterView,
): string {
  const { target, creatures, difficulty, tactics, notes } = encounter;
  return lines(
    partyLine(party),
    `${called(encounter)} The DM is aiming for ${target}.`,
    'Creatures:',
    ...creatures.map(({ count, name, cr, statLine, notes }) => {
      const numbers = [`CR ${cr || '?'}`, statLine].filter(Boolean).join('; ');
      return `- ${count} × ${name} (${numbers})${notes && ` — ${clip(notes, 300)}`}`;
    }),
    `2024 numbers: ${difficulty.totalXp} XP against the budgets ${budgetsOf(encounter)}: ${RATING_LABELS[difficulty.rating]}.`,
    `How past fights went: ${view.adaptation.explain}`,
    tactics.trim() && `Tactics: ${clip(tactics, LONGEST_TEXT)}`,
    notes.trim() && `Notes: ${clip(notes, LONGEST_TEXT)}`,
    houseRules(view.houseRules),
  );
}
