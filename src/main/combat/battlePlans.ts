import type { Campaign } from '@main/campaign';
import { leadingNumber } from '@shared/basics/numbers';
import { isConcentrating, tallyOf } from '@shared/combat/fight/state';
import { isLeaderName } from '@shared/combat/fight/words';
import {
  type BattlePlanView,
  battlePlan,
  type PlanFoe,
  type PlanPc,
} from '@shared/combat/planner/battlePlan';
import { spellRoles } from '@shared/combat/planner/spellRoles';
import { spellLevel } from '@shared/stats/abilityTexts';
import { pactLeft, slotState, slotsLeft } from '@shared/stats/spellSlots';
import { ABILITY_KEYS, type AbilityKey, readStatBlock, saveBonus } from '@shared/store/statBlock';
import { fightCombatant, runningFights } from './runningFights';
import { rulesOfSpell } from './spellConditions';

export const battlePlanOperations = {
  /** For the running fight as it stands, else for the encounter as it would begin. */
  battlePlan(this: Campaign, encounterId: string): BattlePlanView {
    const [fight] = runningFights(this, encounterId);
    const { pcs, foes } = fight ? inFight(this, fight.id) : beforeFight(this, encounterId);
    return battlePlan(
      pcs,
      [...foes].flatMap(([cardId, count]) => planFoe(this, cardId, count) ?? []),
    );
  },
};

/** How somebody is now, with the spells on them. */
type Health = Pick<PlanPc, 'hp' | 'maxHp' | 'ac' | 'down' | 'concentrating'>;

/** Foes by card: how many of each stand. */
interface Sides {
  pcs: PlanPc[];
  foes: Map<string, number>;
}

function inFight(campaign: Campaign, fightId: string): Sides {
  const { combatants, round } = campaign.combatView(fightId).state;
  const pcs: PlanPc[] = [];
  const foes = new Map<string, number>();
  for (const one of combatants) {
    const { entityId, side, out, hp, maxHp } = one;
    if (!entityId || !campaign.row('entity', entityId)) continue;
    const isAtZero = maxHp > 0 && hp === 0;
    if (side === 'party') {
      const concentrating = isConcentrating(one, round) || tallyOf(one, round - 1).c;
      const down = out === 'down' || isAtZero;
      const ac = leadingNumber(one.ac);
      pcs.push(planPc(campaign, entityId, { hp, maxHp, ac, down, concentrating }));
    } else if (side === 'foe' && !out && !isAtZero) {
      foes.set(entityId, (foes.get(entityId) ?? 0) + 1);
    }
  }
  return { pcs, foes };
}

function beforeFight(campaign: Campaign, encounterId: string): Sides {
  const { pcs, creatures } = campaign.encounterView(encounterId);
  return {
    pcs: pcs
      .filter((pc) => pc.in)
      .map(({ id }) => {
        const { hp, maxHp, ac } = fightCombatant(campaign, id, 'party');
        const down = maxHp > 0 && hp === 0;
        const health = { hp, maxHp, ac: leadingNumber(ac), down, concentrating: false };
        return planPc(campaign, id, health);
      }),
    foes: new Map(creatures.map(({ entityId, count }) => [entityId, count])),
  };
}

/** As much of a text as the planner shows. */
const TEXT_SHOWN = 3_000;

function planPc(campaign: Campaign, cardId: string, health: Health): PlanPc {
  const { name, attributes } = campaign.entityRow(cardId);
  const block = readStatBlock(attributes.statblock);
  const slots = slotState(attributes, (block?.traits ?? []).map(({ desc }) => desc).join('\n'));
  const withPact = slotsLeft(slots).map((left, at) =>
    at + 1 === slots.pact.level ? left + pactLeft(slots) : left,
  );
  return {
    ...health,
    name,
    slotsLeft: withPact,
    powers: campaign.abilitiesOf(cardId).map((ability) => ({
      name: ability.name,
      level: ability.kind === 'SPELL' ? spellLevel(ability.description) : null,
      roles: spellRoles(
        ability.name,
        ability.description,
        ability.kind === 'SPELL' ? rulesOfSpell(campaign, ability.name) : undefined,
      ),
      save: SAVE.exec(ability.description)?.[1] ?? '',
      text: ability.description.slice(0, TEXT_SHOWN),
    })),
  };
}

const SAVE = /\b(Strength|Dexterity|Constitution|Intelligence|Wisdom|Charisma) Saving Throw/i;

function planFoe(campaign: Campaign, cardId: string, count: number): PlanFoe | null {
  const card = campaign.row('entity', cardId);
  if (!card) return null;
  const block = readStatBlock(card.attributes.statblock);
  const abilities = campaign.abilitiesOf(cardId);
  const texts = [
    ...(block?.traits ?? []).map(({ name, desc }) => `${name}. ${desc}`),
    ...abilities.map(({ name, description }) => `${name}. ${description}`),
  ];
  const says = (words: RegExp) => texts.some((text) => words.test(text));
  const saves = ABILITY_KEYS.map((key) => [key, block ? saveBonus(block, key).bonus : 0]);
  return {
    name: card.name,
    count,
    int: block?.int ?? 10,
    cr: block?.cr ?? '',
    ranged: says(/ranged attack roll|ranged weapon attack|\brange \d/i),
    flies: /\bfly \d/i.test(block?.speed ?? ''),
    legendaryResist: says(/legendary resistance/i),
    leader: isLeaderName(card.name) || says(/^leadership\b/i),
    caster:
      abilities.some(({ kind }) => kind === 'SPELL') ||
      says(/^spellcasting\b|casts? one of the following spells/i),
    saves: Object.fromEntries(saves) as Record<AbilityKey, number>,
  };
}
