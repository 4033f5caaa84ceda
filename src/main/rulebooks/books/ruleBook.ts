import { goodOnes, type HomebrewPack, PackRule, PackSpell } from '@shared/rulebooks/homebrewPack';
import { z } from 'zod';

/** A rule book in the library that all campaigns on this computer share. */
export interface RuleBook {
  id: string;
  name: string;
  /** The file that it was read from. */
  file: string;
  /** The id of the campaign that imported it last. */
  from: string;
  /** As last set in any campaign: "defunct" in History. */
  status: 'active' | 'defunct';
  hb: HomebrewPack;
  /** The names that it replaces in the rules, and in books from before it. */
  prefer: string[];
  /** Its campaign may not have it yet: see `RuleBookLibrary.add`. */
  importing?: true;
}

/**
 * What a campaign keeps of a rule book, under the same id. Its creatures and items can be many, and
 * stay in the library.
 */
export const PackRecord = z.object({
  id: z.string(),
  name: z.string(),
  file: z.string().default(''),
  /** ISO time of the import. */
  at: z.string().default(''),
  status: z.enum(['active', 'defunct']),
  spells: goodOnes(PackSpell),
  rules: goodOnes(PackRule),
  /** Cards that the import made; it makes none any more. */
  cards: z.array(z.string()).default([]),
  /** How many creatures and items there are. */
  monsters: z.number().optional(),
  items: z.number().optional(),
  prefer: z.array(z.string()).default([]),
});
export type PackRecord = z.infer<typeof PackRecord>;
