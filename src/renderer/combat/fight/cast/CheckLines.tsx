import type { CheckLine } from '@shared/combat/fight/castChecks';

const WORDS: Record<CheckLine['level'], string> = {
  red: 'Won’t work: ',
  yellow: 'Mind: ',
  green: '',
};

/** What the rules say, each line in the colour of how bad it is, and in words for ears. */
export function CheckLines({ lines }: { lines: readonly CheckLine[] }) {
  if (lines.length === 0) return null;
  return (
    <ul className="cast-lines">
      {lines.map(({ level, text }) => (
        <li key={text} className={`is-${level}`}>
          <span className="sr">{WORDS[level]}</span>
          {text}
        </li>
      ))}
    </ul>
  );
}
