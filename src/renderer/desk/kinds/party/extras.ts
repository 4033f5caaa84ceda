import { signed } from '@renderer/stats/signed';
import { withCommas } from '@shared/basics/withCommas';
import type { PartyMember } from '@shared/desk/deskView';
import { levelInfo } from '@shared/stats/levels';
import type { PartyField, PartyShow } from './partyFields';
import { exhaustionTip, INSPIRATION_TIP, partyTip } from './partyTips';

/** Something that the small line under a name tells. */
interface Extra {
  field: PartyField;
  text: string;
  /** What it means at the table. */
  tip?: string;
}

/** The small line of a character: what matters tonight, then who it is. */
export function extrasOf(member: PartyMember, show: PartyShow): Extra[] {
  const { level, exhaustion, passiveInsight, passiveInvestigation, spellDc } = member;
  const { slots, hitDice, languages, senses } = member;
  const darkvision = /darkvision (\d+)/i.exec(senses);
  const saves = member.saves.map(
    ({ name, bonus, prof }) => `${name} ${signed(bonus)}${prof ? '*' : ''}`,
  );
  const story = member.story.map(({ title, text }) => `${title}: ${text}`);
  const number = (word: string, value: number | null) => (value === null ? '' : `${word} ${value}`);

  const all: Extra[] = [
    { field: 'inspiration', text: member.inspiration ? '★' : '', tip: INSPIRATION_TIP },
    {
      field: 'exhaustion',
      text: number('Exh', exhaustion || null),
      tip: exhaustionTip(exhaustion),
    },
    { field: 'level', text: number('Level', level || null) },
    { field: 'xp', text: xpText(member), tip: partyTip('xp') },
    { field: 'slots', text: slots && `Slots ${slots}`, tip: partyTip('slots') },
    { field: 'hitDice', text: hitDice && `Hit dice ${hitDice}`, tip: partyTip('hitDice') },
    { field: 'size', text: sizeText(member) },
    { field: 'insight', text: number('Ins', passiveInsight), tip: partyTip('ins') },
    { field: 'insight', text: number('Inv', passiveInvestigation), tip: partyTip('inv') },
    {
      field: 'saves',
      text: saves.length > 0 ? 'Saves' : '',
      tip: partyTip('saves', saves.join('\n')),
    },
    { field: 'saves', text: number('DC', spellDc), tip: partyTip('dc') },
    { field: 'languages', text: languages && 'Lang', tip: partyTip('lang', languages) },
    {
      field: 'senses',
      text: darkvision ? `DV ${darkvision[1]}` : senses && 'Senses',
      tip: partyTip('senses', senses),
    },
    {
      field: 'story',
      text: story.length > 0 ? 'Story' : '',
      tip: partyTip('story', story.join('\n')),
    },
    { field: 'summary', text: member.summary },
  ];
  return all.filter(({ field, text }) => show[field] && text);
}

export const sizeText = ({ size, resistances }: PartyMember): string =>
  [size, resistances].filter(Boolean).join(', ');

function xpText({ xp, level }: PartyMember): string {
  const { levelUp, xpLevel } = levelInfo(xp, level);
  if (xp === 0) return '';
  return `XP ${withCommas(xp)}${levelUp ? `: level ${xpLevel}` : ''}`;
}

/** The next level has been reached, or nearly. */
export function nearsLevel({ xp, level }: PartyMember): boolean {
  const { levelUp, close } = levelInfo(xp, level);
  return levelUp || close;
}
