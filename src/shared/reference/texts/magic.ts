import { entrySlug, type RulesEntry } from '../rulesEntry';
import articles from './magic.json';

const MAGIC_CHAPTER = 'Magic';

/** What magic is, its kinds and schools, with a tip for the game master under each. */
export const MAGIC_ENTRIES: RulesEntry[] = articles.map(({ title, text, tip, where }) => ({
  id: `magic/${entrySlug(title)}`,
  chapter: MAGIC_CHAPTER,
  title,
  text: [text, where && `**Where to find it.** ${where}`, `**DM Tip.** ${tip}`]
    .filter(Boolean)
    .join('\n\n'),
}));
