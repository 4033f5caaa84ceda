import { openDialog } from '@renderer/kit';
import { act, query, say, useWindow } from '@renderer/store/useWindow';
import { counted } from '@shared/basics/counted';
import { listed } from '@shared/basics/listed';
import { upperFirst } from '@shared/basics/upperFirst';
import type { Block } from '@shared/notes/blocks';
import { guessedHeadings, withHeadings } from '@shared/notes/findHeadings';
import type { SectionCards } from '@shared/notes/libraryRequests';
import type { NoteMeta } from '@shared/notes/noteDocs';
import {
  headingIndexes,
  keyAt,
  type NewSection,
  namedSections,
  ownSection,
} from '@shared/notes/sections';
import { sectionTemplates } from '@shared/notes/sectionTemplates';
import { changeText } from '../changeNote';
import { FindHeadingsDialog } from './FindHeadingsDialog';
import { MakeCardsDialog } from './MakeCardsDialog';

/** A heading as the outline shows it: the text can have changed since. */
export interface ShownHeading {
  /** Its place among the headings. */
  number: number;
  text: string;
}

/** Where a heading stands now. */
export function placeOf(blocks: readonly Block[], { number, text }: ShownHeading): number | null {
  const headings = headingIndexes(blocks);
  const at = headings[number];
  if (at !== undefined && keyAt(blocks, at) === text) return at;
  return headings.find((other) => keyAt(blocks, other) === text) ?? null;
}

/** Its card can have gone to History since: then it can have another one. */
export function cardOf(section: SectionMeta | undefined): string | undefined {
  const cards = useWindow.getState().wordLinks?.cards;
  const isGone = cards && !cards.some(({ id }) => id === section?.card);
  return isGone ? undefined : section?.card;
}

type SectionMeta = NonNullable<NoteMeta['sections']>[string];

/** The sections of a note that have no card, and could have one. */
export function sectionsWithoutCard(
  blocks: readonly Block[],
  sections: NoteMeta['sections'],
): NewSection[] {
  return [...namedSections(blocks).keys()].flatMap((heading) => {
    const section = ownSection(sections, heading);
    const isOpen = section && !cardOf(section) && sectionTemplates[section.kind].card;
    return isOpen ? [{ heading, kind: section.kind }] : [];
  });
}

export async function makeCards(id: string, headings: string[]): Promise<void> {
  const tied = headings.length > 0 && (await act('notedoc:makeCards', { id, headings }));
  if (tied && tied.made.length + tied.found.length > 0) say(tiedWords(tied));
}

function tiedWords({ made, found }: SectionCards): string {
  const did = [
    ...(made.length > 0 ? [`created ${counted(made.length, 'card')}`] : []),
    ...(found.length > 0 ? [`took the ${listed(found)} you have`] : []),
  ].join(' and ');
  const follow =
    made.length + found.length === 1
      ? 'linked to its section: saving the note keeps it'
      : 'linked to their sections: saving the note keeps them';
  return `${upperFirst(did)}, ${follow} up to date.`;
}

/** By their notes, the sections that are to have no card. As long as the window is there. */
const declined = new Map<string, Set<string>>();

export function askToMakeCards(
  id: string,
  sections: readonly NewSection[],
  isExpected = false,
): void {
  if (sections.length === 0) return;
  openDialog((onClose) => (
    <MakeCardsDialog
      sections={sections}
      isExpected={isExpected}
      onClose={(chosen) => {
        onClose();
        const others = sections
          .map(({ heading }) => heading)
          .filter((one) => !chosen.includes(one));
        declined.set(id, new Set([...(declined.get(id) ?? []), ...others]));
        void makeCards(id, chosen);
      }}
    />
  ));
}

/** After a note was written on: asks about cards for sections that nobody was asked about. */
export async function askAboutCards(id: string): Promise<void> {
  const doc = (await query('notes:screen'))?.docs.find((doc) => doc.id === id);
  if (!doc?.meta.sections) return;
  const content = await query('notedoc:content', { id });
  const open = sectionsWithoutCard(content?.blocks ?? [], doc.meta.sections);
  askToMakeCards(
    id,
    open.filter(({ heading }) => !declined.get(id)?.has(heading)),
  );
}

/** Offers the lines of a note that read like headings. */
export async function findHeadings(id: string): Promise<void> {
  const content = await query('notedoc:content', { id });
  if (!content?.blocks) return;
  const { blocks } = content;
  const seen = JSON.stringify(blocks);
  openDialog((onClose) => (
    <FindHeadingsDialog
      found={guessedHeadings(blocks)}
      onClose={onClose}
      onMake={(chosen) =>
        changeText(id, (now) => (JSON.stringify(now) === seen ? withHeadings(now, chosen) : null))
      }
    />
  ));
}
