import { type Hit, halfOf } from './damage';
import type { CombatantInfo } from './fightView';
import {
  type OwnReaction,
  type ReactionTrigger,
  reactionsOn,
  type UsableReaction,
  withReadiness,
} from './reactions';
import type { SpellRules } from './spellRules';
import { type Combatant, type CombatState, FIGHT_LIMITS } from './state';

/** What a reaction makes of the hit that it answers. */
export interface Guard {
  /** More armour class, against this attack. */
  ac: number;
  /** That lasts until the next turn of whoever reacts. */
  lasts: boolean;
  /** So much less damage, or half of it. */
  less: number;
  halves: boolean;
}

/** No dart of Magic Missile gets through a Shield, and nobody rolls to hit with them. */
export const guardAgainst = (spell: string, reaction: Pick<OwnReaction, 'name' | 'text'>) =>
  /^magic missile$/i.test(spell) && /^shield$/i.test(reaction.name)
    ? { ac: 0, lasts: false, less: FIGHT_LIMITS.hp, halves: false }
    : guardOf(reaction);

const MORE_AC = /\badds? (\d+) to (?:its|your|their|his|her) AC\b|\+(\d+) (?:bonus to )?AC\b/i;
const LESS = /\btakes? (\d+)(?: \([^)]*\))? less\b|\breduces? the [^.]*?damage[^.]*? by (\d+)/i;
const HALVES = /\bhalv(?:e|es|ing)\b|\bhalf (?:of )?(?:the|its|that|as much)\b[^.]*\bdamage\b/i;

/** Null when it changes neither armour class nor damage. */
export function guardOf({ name, text }: Pick<OwnReaction, 'name' | 'text'>): Guard | null {
  if (/^shield$/i.test(name)) return { ac: 5, lasts: true, less: 0, halves: false };
  const sentences = text.split(/(?<=\.)\s+/);
  const armour = sentences.find((sentence) => MORE_AC.test(sentence)) ?? '';
  const [, adds, plus] = MORE_AC.exec(armour) ?? [];
  const [, takes, reduces] = LESS.exec(text) ?? [];
  const ac = Number(adds ?? plus ?? 0);
  const less = Number(takes ?? reduces ?? 0);
  const halves = !less && !ac && HALVES.test(text);
  const lasts = /\buntil the start of\b/i.test(armour);
  return ac || less || halves ? { ac, lasts, less, halves } : null;
}

/** What is left of a hit. */
export function guarded(hit: Hit, { less, halves }: Pick<Guard, 'less' | 'halves'>): Hit {
  let spared = less;
  return (halves ? halfOf(hit) : hit).map(({ amount, type }) => {
    const left = Math.max(0, amount - spared);
    spared -= amount - left;
    return { amount: left, type };
  });
}

export interface HitAnswer extends UsableReaction {
  by: Combatant;
  guard: Guard;
}

/** Such a reaction is for somebody else. */
const FOR_OTHERS = /\b(?:wearer|an ally|another creature|a creature other than)\b/i;

/** How a hit on somebody can be answered, by them or by who stands beside them. */
export function hitReactions(
  state: CombatState,
  target: Combatant,
  cards: Readonly<Record<string, CombatantInfo>>,
  rulesOfSpell: (name: string, text: string) => SpellRules,
  { from, types }: { from: 'melee' | 'ranged' | null; types: readonly string[] },
): HitAnswer[] {
  const isMet = (on: ReactionTrigger) =>
    (on.on.includes('attack') ||
      on.on.some((event) => event === from) ||
      (!from && isByAttack(on))) &&
    (on.types.length === 0 || types.every((type) => !type || on.types.includes(type)));
  return state.combatants
    .filter(({ side, out }) => !out && (side === 'foe') === (target.side === 'foe'))
    .flatMap((by) => {
      const info = cards[by.entityId ?? ''];
      if (!info) return [];
      return reactionsOn(info, rulesOfSpell).flatMap((reaction): HitAnswer[] => {
        const guard = guardOf(reaction);
        const isForOther = FOR_OTHERS.test(reaction.text);
        if (!guard || !reaction.trigger || !isMet(reaction.trigger)) return [];
        if (isForOther === (by === target)) return [];
        const usable = withReadiness(state, by, info, reaction);
        return usable.ready ? [{ ...usable, by, guard }] : [];
      });
    });
}

const isByAttack = ({ on }: ReactionTrigger) => on.includes('melee') || on.includes('ranged');
