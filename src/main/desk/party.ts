import type { Campaign } from '@main/campaign';
import type { TableRows } from '@main/store/tables';
import { wholeWithin } from '@shared/basics/numbers';
import { type Attributes, textOf } from '@shared/cards/cards';
import type { PartyMember } from '@shared/desk/deskView';
import { PictureFrame } from '@shared/pictures/pictureFrame';
import { omenOf } from '@shared/stats/omen';
import { healthOf } from '@shared/stats/partyHealth';
import { passiveOf, spellSaveDc } from '@shared/store/characters';
import { readStatBlock, type StatBlock } from '@shared/store/statBlock';

/** Every player character that hasn't left the game. */
export function partyOf(campaign: Campaign): PartyMember[] {
  return campaign
    .rows('entity', "type = 'PC' AND status IN ('active', 'resolved') ORDER BY created_at, rowid")
    .map((card) => memberOf(campaign, card));
}

function memberOf(campaign: Campaign, card: TableRows['entity']): PartyMember {
  const { id, name, attributes } = card;
  const health = healthOf(card, campaign.abilitiesOf(id));
  const { ac, hp, maxHp, tempHp, pp, conditions, level, saves, resources } = health;
  const block = readStatBlock(attributes.statblock);
  const left = (label: string) => resources.find((one) => one.label === label)?.value ?? '';
  const slots = left('Spell slots');
  const hasHp = maxHp > 0 || typeof attributes.current_hp === 'number';
  return {
    id,
    name,
    nickname: textOf(attributes, 'nickname').trim(),
    summary: textOf(attributes, 'summary'),
    ac,
    currentHp: hasHp ? hp : null,
    maxHp: maxHp || null,
    tempHp,
    passivePerception: pp,
    passiveInsight: block && passiveOf(attributes, block, 'Insight'),
    passiveInvestigation: block && passiveOf(attributes, block, 'Investigation'),
    saves,
    spellDc: slots && block ? spellSaveDc(attributes, block) : null,
    languages: block?.languages ?? '',
    senses: block?.senses ?? '',
    size: block?.size ?? '',
    resistances: block ? resistancesOf(block) : '',
    conditions,
    xp: wholeWithin(attributes.xp, 0, Number.MAX_SAFE_INTEGER),
    level,
    inspiration: attributes.inspiration === true,
    exhaustion: wholeWithin(attributes.exhaustion, 0, 6),
    slots,
    hitDice: left('Hit dice'),
    omen: omenOf(attributes, block?.wis ?? 10),
    story: storyOf(attributes),
    picture: textOf(attributes, 'picture') || null,
    pictureFrame: PictureFrame.safeParse(attributes.picture_frame).data ?? null,
  };
}

const resistancesOf = ({ resistances, immunities }: StatBlock): string =>
  [resistances && `resists ${resistances}`, immunities && `immune ${immunities}`]
    .filter(Boolean)
    .join('; ');

const STORY = {
  objective: 'Objective',
  background: 'Background',
  personality: 'Personality',
  ideals: 'Ideals',
  bonds: 'Bonds',
  flaws: 'Flaws',
};

const storyOf = (attributes: Attributes): PartyMember['story'] =>
  Object.entries(STORY)
    .map(([key, title]) => ({ title, text: textOf(attributes, key).trim() }))
    .filter(({ text }) => text);
