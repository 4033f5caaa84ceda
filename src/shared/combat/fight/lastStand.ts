import { DAMAGE_TYPES, type DamageType } from '@shared/stats/damageTypes';
import type { NamedText } from './creatureTexts';
import { namedIn } from './words';

/** What a trait makes of 0 hit points: its bearer isn't down yet. */
export interface LastStand {
  trait: string;
  /** A save against the damage, the start of its next turn, or the game master. */
  decidedBy: 'save' | 'turn' | 'dm';
  /** What a save's DC is, before the damage is added. */
  dc: number;
  /** The hit points that it stands up with. */
  hp: number;
  /** Such damage rules it out. */
  ruledOutBy: DamageType[];
}

/** Not the 0 hit points of its prey, or of a thing it carries. */
const OWN_END =
  /\bstarts its turn (?:at|with) 0\b|\bdamage (?:that )?(?:would )?(?:reduces?|leaves?) (?:it|the [\w' -]+?) (?:at|to) 0\b|\b(?:it|the [\w' -]+?) drops to 0\b|\bwould reduce it to 0\b/i;
const SAVE = /\bDC (?:of )?(\d+) (?:plus|\+) the damage\b/i;
const REGAINS =
  /\bregains (\d+) hit points at the start|\bstart of each of its turns it regains (\d+)/i;

export function lastStandIn(traits: readonly NamedText[]): LastStand | undefined {
  const found = traits.find(({ text }) => OWN_END.test(text));
  if (!found) return undefined;
  const { name, text } = found;
  const base = {
    trait: name.slice(0, 120),
    ruledOutBy: namedIn(text, DAMAGE_TYPES) as DamageType[],
  };
  const [, dc] = SAVE.exec(text) ?? [];
  if (dc) return { ...base, decidedBy: 'save', dc: Number(dc), hp: 1 };
  const [, before, behind] = REGAINS.exec(text) ?? [];
  const hp = Number(before ?? behind ?? 0);
  return { ...base, decidedBy: hp > 0 ? 'turn' : 'dm', dc: 0, hp };
}
