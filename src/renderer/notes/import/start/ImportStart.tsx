import { Button, Icon } from '@renderer/kit';
import { IS_WEB } from '@renderer/store/site';
import { query } from '@renderer/store/useWindow';
import { counted } from '@shared/basics/counted';
import { FilePlus2 } from 'lucide-react';
import { droppedPaths } from '../../droppedPaths';
import { useFileDrop } from '../../useFileDrop';
import { BasisMark } from '../review/BasisMark';
import { EarlierImports } from './EarlierImports';
import { FileSheet } from './FileSheet';
import { ReadThem } from './ReadThem';
import { useChosenFiles } from './useChosenFiles';

/** The files lie on the table; what reading them costs stands beside the step. */
export function ImportStart() {
  const chosen = useChosenFiles();
  const fileDrop = useFileDrop((files) => void droppedPaths(files).then(chosen.add));
  const choose = async () => {
    await chosen.add((await query('import:chooseFiles')) ?? []);
  };
  return (
    <main className="import-start" aria-label="Import notes" {...fileDrop}>
      <ul
        className="import-sheets"
        data-empty={chosen.files.length === 0 || undefined}
        aria-label="Files"
      >
        {chosen.files.map((file) => (
          <FileSheet key={file.path} file={file} {...chosen} />
        ))}
        <li className="import-more">
          <Icon icon={FilePlus2} size={34} />
          <b>Drop your notes here</b>
          <p>
            {chosen.looking > 0
              ? `Looking into ${counted(chosen.looking, 'file')}…`
              : `Word, PDF, text, or a photo of whatever you wrote it on. They are read ${IS_WEB ? 'by Corvane' : 'on this computer'}; only what you send goes to an AI.`}
          </p>
          <Button onClick={() => void choose()}>Choose files…</Button>
        </li>
      </ul>
      <aside className="import-side on-paper" aria-label="Read them">
        <ReadThem {...chosen} />
        <EarlierImports />
        {chosen.files.length === 0 && <HowItWorks />}
        <p className="promise">Nothing becomes a card until you have seen it.</p>
      </aside>
    </main>
  );
}

function HowItWorks() {
  return (
    <section className="import-how">
      <h2 className="section">How it works</h2>
      <ul>
        <li>
          The AI service reads your notes and proposes cards: people, places, factions, quests,
          clues, items and storylines.
        </li>
        <li>
          <BasisMark basis="inferred" /> marks what your notes only hint at.
        </li>
        <li>
          Where you have such a card already, the two can be merged: you say which fields are
          replaced.
        </li>
      </ul>
    </section>
  );
}
