import type { Campaign } from '@main/campaign';
import { textOf } from '@shared/cards/cards';
import { PictureFrame } from '@shared/cards/pictureFrame';
import type { PartyMember } from '@shared/desk/deskView';
import { healthOf } from '@shared/stats/partyHealth';
import { wholeWithin } from '@shared/store/numbers';

/** Every player character that hasn't left the game. */
export function partyOf(campaign: Campaign): PartyMember[] {
  const cards = campaign.rows(
    'entity',
    "type = 'PC' AND status IN ('active', 'resolved') ORDER BY created_at, rowid",
  );
  return cards.map((card) => {
    const { id, name, attributes } = card;
    const { ac, hp, maxHp, tempHp, pp, conditions, level, resources } = healthOf(card, []);
    const left = (label: string) => resources.find((one) => one.label === label)?.value ?? '';
    const hasHp = maxHp > 0 || typeof attributes.current_hp === 'number';
    return {
      id,
      name,
      summary: textOf(attributes, 'summary'),
      ac,
      currentHp: hasHp ? hp : null,
      maxHp: maxHp || null,
      tempHp,
      passivePerception: pp,
      conditions,
      xp: wholeWithin(attributes.xp, 0, Number.MAX_SAFE_INTEGER),
      level,
      inspiration: attributes.inspiration === true,
      exhaustion: wholeWithin(attributes.exhaustion, 0, 6),
      slots: left('Spell slots'),
      hitDice: left('Hit dice'),
      picture: textOf(attributes, 'picture') || null,
      pictureFrame: PictureFrame.safeParse(attributes.picture_frame).data ?? null,
    };
  });
}
