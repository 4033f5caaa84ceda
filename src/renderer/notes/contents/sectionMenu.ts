import type { MenuItem } from '@renderer/kit';
import { useWindow } from '@renderer/store/useWindow';
import type { Block } from '@shared/notes/blocks';
import { type NoteDocView, SECTION_KINDS, type SectionKind } from '@shared/notes/noteDocs';
import {
  moveSection,
  ownSection,
  sectionEnd,
  shiftSection,
  siblingOf,
} from '@shared/notes/sections';
import { sectionTemplates } from '@shared/notes/sectionTemplates';
import { changeMeta, changeText } from '../changeNote';
import { cardOf, makeCards, placeOf, type ShownHeading } from './changeSections';
import { cardLabel } from './MakeCardsDialog';

/** What can be done with a section of a note. */
export function sectionMenu(
  { id, meta }: NoteDocView,
  blocks: readonly Block[],
  heading: ShownHeading & { level: number },
): MenuItem[] {
  const { text, level } = heading;
  const section = ownSection(meta.sections, text);
  const at = placeOf(blocks, heading) ?? 0;
  const card = section && sectionTemplates[section.kind].card;
  const change = (make: (now: Block[], at: number) => readonly Block[]) => () =>
    void changeText(id, (now) => {
      const place = placeOf(now, heading);
      return place === null ? null : (make(now, place) as Block[]);
    });
  return [
    {
      label: 'Move up',
      disabled: siblingOf(blocks, at, 'before') === undefined,
      onClick: change((now, at) => moveSection(now, at, siblingOf(now, at, 'before') ?? at)),
    },
    {
      label: 'Move down',
      disabled: siblingOf(blocks, at, 'after') === undefined,
      onClick: change((now, at) => {
        const next = siblingOf(now, at, 'after');
        return next === undefined ? now : moveSection(now, next, at);
      }),
    },
    {
      label: 'Make heading',
      hint: 'One level up',
      disabled: level === 1,
      onClick: change((now, at) => shiftSection(now, at, -1)),
    },
    {
      label: 'Make subheading',
      hint: 'One level down',
      disabled: level === 3,
      onClick: change((now, at) => shiftSection(now, at, 1)),
    },
    'separator',
    {
      label: 'Kind',
      items: [
        ...SECTION_KINDS.map((kind) => ({
          label: sectionTemplates[kind].label,
          checked: section?.kind === kind,
          onClick: () => setKind(id, text, kind),
        })),
        'separator' as const,
        { label: 'None', checked: !section, onClick: () => setKind(id, text, null) },
      ],
    },
    {
      label: 'Open its card',
      hidden: !cardOf(section),
      onClick: () => void useWindow.getState().openSheet(section!.card!),
    },
    {
      label: `Make ${section ? cardLabel(section.kind) : ''} card`,
      hint: 'Tied to this section: saving the note keeps it up to date',
      hidden: !card || !!cardOf(section),
      onClick: () => void makeCards(id, [text]),
    },
    'separator',
    {
      label: 'Delete section',
      hint: 'With its subheadings; Earlier versions can restore it',
      danger: true,
      onClick: change((now, at) => now.toSpliced(at, sectionEnd(now, at) - at)),
    },
  ];
}

const setKind = (id: string, heading: string, kind: SectionKind | null) =>
  void changeMeta(id, (meta) => {
    const { [heading]: section, ...others } = meta.sections ?? {};
    return { ...meta, sections: kind ? { ...others, [heading]: { ...section, kind } } : others };
  });
