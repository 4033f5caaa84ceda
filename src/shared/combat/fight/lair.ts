import { CR_STEPS, crStep } from '@shared/stats/challengeRatings';
import type { CombatantInfo } from './fightView';
import type { Combatant } from './state';

/* "Legendary Resistance (3/Day, or 4/Day in Lair)": whoever has a lair is more dangerous there. */

export const ABOUT_LAIR =
  'One legendary action and one Legendary Resistance more, and more experience for the party';

export const hasLair = ({ limited }: Pick<CombatantInfo, 'limited'>): boolean =>
  limited.some(({ inLair }) => inLair !== undefined);

/** The rating that its experience goes by. */
export function ratingNow({ inLair }: Pick<Combatant, 'inLair'>, cr: string): string {
  const step = inLair ? crStep(cr) : null;
  return step === null ? cr : (CR_STEPS[step + 1] ?? cr);
}

export const legendaryActionsNow = (
  { inLair }: Combatant,
  { legendaryActions }: Pick<CombatantInfo, 'legendaryActions'>,
): number => legendaryActions + Number(inLair && legendaryActions > 0);
