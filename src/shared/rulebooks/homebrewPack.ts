import { StatBlock } from '@shared/store/statBlock';
import { z } from 'zod';

/*
 * What was read from a file or a book of the game master's own. Whatever reads one ends with a
 * `HomebrewPack`: the import shows it, the rule-book library keeps it, and the lists of the rules take
 * it in.
 */

const text = z.string().default('');
const texts = z.array(z.string()).default([]);

export const PackAbilityKind = z.enum(['ACTION', 'BONUS_ACTION', 'REACTION', 'LEGENDARY_ACTION']);
export type PackAbilityKind = z.infer<typeof PackAbilityKind>;

export const PackCreature = z.object({
  name: z.string(),
  /** Where in the file or the book it stands, as far as that is known. */
  source: text,
  statblock: StatBlock,
  abilities: z
    .array(z.object({ name: z.string(), kind: PackAbilityKind, description: text }))
    .default([]),
  description: z.string().optional(),
  /** For a list that holds several books. */
  book: z.string().optional(),
});
export type PackCreature = z.infer<typeof PackCreature>;

export const PackItem = z.object({
  name: z.string(),
  source: text,
  /** "Rare · Wondrous item · requires attunement", without what isn't known. */
  summary: text,
  description: text,
  book: z.string().optional(),
});
export type PackItem = z.infer<typeof PackItem>;

/** A spell as it is printed: "1 reaction, which you take when…", "Concentration, up to 1 minute". */
export const PackSpell = z.object({
  /** Its own within the pack. */
  key: z.string(),
  name: z.string(),
  /** 0 for a cantrip. */
  level: z.number().default(0),
  school: text,
  time: text,
  range: text,
  /** "V, S, M (a pinch of soot)" */
  components: text,
  duration: text,
  concentration: z.boolean().default(false),
  ritual: z.boolean().default(false),
  attack: z.boolean().default(false),
  /** "Dexterity" */
  save: text,
  dice: text,
  types: texts,
  classes: texts,
  desc: text,
  higher: text,
  source: z.string().optional(),
});
export type PackSpell = z.infer<typeof PackSpell>;

/** What a book proves itself, or an AI reads again. */
export type PackEntry = PackCreature | PackItem | PackSpell;

/** Classes, species, feats and all other rules. */
export const PackRule = z.object({
  /** Its own within the pack. */
  id: z.string(),
  chapter: text,
  title: z.string(),
  text,
  source: text,
});
export type PackRule = z.infer<typeof PackRule>;

/** What any entry is called. */
export const entryName = (entry: { name: string } | { title: string }): string =>
  'title' in entry ? entry.title : entry.name;

export interface HomebrewPack {
  name: string;
  monsters: PackCreature[];
  items: PackItem[];
  spells: PackSpell[];
  rules: PackRule[];
  /** How many entries nobody knew how to read. */
  skipped: number;
}

/** The lists of a pack, in the order in which they are shown. */
export const IMPORT_KINDS = ['monsters', 'items', 'spells', 'rules'] as const;
export type ImportKind = (typeof IMPORT_KINDS)[number];

/** The entries of a list that have the form they should have: nobody else's file breaks a whole list. */
export const goodOnes = <Schema extends z.ZodType>(schema: Schema) =>
  z
    .array(z.unknown())
    .default([])
    .transform((list) =>
      list.flatMap((entry): z.output<Schema>[] => {
        const read = schema.safeParse(entry);
        return read.success ? [read.data] : [];
      }),
    );
