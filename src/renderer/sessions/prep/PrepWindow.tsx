import { useAnswer } from '@renderer/store/useAnswer';
import { useWindow } from '@renderer/store/useWindow';
import type { PrepView } from '@shared/sessions/prep';
import { useEffect } from 'react';
import { NpcLine } from './lines/NpcLine';
import { useOpeningLines } from './openLine';
import { SheetTexts } from './PrepSheet';
import { PREP_SECTIONS, type PrepSection } from './prepSections';
import { SheetSection } from './sections/SheetSection';

interface PrepWindowProps {
  number: number;
  /** A section, or "npc:" and the id of a line. */
  part: string;
}

/** One part of a prep sheet in a window of its own. */
export function PrepWindow({ number, part }: PrepWindowProps) {
  const view = useAnswer('prep:screen');
  const prep = useAnswer('prep:view', { number });
  const title = `${prep ? partName(prep, part) : 'Session Prep'} · Session Prep ${number} · Corvane`;
  useEffect(() => {
    document.title = title;
  }, [title]);
  useOpeningLines();
  if (prep === null) {
    return (
      <p className="no-campaign">
        There is no Session Prep {number} any more: it is in History, or has another number.
      </p>
    );
  }
  if (!view || !prep) return <p className="no-campaign">Opening…</p>;
  const openCard = (id: string) => void useWindow.getState().openSheet(id);
  return (
    <SheetTexts prep={prep} view={view} onCard={openCard} isAlone>
      <main className="dw-win dw-alone prep-window on-paper" aria-label={partName(prep, part)}>
        {isSection(part) ? <SheetSection section={part} /> : <OneNpc prep={prep} part={part} />}
      </main>
    </SheetTexts>
  );
}

function OneNpc({ prep, part }: { prep: PrepView; part: string }) {
  const people = prep.items.filter(({ kind }) => kind === 'npc');
  const at = people.findIndex(({ id }) => part === `npc:${id}`);
  const line = people[at];
  if (!line) return <p className="hint">This NPC is no longer on the prep sheet.</p>;
  return (
    <ul className="prep-people">
      <NpcLine line={line} at={at} count={people.length} staysOpen />
    </ul>
  );
}

const isSection = (part: string): part is PrepSection => Object.hasOwn(PREP_SECTIONS, part);

function partName({ items }: PrepView, part: string): string {
  if (isSection(part)) return PREP_SECTIONS[part].name;
  if (!part.startsWith('npc:')) return 'Session Prep';
  const line = items.find(({ id }) => part === `npc:${id}`);
  return line?.entityName || line?.title || 'NPC';
}
