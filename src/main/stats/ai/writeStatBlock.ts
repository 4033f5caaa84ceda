import { AiError } from '@main/ai/aiError';
import { clip } from '@main/ai/clip';
import { parseStatBlock, type ReadCreature, STATBLOCK_FORM } from '@main/ai/readStatBlock';
import { textOf } from '@shared/cards/cards';
import type { SheetView } from '@shared/cards/sheet';
import { isBlankBlock } from '@shared/stats/statBlocks';
import { statBlockOf, statLine } from '@shared/store/statBlock';

export const STATBLOCK_SYSTEM = `You write stat blocks for the game master of a D&D 5e campaign (2024 rules, SRD \
5.2). Hit points, AC, attack bonus, damage per round and save DC are those that the official book for game masters \
has for the challenge rating. Write actions as the 2024 rules do: "Melee Attack Roll: +5, reach 5 ft. 6 (1d6 + 3) \
Slashing damage." or "Dexterity Saving Throw: DC 13, each creature in a 15-foot Cone. Failure: 10 (3d6) Fire damage. \
Success: Half damage." Reply with one JSON object and nothing else. Its keys: ${STATBLOCK_FORM}.`;

export interface StatBlockWishes {
  description: string;
  cr: string;
  size: string;
  creatureType: string;
  role: string;
}

const TOLD = { description: 'Description', summary: 'Summary', bio: 'Bio', motivation: 'Wants' };

/** The question for a stat block that suits a card. */
export function statBlockPrompt(
  { entity: card, abilities }: Pick<SheetView, 'entity' | 'abilities'>,
  { description, cr, size, creatureType, role }: StatBlockWishes,
): string {
  const numbers = statBlockOf(card);
  const wishes = [
    cr && `challenge rating ${cr}`,
    size && `size ${size}`,
    creatureType && `type ${creatureType}`,
    role && `role in a fight: ${role}`,
  ].filter(Boolean);
  return [
    `Creature: ${card.name} (${card.type === 'NPC' ? 'a non-player character' : 'a monster'}).`,
    ...Object.entries(TOLD).map(([key, label]) => {
      const text = clip(textOf(card.attributes, key), 800);
      return text && `${label}: ${text}`;
    }),
    numbers?.cr && `Its stat block now: ${statLine(numbers)}. Keep what fits, improve the rest.`,
    abilities.length > 0 && `Its actions now: ${abilities.map(({ name }) => name).join(', ')}.`,
    description.trim() && `The DM describes it: ${clip(description, 2000)}`,
    wishes.length > 0 && `Must have: ${wishes.join('; ')}.`,
    'Make it fun and clear to run at the table: what it does each turn, and one or two tricks.',
  ]
    .filter(Boolean)
    .join('\n');
}

/** A stat block in which something stands. */
export function readWritten(reply: string): ReadCreature {
  const written = parseStatBlock(reply);
  if (!isBlankBlock(written.statblock)) return written;
  throw new AiError(
    'broken',
    'The AI answer was not a stat block. Try again, or a different model.',
  );
}
