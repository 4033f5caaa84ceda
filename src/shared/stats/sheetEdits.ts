import { isRecord } from '@shared/basics/isRecord';
import { leadingNumber } from '@shared/basics/numbers';
import type { Attributes, EntityView } from '@shared/cards/cards';
import { profFor } from '@shared/store/characters';
import { ABILITY_KEYS, readStatBlock, StatBlock } from '@shared/store/statBlock';
import { hitPointsOf, hpPatch } from './hitPoints';
import { movedSenses, rescaleBonuses } from './saveTexts';
import { emptyStatBlock } from './statBlocks';

type Card = Pick<EntityView, 'type' | 'attributes'>;

/**
 * The card's stat block, or an empty one to begin with. Of one that doesn't read, such as an AC told in
 * a whole sentence, everything else stays.
 */
export function blockToEdit({ attributes }: Pick<Card, 'attributes'>): StatBlock {
  const stored = readStatBlock(attributes.statblock);
  if (stored || !isRecord(attributes.statblock)) return stored ?? emptyStatBlock();
  const { statblock } = attributes;
  const fields = Object.entries(StatBlock.shape).flatMap(([key, field]) => {
    const { data } = field.safeParse(statblock[key]);
    return data === undefined ? [] : [[key, data]];
  });
  return StatBlock.parse(Object.fromEntries(fields));
}

/** The block with other hit points. Dice that stand behind the number, and nowhere else, stay there. */
export function withMaximum(block: StatBlock, text: string): StatBlock {
  const { hp, hitDice } = block;
  const keepsDice = !hitDice && hp.includes('(') && leadingNumber(hp) !== null;
  return { ...block, hp: keepsDice ? hp.replace(/-?\d+/, text) : text };
}

/**
 * What a typed number of hit points stores, with another maximum if one was typed, too. Whoever had none
 * has all of them now.
 */
export function typedHitPoints(
  card: Pick<Card, 'attributes'>,
  hp: number,
  typedMax?: number,
): { patch: Attributes; label: string } {
  const block = blockToEdit(card);
  const { current, max } = hitPointsOf(card.attributes, block);
  const patch = hpPatch(card.attributes, hp);
  const most = typedMax ?? (max === null ? Math.max(current, hp) : undefined);
  if (!most) return { patch, label: `${hp} HP` };
  return {
    patch: { ...patch, statblock: withMaximum(block, String(most)) },
    label: `${hp} of ${most} HP`,
  };
}

/**
 * A change of the card's attributes with all that follows from it: saves and skills go by the ability
 * scores and the proficiency bonus, passive scores by their skills, and whoever was unhurt still is
 * with another maximum.
 */
export function withFollowing(card: Card, patch: Attributes): Attributes {
  const before = blockToEdit(card);
  const attributes = { ...card.attributes, ...patch };
  const after = blockToEdit({ attributes });
  const { prof: old } = profFor(card.type, card.attributes, before);
  const { prof } = profFor(card.type, attributes, after);
  const movesScore = ABILITY_KEYS.some((key) => before[key] !== after[key]);
  const bonuses = movesScore || old !== prof ? rescaleBonuses(before, old, after, prof) : {};
  const moved = { ...after, ...bonuses };
  moved.senses = movedSenses(before, moved);

  const isMoved = (['saves', 'skills', 'initiative', 'senses'] as const).some(
    (key) => moved[key] !== after[key],
  );
  const isUnhurt = card.attributes.current_hp === leadingNumber(before.hp);
  const hasOtherMax = leadingNumber(after.hp) !== null && before.hp !== after.hp;
  return {
    ...(isUnhurt && hasOtherMax && { current_hp: null }),
    ...patch,
    ...(isMoved && { statblock: moved }),
  };
}
