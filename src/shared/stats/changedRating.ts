import { formatModifier, leadingNumber } from '@shared/basics/numbers';
import { StatBlock } from '@shared/store/statBlock';
import { z } from 'zod';
import { crStep, ratingFigures } from './challengeRatings';
import { type AbilityTexts, averageDamage, type Creature, scaleToCr } from './scaling';

/** A creature as it was before its rating was first changed. Its card keeps it. */
export const OriginalCreature = z.object({
  statblock: StatBlock,
  abilities: z.array(
    z.object({ name: z.string(), description: z.string(), macroText: z.string() }),
  ),
});
type OriginalCreature = z.infer<typeof OriginalCreature>;

interface ChangedCreature<Ability extends AbilityTexts> extends Creature<Ability> {
  /** What is different now, a line each, for the game master. */
  changes: string[];
  /** For the card, as `original_creature`; null where the creature is at its own rating again. */
  original: OriginalCreature | null;
}

/**
 * A creature at another challenge rating. `stored` is what its card keeps of an earlier change: what
 * nobody touched since then is worked out from there, so that up and down again is no change at all.
 */
export function changeRating<Ability extends AbilityTexts>(
  creature: Creature<Ability>,
  targetCr: string,
  stored: unknown,
): ChangedCreature<Ability> {
  const original = OriginalCreature.safeParse(stored).data;
  const scaled = scaleToCr(creature, targetCr);
  const changed = original ? followOriginal(creature, scaled, original) : scaled;
  const isBack = original && crStep(original.statblock.cr) === crStep(targetCr);
  return {
    ...changed,
    changes: changeLines(creature, changed),
    original: isBack ? null : (original ?? OriginalCreature.parse(creature)),
  };
}

function followOriginal<Ability extends AbilityTexts>(
  { statblock: block, abilities }: Creature<Ability>,
  scaled: Creature<Ability>,
  original: OriginalCreature,
): Creature<Ability> {
  const was = scaleToCr(original, block.cr);
  const now = scaleToCr(original, scaled.statblock.cr);
  const follow = (...keys: ('hp' | 'hitDice' | 'ac' | 'saves' | 'skills' | 'initiative')[]) =>
    keys.every((key) => block[key] === was.statblock[key])
      ? Object.fromEntries(keys.map((key) => [key, now.statblock[key]]))
      : {};
  const traits = scaled.statblock.traits.map((trait, at) => {
    const { name, desc } = block.traits[at]!;
    const same = was.statblock.traits.findIndex((t) => t.name === name && t.desc === desc);
    return now.statblock.traits[same] ?? trait;
  });
  const followText = (ability: Ability, key: 'description' | 'macroText', text: string) => {
    const same = was.abilities.findIndex((a) => a.name === ability.name && a[key] === ability[key]);
    return now.abilities[same]?.[key] ?? text;
  };
  return {
    statblock: {
      ...scaled.statblock,
      ...follow('hp', 'hitDice'),
      ...follow('ac'),
      ...follow('saves'),
      ...follow('skills'),
      ...follow('initiative'),
      traits,
    },
    abilities: scaled.abilities.map((ability, at) => ({
      ...ability,
      description: followText(abilities[at]!, 'description', ability.description),
      macroText: followText(abilities[at]!, 'macroText', ability.macroText),
    })),
  };
}

function changeLines(before: Creature, after: Creature): string[] {
  const [old, now] = [before.statblock, after.statblock];
  const [from, to] = [ratingFigures(old.cr)!, ratingFigures(now.cr)!];
  const dice = now.hitDice === old.hitDice ? '' : ` (${now.hitDice})`;
  const moved = (label: string, old: string, now: string, more = '') =>
    leadingNumber(old) !== leadingNumber(now) &&
    `${label} ${leadingNumber(old)} → ${leadingNumber(now)}${more}`;
  const by = (label: string, by: number) => by !== 0 && `${label} ${formatModifier(by)}`;
  const ratio = averageDamage(after) / averageDamage(before);
  return [
    `Challenge rating ${old.cr} → ${now.cr}`,
    moved('Hit points', old.hp, now.hp, dice),
    moved('Armor Class', old.ac, now.ac),
    by('Attack bonuses', to.attack - from.attack),
    by('Save DCs', to.saveDc - from.saveDc),
    (old.saves || old.skills) && by('Saving throws and skills', to.proficiency - from.proficiency),
    Math.abs(ratio - 1) > 0.01 &&
      `Damage about ×${Math.round(ratio * 100) / 100} (more or fewer dice)`,
  ].filter((line) => typeof line === 'string' && line !== '') as string[];
}
