import { comparable } from '@shared/basics/nameRank';
import { type FoundTopic, HELP_TOPICS } from './topics';

/**
 * The topics that hold every word of the query: first those with all of them in the title, last those that
 * only go by them.
 */
export function searchHelp(query: string): FoundTopic[] {
  const words = comparable(query).split(/\s+/);
  const holds = (text: string) => words.every((word) => comparable(text).includes(word));
  const textsOf = ({ group, title, lines, otherWords = '' }: FoundTopic) => [
    title,
    [group, ...lines].join(' '),
    [title, otherWords, ...lines].join(' '),
  ];
  const placed = HELP_TOPICS.map((topic) => ({ topic, place: textsOf(topic).findIndex(holds) }));
  return [0, 1, 2].flatMap((wanted) =>
    placed.flatMap(({ topic, place }) => (place === wanted ? topic : [])),
  );
}

interface TextRun {
  text: string;
  isBold: boolean;
}

/** A line of the help in plain and bold pieces: "**Ctrl K**" is bold. */
export function boldRuns(line: string): TextRun[] {
  return line
    .split(/\*\*([^*]+)\*\*/)
    .map((text, at) => ({ text, isBold: at % 2 === 1 }))
    .filter(({ text }) => text !== '');
}
