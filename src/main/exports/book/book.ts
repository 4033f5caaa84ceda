import type { AbilityView } from '@shared/cards/abilities';
import type { EntityView } from '@shared/cards/cards';
import type { EncounterView } from '@shared/combat/encounters';
import type { BookWords } from '@shared/exports/book';
import type { Block } from '@shared/notes/blocks';

/** Everything that the printed book is made from. Pictures are named as `picturePlace` says. */
export interface Book
  extends Pick<BookWords, 'title' | 'subtitle' | 'author' | 'introduction' | 'credits'> {
  cover: string | null;
  /** Places to look at, the most important first; at most four. */
  banners: BookPicture[];
  notes: { title: string; blocks: readonly Block[] }[];
  storylines: BookStoryline[];
  /** By name. */
  cards: BookCard[];
  encounters: (EncounterView & { map: string | null })[];
  maps: BookPicture[];
  /** With secrets and the game master's notes. */
  secrets: boolean;
  /** What it says of the rules that some cards were copied from; empty without such cards. */
  rulesCredit: string;
}

export interface BookPicture {
  name: string;
  picture: string;
}

export interface BookStoryline {
  title: string;
  isMajor: boolean;
  acts: BookAct[];
}

export interface BookAct {
  number: number;
  title: string;
  summary: string;
  when: string;
  outcomes: { label: string; description: string; isDefault: boolean }[];
  /** Who and what is part of it, by name. */
  cards: string[];
}

export interface BookCard {
  entity: EntityView;
  abilities: AbilityView[];
  picture: string | null;
  /** The place it lies in. */
  parent: string | null;
  connections: { words: string; secret: boolean }[];
  /** Who is at this place itself. */
  here: { name: string; secret: boolean }[];
}
