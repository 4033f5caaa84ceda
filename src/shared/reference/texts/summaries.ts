import { entrySlug, type RulesEntry } from '../rulesEntry';
import summaries from './summaries.json';

/** A rule in short. Its first paragraph answers; the others hold the exceptions. */
const glossaryEntry = (title: string, text: string | string[]): RulesEntry => ({
  id: `glossary/${entrySlug(title)}`,
  chapter: 'Rules Glossary (summary)',
  title,
  text: [text].flat().join('\n\n'),
});

/** The 34 rules in short, by title. */
export const GLOSSARY_SUMMARIES: RulesEntry[] = summaries
  .map(({ title, text }) => glossaryEntry(title, text))
  .sort((a, b) => a.title.localeCompare(b.title));
