import type { RecapSources } from '../review/recapSources';

const LONGEST = 60_000;

export const RECAP_SYSTEM = `You write the recap of a D&D session from the game master's log and notes, as a \
short story for the players in the past tense: 2 to 5 short paragraphs, then a line "Next time:" with the open \
threads, if the notes give any. Use only what the log and notes say. Never invent events, names or results. Go \
easy on game terms: no dice, and no XP unless it is given. Reply with the recap alone, without a heading.`;

export function recapPrompt(sources: RecapSources): string {
  const { number, log, notes, current, facts, playerSafe } = sources;
  return [
    `Session ${number}.`,
    facts &&
      `What the table did (places with what they are like, people with who they are, clues, fights):\n${facts}`,
    playerSafe &&
      'This version goes to the players. Use nothing but what follows. Whoever the party can’t name is "a stranger".',
    `Log:\n${log || '(empty)'}`,
    notes.trim() && `DM notes for this session:\n${notes.trim()}`,
    current.trim() &&
      `The DM's current recap (keep what it says, improve the telling):\n${current.trim()}`,
  ]
    .filter(Boolean)
    .join('\n\n')
    .slice(0, LONGEST);
}
