import { Button, Empty, ScreenFrame, ScreenHeader, useMenu } from '@renderer/kit';
import { openNoteHeading } from '@renderer/notes/openNoteHeading';
import { prepPlace } from '@renderer/store/prepPlace';
import { saveTypedTexts } from '@renderer/store/unsavedTexts';
import { useAnswer, useLastAnswer } from '@renderer/store/useAnswer';
import { act, say } from '@renderer/store/useWindow';
import type { PrepScreenView, PrepView } from '@shared/sessions/prep';
import { useRef } from 'react';
import { askSessionNumber } from '../askSessionNumber';
import { trackerPrep, useTrackerPrep } from '../record/trackerPrep';
import { PrepSheet } from './PrepSheet';
import { SheetPicker } from './SheetPicker';
import { prepTitle, saveAsNote, saveSheetAs, startSheet } from './sheets';

/** Everything for tonight, on one page. */
export function PrepScreen() {
  const view = useAnswer('prep:screen');
  return (
    <ScreenFrame>
      {view ? (
        <Prep view={view} />
      ) : (
        <>
          <ScreenHeader title="Session Prep" />
          <p className="prep-loading">Opening the prep sheet…</p>
        </>
      )}
    </ScreenFrame>
  );
}

function Prep({ view }: { view: PrepScreenView }) {
  const picked = prepPlace.use((place) => place.number);
  // The sheet stays where it was opened, whichever one a change here touches as well.
  const { current: first } = useRef(view.lastNumber);
  const number = picked ?? first;
  const answer = useAnswer('prep:view', { number });
  const prep = useLastAnswer(answer);
  if (prep === undefined) {
    return (
      <>
        <ScreenHeader title={prepTitle(number)} />
        <p className="prep-loading">Opening the prep sheet…</p>
      </>
    );
  }
  return (
    <>
      <ScreenHeader title={prepTitle(prep?.number ?? number, prep?.title)}>
        {prep && <SheetActions prep={prep} />}
      </ScreenHeader>
      {prep ? (
        <PrepSheet prep={prep} view={view} isLeaving={answer === undefined} />
      ) : (
        <NoSheet number={number} view={view} />
      )}
    </>
  );
}

function SheetActions({ prep }: { prep: PrepView }) {
  const { id, number, noteDocId } = prep;
  const save = async () => {
    if (await saveTypedTexts()) say(`Saved Session Prep ${number}.`);
  };
  const askNumber = () =>
    askSessionNumber({
      title: `Change the number of Session Prep ${number}`,
      label: 'Session Prep',
      number,
      onDone: async (next) => {
        const changed = await act('prep:update', { id, patch: { number: next } });
        if (changed === undefined) return undefined;
        prepPlace.set({ number: next });
        if (trackerPrep() === number) useTrackerPrep.getState().set(next);
        return changed;
      },
    });
  const more = useMenu('More', () => [
    {
      label: 'Save as new Session Prep…',
      hint: 'Copies this sheet to the next free Session Prep number. This one stays as it is.',
      onClick: () => void saveSheetAs(id),
    },
    {
      label: noteDocId ? 'Save to notes again' : 'Save as notes file',
      hint: 'Writes this sheet to Notes › Sessions as a Word file; saving again adds a new version of the same file',
      onClick: () => void saveAsNote(prep),
    },
    {
      label: 'Open in Notes',
      hidden: !noteDocId,
      onClick: () => openNoteHeading(noteDocId!, -1),
    },
    { label: 'Change its number…', onClick: askNumber },
    'separator',
    {
      label: 'Remove sheet',
      hint: 'Moves to History',
      danger: true,
      onClick: () => void act('prep:setStatus', { id, status: 'defunct' }),
    },
  ]);
  return (
    <>
      <Button
        look="bar"
        title="Saves now, including the field you are typing in (everything also saves as you go)"
        onClick={() => void save()}
      >
        Save
      </Button>
      <Button
        look="bar"
        aria-label="More"
        title="Save as new Session Prep or as notes file, remove sheet"
        {...more.button}
      >
        ⋯
      </Button>
      {more.menu}
    </>
  );
}

function NoSheet({ number, view }: { number: number; view: PrepScreenView }) {
  return (
    <main className="workspace" aria-label={`Session Prep ${number}`}>
      <section className="prep-none on-paper">
        <SheetPicker view={view} number={number} />
        <Empty
          emblem="emblem-quest"
          title={`No sheet for Session Prep ${number} yet`}
          actions={
            <Button look="main" onClick={() => void startSheet(number)}>
              Start Session Prep {number}
            </Button>
          }
        >
          A one-page sheet: how the session opens, the likely scenes, secrets and clues, the NPCs
          and loose threads, and after the session the recap and world bible updates. Everything on
          it shows in Session Tracker on the desk.
        </Empty>
      </section>
    </main>
  );
}
