import type { Campaign } from '@main/campaign';
import type { TableRows } from '@main/store/tables';
import { isRecord } from '@shared/basics/isRecord';
import { wholeWithin } from '@shared/basics/numbers';
import { shortened } from '@shared/basics/shortened';
import type { AbilityView } from '@shared/cards/abilities';
import { textOf } from '@shared/cards/cards';
import { aurasIn } from '@shared/combat/fight/auras';
import {
  absorbedIn,
  legendaryCount,
  limitedUses,
  mainSaveDc,
  saveDcsIn,
  spellsIn,
} from '@shared/combat/fight/creatureTexts';
import type { CombatantInfo } from '@shared/combat/fight/fightView';
import { lastStandIn } from '@shared/combat/fight/lastStand';
import { leftBehindIn } from '@shared/combat/fight/leftBehind';
import { boostsAllies, isLeaderName } from '@shared/combat/fight/words';
import { xpForCr } from '@shared/stats/challengeRatings';
import { DAMAGE_TYPES } from '@shared/stats/damageTypes';
import { hitDiceOf } from '@shared/stats/hitPoints';
import { initiativeOf } from '@shared/stats/initiative';
import { characterLevel } from '@shared/stats/levels';
import { slotState, slotsTotal } from '@shared/stats/spellSlots';
import { castingNumbers, passiveOf, spellSaveDc, usesOf } from '@shared/store/characters';
import {
  ABILITY_KEYS,
  abilityModifier,
  readStatBlock,
  type StatBlock,
  saveBonus,
} from '@shared/store/statBlock';
import { portraitOf } from './encounterViews';

type Card = TableRows['entity'];

/** What a fight must know of a card: mostly what its texts say. */
export function combatantInfo(campaign: Campaign, card: Card, partyLevel: number): CombatantInfo {
  const { type, name, attributes } = card;
  const abilities = campaign.abilitiesOf(card.id);
  const block = readStatBlock(attributes.statblock);
  const traits = (block?.traits ?? []).map((trait) => ({ name: trait.name, text: trait.desc }));
  const texts = [
    ...traits,
    ...abilities.map((ability) => ({ name: ability.name, text: ability.description })),
  ];
  const full = texts.map((one) => `${one.name}. ${one.text}`).join('\n');
  const isPc = type === 'PC';
  const hasLegendary = abilities.some(({ kind }) => kind === 'LEGENDARY_ACTION');
  const limited = limitedUses(texts);
  const splitting = texts.find(
    (one) => /^split\b/i.test(one.name) || /splits? into two/i.test(one.text),
  );
  const slots = slotState(attributes, full);
  const castsSpells =
    abilities.some(({ kind }) => kind === 'SPELL') || slotsTotal(slots).some((total) => total > 0);
  return {
    ...portraitOf(card),
    cardType: type,
    onBoard: cardOnBoard(campaign, card),
    creatureType: block?.creatureType ?? '',
    leader: isLeaderName(name) || texts.some((one) => /\bleadership\b/i.test(one.name)),
    boosts: texts
      .filter((one) => boostsAllies(one.text))
      .map((one) => ({ name: one.name, text: shortened(one.text, 220) })),
    traits,
    auras: aurasIn(traits),
    leftBehind: leftBehindIn(
      abilities
        .filter(({ kind }) => kind !== 'SPELL')
        .map((ability) => ({ name: ability.name, text: ability.description })),
    ),
    legendary: hasLegendary,
    recharge: limited
      .filter(({ kind }) => kind === 'recharge')
      .map((use) => `${use.name} (Recharge ${use.recharge})`),
    cr: isPc ? '' : (block?.cr ?? ''),
    level: isPc ? characterLevel(attributes) || partyLevel : null,
    xp: isPc ? 0 : xpForCr(block?.cr ?? ''),
    pp: block && passiveOf(attributes, block, 'Perception'),
    saveDc: isPc && castsSpells && block ? spellSaveDc(attributes, block) : mainSaveDc(texts),
    casting: block ? castingNumbers(attributes, block).modifier : 0,
    saveDcs: isPc ? [] : saveDcsIn(full),
    initiative: block && initiativeOf(attributes, block),
    dexterity: abilityModifier(block?.dex ?? 10),
    saves: block && savesOf(block),
    resist: block?.resistances ?? '',
    immune: block?.immunities ?? '',
    vuln: block?.vulnerabilities ?? '',
    absorbs: absorbedIn(traits),
    isReactive: traits.some((one) => /^reactive$/i.test(one.name)),
    condImmune: block?.conditionImmunities ?? '',
    magicResist: texts.some((one) => /^magic resistance\b/i.test(one.name)),
    limited,
    legendaryActions: legendaryCount(
      texts.map((one) => one.text),
      hasLegendary,
    ),
    lair: /lair action/i.test(full),
    split:
      splitting &&
      DAMAGE_TYPES.filter((damage) => new RegExp(`\\b${damage}\\b`, 'i').test(splitting.text)),
    splitOnBloodied: /becomes bloodied/i.test(splitting?.text ?? ''),
    lastStand: lastStandIn(traits),
    mirrorImage: /mirror image/i.test(full),
    displacement: texts.some((one) => /^displacement\b/i.test(one.name)),
    actions: abilities.map(toAction),
    slots,
    spellList: texts.flatMap(spellsIn),
    actionGroups: isRecord(attributes.action_groups) ? attributes.action_groups : {},
    size: block?.size ?? '',
    pc: isPc ? resourcesOf(card) : null,
  };
}

function cardOnBoard(campaign: Campaign, card: Card): string | null {
  const original = campaign.row('entity', textOf(card.attributes, 'adjusted_from'));
  return [card, original].find((one) => one?.status === 'active')?.id ?? null;
}

function savesOf(block: StatBlock): CombatantInfo['saves'] {
  const bonuses = ABILITY_KEYS.map((ability) => [ability, saveBonus(block, ability).bonus]);
  return Object.fromEntries(bonuses);
}

function toAction({ name, kind, description }: AbilityView): CombatantInfo['actions'][number] {
  return { name, kind, text: shortened(description, 300), full: description };
}

function resourcesOf({ attributes }: Card): CombatantInfo['pc'] {
  const { total, dice, left } = hitDiceOf(attributes, readStatBlock(attributes.statblock));
  return {
    inspiration: attributes.inspiration === true,
    exhaustion: wholeWithin(attributes.exhaustion ?? 0, 0, 6),
    uses: usesOf(attributes),
    hitDice: { total, dice, used: total - left },
  };
}
