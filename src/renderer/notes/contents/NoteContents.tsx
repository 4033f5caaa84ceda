import { askName, Button, useMenu } from '@renderer/kit';
import { say, useWindow } from '@renderer/store/useWindow';
import type { Block } from '@shared/notes/blocks';
import { type NoteDocView, SECTION_KINDS, type SectionKind } from '@shared/notes/noteDocs';
import {
  headingIndexes,
  headingLevel,
  keyAt,
  moveSection,
  nextChapter,
  ownSection,
  sectionEnd,
  sectionKey,
} from '@shared/notes/sections';
import {
  bookTemplate,
  MODULE_PARTS,
  type ModulePart,
  sectionBlocks,
  sectionTemplates,
} from '@shared/notes/sectionTemplates';
import { type DragEvent, useEffect, useMemo, useRef, useState } from 'react';
import { changeText } from '../changeNote';
import { openDoc } from '../library/useOpenNotes';
import {
  askToMakeCards,
  cardOf,
  makeCards,
  placeOf,
  type ShownHeading,
  sectionsWithoutCard,
} from './changeSections';
import { sectionMenu } from './sectionMenu';
import { useHeadingInView } from './useHeadingInView';

interface NoteContentsProps {
  doc: NoteDocView;
  blocks: readonly Block[];
  /** The page is being written on: its words come first. */
  isWriting: boolean;
}

type Level = 1 | 2 | 3;

/** What is in a note, by its headings. Its sections can be moved, added and made into cards. */
export function NoteContents({ doc, blocks, isWriting }: NoteContentsProps) {
  const { id, meta } = doc;
  const list = useRef<HTMLUListElement>(null);
  const headings = useMemo(
    () =>
      headingIndexes(blocks).map((at, number) => ({
        number,
        text: keyAt(blocks, at),
        level: headingLevel(blocks[at]) as Level,
      })),
    [blocks],
  );
  const [picked, pick] = useState<ShownHeading | null>(null);
  const selected = headings.find(
    ({ number, text }) => number === picked?.number && text === picked.text,
  );
  /** What was put in is shown as soon as the page has it. */
  const added = useRef(false);
  useEffect(() => {
    if (!selected || !added.current) return;
    added.current = false;
    openDoc(id, { heading: selected.number });
  }, [id, selected]);
  const inView = useHeadingInView(list, headings.length);
  const drag = useSectionDrag(id, isWriting);

  /** Puts blocks after the selected section, or at the end. */
  const insert = (made: (blocks: Block[]) => Block[], kind?: SectionKind) => {
    let number = 0;
    let heading = '';
    const change = (now: Block[]) => {
      const from = selected ? placeOf(now, selected) : null;
      if (selected && from === null) return null;
      const at = from === null ? now.length : sectionEnd(now, from);
      const added = made(now);
      number = headingIndexes(now.slice(0, at)).length;
      heading = keyAt(added, 0);
      return now.toSpliced(at, 0, ...added);
    };
    return changeText(id, change, {
      section: kind && { heading: newName.current, kind },
    }).then((isDone) => {
      if (isDone) {
        pick({ number, text: heading });
        added.current = true;
      }
      return isDone;
    });
  };
  const newName = useRef('');

  const askHeading = (title: string, level: Level) =>
    askName({
      title,
      label: 'Heading',
      value: '',
      onDone: (text) => insert(() => [{ kind: `h${level}`, runs: [{ text }] }]),
    });
  const askSection = (kind: SectionKind) => {
    const { label, card } = sectionTemplates[kind];
    const level = selected ? Math.min(3, selected.level + 1) : 2;
    askName({
      title: `New ${label === 'NPC' ? label : label.toLowerCase()}`,
      label: 'Name',
      value: '',
      onDone: async (name) => {
        const heading = sectionKey(name);
        if (headings.some(({ text }) => text === heading)) {
          const told = `There is a section called ${heading} already. Cards follow sections by their names.`;
          return say(told, true);
        }
        newName.current = heading;
        const isDone = await insert(() => sectionBlocks(kind, name, `h${level as Level}`), kind);
        if (isDone && card) askToMakeCards(id, [{ heading, kind }], true);
        return isDone;
      },
    });
  };
  const kinds = useMenu('Section', () =>
    SECTION_KINDS.map((kind) => ({
      label: sectionTemplates[kind].label,
      onClick: () => askSection(kind),
    })),
  );
  const parts = useMenu('Template', () =>
    (Object.keys(MODULE_PARTS) as ModulePart[]).map((part) => ({
      label: MODULE_PARTS[part],
      onClick: () => void insert((now) => bookTemplate(part, nextChapter(now))),
    })),
  );
  const cards = useWindow((s) => s.wordLinks?.cards);
  // biome-ignore lint/correctness/useExhaustiveDependencies: a card can have gone since
  const open = useMemo(
    () => sectionsWithoutCard(blocks, meta.sections),
    [blocks, meta.sections, cards],
  );

  return (
    <>
      {isWriting && <p className="hint">✓ Save the page first to change the contents here.</p>}
      {headings.length === 0 && !isWriting && (
        <>
          <p>No headings yet. Click ✎ to Edit, or ▾ to File</p>
          <p className="hint">
            ✎ Edit lets you add headings by hand, and File ▾ › Find headings creates headings here
            from the note’s text. + Heading, + Section and Template add them here.
          </p>
        </>
      )}
      <ul className="note-contents" ref={list} aria-label="Contents">
        {headings.map((heading) => (
          <ContentsRow
            key={`${heading.number} ${heading.text}`}
            doc={doc}
            blocks={blocks}
            heading={heading}
            isSelected={heading === selected}
            isInView={heading.number === inView}
            isWriting={isWriting}
            onSelect={() => pick(heading)}
            drag={drag.row(heading)}
          />
        ))}
        {drag.isOn && (
          <li className="drop-last" {...drag.end}>
            Drop here for the end
          </li>
        )}
      </ul>
      <div className="contents-tools" role="toolbar" aria-label="Contents tools">
        <Button
          look="bar"
          title="Adds a heading after the one you selected last (or at the end)"
          disabled={isWriting}
          onClick={() => askHeading('New heading', selected?.level ?? 1)}
        >
          + Heading
        </Button>
        <Button
          look="bar"
          title="Adds a subheading under the one you selected last"
          disabled={isWriting}
          onClick={() =>
            askHeading('New subheading', selected ? (Math.min(3, selected.level + 1) as Level) : 2)
          }
        >
          + Subheading
        </Button>
        <Button
          look="bar"
          title="Adds a typed section with its subheadings and prompts to fill in"
          disabled={isWriting}
          {...kinds.button}
        >
          + Section ▾
        </Button>
        {kinds.menu}
        <Button
          look="bar"
          title="Adds the campaign book, or one part of it, with its headings and prompts"
          disabled={isWriting}
          {...parts.button}
        >
          Template ▾
        </Button>
        {parts.menu}
        {open.length > 0 && (
          <Button
            look="bar"
            title={`Create a card for each typed section without one (${open.map(({ heading }) => heading).join(', ')})`}
            disabled={isWriting}
            onClick={() =>
              void makeCards(
                id,
                open.map(({ heading }) => heading),
              )
            }
          >
            Make cards ({open.length})
          </Button>
        )}
      </div>
    </>
  );
}

interface ContentsRowProps {
  doc: NoteDocView;
  blocks: readonly Block[];
  heading: ShownHeading & { level: Level };
  isSelected: boolean;
  isInView: boolean;
  isWriting: boolean;
  onSelect: () => void;
  drag: ReturnType<ReturnType<typeof useSectionDrag>['row']>;
}

function ContentsRow({
  doc,
  blocks,
  heading,
  isSelected,
  isInView,
  isWriting,
  onSelect,
  drag,
}: ContentsRowProps) {
  const { number, text, level } = heading;
  const section = ownSection(doc.meta.sections, text);
  const label = section && sectionTemplates[section.kind].label;
  const more = useMenu(`More for ${text}`, () => sectionMenu(doc, blocks, heading));
  return (
    <li
      data-level={level}
      data-selected={isSelected || undefined}
      data-in-view={isInView || undefined}
      {...drag.target}
    >
      {!isWriting && (
        <span
          className="section-grip"
          title="Drag to move this section (its subheadings come with it)"
          aria-hidden="true"
          {...drag.grip}
        >
          ⋮⋮
        </span>
      )}
      <button
        type="button"
        title={text}
        aria-current={isInView || undefined}
        onClick={() => {
          onSelect();
          openDoc(doc.id, { heading: number });
        }}
      >
        {text}
      </button>
      {label && (
        <small title={cardOf(section) ? `${label}, with its card` : label}>
          {label}
          {cardOf(section) && ' ✓'}
        </small>
      )}
      <Button
        look="bar"
        aria-label={`More for ${text}`}
        disabled={isWriting}
        {...more.button}
        onClick={() => {
          onSelect();
          more.button.onClick();
        }}
      >
        ⋯
      </Button>
      {more.menu}
    </li>
  );
}

/** Moves a section by its grip: before another heading, or to the end. */
function useSectionDrag(id: string, isWriting: boolean) {
  const [dragged, setDragged] = useState<ShownHeading | null>(null);
  const [over, setOver] = useState<number | null>(null);
  const stop = () => {
    setDragged(null);
    setOver(null);
  };
  const dropBefore = (target: ShownHeading | null) => {
    if (!dragged) return;
    const change = (now: Block[]) => {
      const from = placeOf(now, dragged);
      const to = target ? placeOf(now, target) : now.length;
      return from === null || to === null ? null : (moveSection(now, from, to) as Block[]);
    };
    stop();
    void changeText(id, change);
  };
  const place = (number: number, target: ShownHeading | null) => ({
    'data-drop': over === number || undefined,
    onDragOver: (event: DragEvent) => {
      if (!dragged) return;
      event.preventDefault();
      setOver(number);
    },
    onDrop: (event: DragEvent) => {
      event.preventDefault();
      dropBefore(target);
    },
  });
  return {
    isOn: dragged !== null,
    end: place(-1, null),
    row: (heading: ShownHeading) => ({
      target: place(heading.number, heading),
      grip: {
        draggable: !isWriting,
        onDragStart: ({ dataTransfer }: DragEvent) => {
          dataTransfer.setData('text/plain', heading.text);
          dataTransfer.effectAllowed = 'move';
          // What is dragged is drawn first: a row that appears now would end it.
          setTimeout(() => setDragged(heading));
        },
        onDragEnd: stop,
      },
    }),
  };
}
