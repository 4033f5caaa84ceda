import type { Campaign } from '@main/campaign';
import { textOf } from '@shared/cards/cards';
import { normName } from '@shared/cards/normName';
import type { Block } from '@shared/notes/blocks';
import type { SectionCards } from '@shared/notes/libraryRequests';
import { MOST_NAMES, type NoteMeta } from '@shared/notes/noteDocs';
import {
  followedText,
  namedSections,
  ownSection,
  renamedSections,
  sectionCardTexts,
  sectionText,
} from '@shared/notes/sections';
import { sectionTemplates } from '@shared/notes/sectionTemplates';
import { SECRET } from '@shared/stats/cardFields';

type Section = NonNullable<NoteMeta['sections']>[string];

const LONGEST_NAME = 200;

/** Cards that are made of a note's sections, and go on saying what these say. */
export const sectionCardOperations = {
  /** Remembers what a section is about. */
  setSection(this: Campaign, id: string, heading: string, section: Section): void {
    const meta = this.noteMetas()[id] ?? {};
    this.setNoteMeta(id, { ...meta, sections: { ...meta.sections, [heading]: section } });
  },

  /**
   * One card for each of these sections that has none and whose kind has cards. Whoever has a card
   * under that name keeps it: it says at first what the section says.
   */
  async makeSectionCards(this: Campaign, id: string, headings: string[]): Promise<SectionCards> {
    const blocks = await this.noteText(id);
    const sections = this.noteMetas()[id]?.sections;
    const boardId = this.globalBoard().id;
    const cards = this.cardsInPlay();
    const there = new Set(cards.map((card) => card.id));
    const tied = [...namedSections(blocks)].flatMap(([key, at]) => {
      const section = ownSection(sections, key);
      const type = section && sectionTemplates[section.kind].card;
      if (!type || there.has(section.card ?? '') || !headings.includes(key)) return [];
      const name = key.replace(/^\d+\.?\s+/, '').slice(0, LONGEST_NAME);
      const known = normName(name)
        ? cards.find((card) => card.type === type && normName(card.name) === normName(name))
        : undefined;
      return [{ key, kind: section.kind, type, name, known, notes: sectionText(blocks, at) }];
    });
    const made = tied.filter(({ known }) => !known).map(({ name }) => name);
    const found = tied.flatMap(({ known }) => known?.name ?? []);
    if (tied.length === 0) return { made, found };
    const label = tied.length === 1 ? tied[0]!.name : `${tied.length} cards`;
    const did = made.length > 0 ? `Made ${label} from` : `Linked ${label} to`;
    this.log.run(`${did} the note ${this.noteRow(id).title}`, (write) => {
      for (const { key, kind, type, name, known, notes } of tied) {
        if (known) {
          const old = textOf(known.attributes, SECRET.key);
          const next = followedText(old, notes, notes) ?? followedText(old, '', notes);
          if (next !== old) this.updateEntity(known.id, { attributes: { [SECRET.key]: next } });
        }
        const card =
          known?.id ??
          this.insertEntity(write, {
            boardId,
            type,
            name,
            position: this.freeGlobalSpot(),
            attributes: { [SECRET.key]: notes },
          });
        this.setSection(id, key, { ...ownSection(sections, key), kind, card });
      }
    });
    return { made, found };
  },

  /**
   * Reads a file that is to become the note's text. The answer has what is remembered of its sections
   * follow: under their new names, and the cards as `followSections` tells.
   */
  async sectionsToFollow(this: Campaign, id: string, file: string): Promise<() => string[]> {
    const sections = Object.keys(this.noteMetas()[id]?.sections ?? {});
    if (sections.length === 0) return () => [];
    const before = await this.noteTextOrNone(id);
    const after = await this.storedText(file);
    const renamed = renamedSections(before, after);
    const now = namedSections(after);
    return () => {
      const meta = this.noteMetas()[id] ?? {};
      const kept = Object.entries(meta.sections ?? {}).map(([key, section]) => {
        const isFree = (name: string) => now.has(name) && !ownSection(meta.sections, name);
        const names = now.has(key) ? [] : [renamed.get(key) ?? [], section.was ?? []].flat();
        const next = names.find(isFree);
        if (next === undefined) return [key, section] as const;
        const was = [key, ...(section.was ?? [])].filter((name) => name !== next);
        return [next, { ...section, was: was.slice(0, MOST_NAMES) }] as const;
      });
      const isRenamed = kept.some(([key]) => !ownSection(meta.sections, key));
      if (isRenamed) this.setNoteMeta(id, { ...meta, sections: Object.fromEntries(kept) });
      return this.followSections(id, sectionCardTexts(before, meta.sections), after);
    };
  },

  /**
   * `old`: what the sections said, by their cards. In the DM notes of these it becomes what they say now,
   * within the caller's step. Answers the names of the cards that don't have the old words any more: they
   * stay as they are.
   */
  followSections(
    this: Campaign,
    id: string,
    old: ReadonlyMap<string, string>,
    after: readonly Block[],
  ): string[] {
    const sections = this.noteMetas()[id]?.sections;
    const lost: string[] = [];
    for (const [cardId, now] of sectionCardTexts(after, sections)) {
      const then = old.get(cardId);
      const card = this.allRows('entity').find((row) => row.id === cardId);
      if (then === undefined || then === now || !card) continue;
      const notes = textOf(card.attributes, SECRET.key);
      const next = followedText(notes, then, now);
      if (next === null) lost.push(card.name);
      else if (next !== notes) this.updateEntity(cardId, { attributes: { [SECRET.key]: next } });
    }
    return lost;
  },
};
