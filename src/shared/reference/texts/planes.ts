import { entrySlug, type RulesEntry } from '../rulesEntry';
import planes from './planes.json';

const PLANES_CHAPTER = 'Planes of existence';

/** The planes, from the one people live on outwards, with a tip for the game master under each. */
export const PLANE_ENTRIES: RulesEntry[] = planes.map(({ name, description, tip }) => ({
  id: `planes/${entrySlug(name)}`,
  chapter: PLANES_CHAPTER,
  title: name,
  text: `${description}\n\n**DM Tip.** ${tip}`,
}));
