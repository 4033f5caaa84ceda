import { comparable } from '@shared/basics/nameRank';
import { type FoundTopic, HELP_TOPICS } from './topics';

/** The topics that hold every word of the query; those with all of them in the title come first. */
export function searchHelp(query: string): FoundTopic[] {
  const words = comparable(query).split(/\s+/);
  const holds = (text: string) => words.every((word) => comparable(text).includes(word));
  const byTitle = HELP_TOPICS.filter(({ title }) => holds(title));
  const byText = HELP_TOPICS.filter(
    (topic) => !byTitle.includes(topic) && holds([topic.group, ...topic.lines].join(' ')),
  );
  return [...byTitle, ...byText];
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
