import { Button } from '@renderer/kit';
import { openNotesImport } from '@renderer/notes/import/openImport';
import { finishGuide } from './finishGuide';
import { Way, Ways } from './Ways';

/** What is written already, or a first card. */
export function NotesStep() {
  return (
    <Ways lead="You can import your own notes, or start fresh here." foot={null}>
      <Way
        title="Import my notes"
        picture="notes"
        isMain
        button={
          <Button look="main" onClick={() => void finishGuide('import').then(openNotesImport)}>
            Import notes…
          </Button>
        }
      >
        <p>
          Add text files, PDFs, or photos of your notes. An AI service you choose reads them and
          proposes cards: people, places, factions, quests, storylines and how they connect. Without
          one, they are kept as they are.
        </p>
      </Way>
      <Way
        title="Start on the board"
        picture="board"
        button={<Button onClick={() => void finishGuide('board')}>Open the board</Button>}
      >
        <p>
          An empty board. Add people and places, and link whoever has something to do with whom.
        </p>
      </Way>
      <Way
        title="Go to the desk"
        picture="desk"
        button={<Button onClick={() => void finishGuide('desk')}>Go to the desk</Button>}
      >
        <p>Your DM screen: party, map, rules and notes, laid out as you like them.</p>
      </Way>
    </Ways>
  );
}
