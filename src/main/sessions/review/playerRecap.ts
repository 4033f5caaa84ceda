import type { Campaign } from '@main/campaign';
import type { TableRows } from '@main/store/tables';
import { escapeRegExp } from '@shared/basics/escapeRegExp';
import { partsOfName, TITLES } from '@shared/notes/matcher';
import { withoutMarks } from '@shared/sessions/logMarkup';
import { asRecap, datedText } from '@shared/sessions/logTexts';

/** The log retold for the players: whoever the party can't name is a stranger. Nothing is stored. */
export function draftPlayerRecap(campaign: Campaign, sessionId: string): string {
  campaign.sessionRow(sessionId);
  const isNamed = namedToParty(campaign);
  const hideNames = nameHider(campaign);
  const lines = campaign
    .toldLines(sessionId)
    .filter((line) => line.kind !== 'session' && !isSecretEvent(line));
  return asRecap(datedText(lines.map((line) => ({ atMin: line.at_min, text: retold(line) }))));

  function isSecretEvent(line: TableRows['log_entry']): boolean {
    return line.kind === 'event' && !campaign.eventOf(line)?.known;
  }

  function retold(line: TableRows['log_entry']): string {
    const { kind, text, entity_id } = line;
    const isWithin = kind === 'fight' || kind === 'quest';
    const words = hideNames(withoutMarks(text), isWithin);
    switch (kind) {
      case 'meeting': {
        const isKnown = entity_id && isNamed(entity_id);
        return `The party met ${isKnown ? campaign.nameOf(entity_id) : 'a stranger'}.`;
      }
      case 'fight':
        return words ? `A fight: ${words}` : 'A fight.';
      case 'quest':
        return words ? `A quest was delivered: ${words}` : 'A quest was delivered.';
      case 'rest':
        return words || 'The party rested.';
      case 'event': {
        const event = campaign.eventOf(line)!;
        return event.showNotes ? words : hideNames(event.title);
      }
      default:
        return words;
    }
  }
}

/** "[Tt]he", "[Cc]aptain" … */
const titles = `(?:${TITLES.map((word) => `[${word[0]!.toUpperCase()}${word[0]}]${word.slice(1)}`).join('|')})`;

function namedToParty(campaign: Campaign): (id: string) => boolean {
  const known = campaign.knownOfCards();
  return (id) => known.get(id)?.has('name') === true;
}

/**
 * Any text may name somebody whom the party has only seen, or never: by the whole name or a part of it.
 * `isWithin` says that the text goes on a sentence.
 */
export function nameHider(campaign: Campaign): (text: string, isWithin?: boolean) => string {
  const isNamed = namedToParty(campaign);
  const isHidden = ({ id, type }: TableRows['entity']) => type === 'NPC' && !isNamed(id);
  const cards = campaign.allRows('entity');
  const namesOf = ({ name }: TableRows['entity']) => [name, ...partsOfName(name)];
  const shown = new Set(cards.filter((card) => !isHidden(card)).flatMap(namesOf));
  const hidden = new Set(cards.filter(isHidden).flatMap(namesOf));
  const names = [...hidden].filter((name) => !shown.has(name));
  if (names.length === 0) return (text) => text;
  const longestFirst = names.sort((a, b) => b.length - a.length);
  const anyName = longestFirst.map(escapeRegExp).join('|');
  // "the old Bryn" is a stranger as well, and so is Tolly Marsh, of whom there is no card.
  const before = `(?:${titles} )*(?:(?<=[\\p{Ll},:;] )(?:\\p{Lu}\\p{L}+ )+)?`;
  const pattern = new RegExp(`(?<![\\p{L}\\p{N}])${before}(?:${anyName})(?![\\p{L}\\p{N}])`, 'gu');
  return (text, isWithin = false) =>
    text.replace(pattern, (_, at: number) => {
      const isFirst = at === 0 ? !isWithin : /[.!?]\s+$/.test(text.slice(0, at));
      return isFirst ? 'A stranger' : 'a stranger';
    });
}
