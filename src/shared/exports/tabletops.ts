import { listed } from '@shared/basics/listed';
import { z } from 'zod';

/** The programs that players sit at: each with its name. */
export const TABLETOPS = { foundry: 'Foundry VTT', owlbear: 'Owlbear Rodeo' } as const;
export type Tabletop = keyof typeof TABLETOPS;
export const ALL_TABLETOPS = Object.keys(TABLETOPS) as Tabletop[];

/** "Foundry VTT or Owlbear Rodeo" */
export const ANY_TABLETOP = listed(Object.values(TABLETOPS), 'or');

/** What is taken along to another table. */
export const TabletopWish = z.object({
  target: z.enum(ALL_TABLETOPS),
  maps: z.boolean(),
  sheets: z.boolean(),
  handouts: z.boolean(),
});
export type TabletopWish = z.infer<typeof TabletopWish>;

/** What the folder will hold, to be looked at before. */
export interface TabletopPreview {
  folder: string;
  /** How many of each there are, whatever is ticked. */
  counts: Record<'maps' | 'sheets' | 'handouts', number>;
  piles: TabletopPile[];
  readme: string;
}

export interface TabletopPile {
  /** The folder inside. */
  name: string;
  count: number;
  /** The first of them. */
  files: PreviewedFile[];
}

export interface PreviewedFile {
  name: string;
  /** A path under the campaign's assets. */
  picture?: string;
  /** The card whose letter or sheet it is. */
  cardId?: string;
}

/** Where the new folder is, and how many things are in it. */
export interface TabletopFolder {
  folder: string;
  count: number;
}
