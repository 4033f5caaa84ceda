import { Button, Icon, IconButton, Segments } from '@renderer/kit';
import { openCharSheet } from '@renderer/stats/ai/openCharSheet';
import { runJob } from '@renderer/store/jobs';
import { say, useWindow } from '@renderer/store/useWindow';
import { counted } from '@shared/basics/counted';
import { FileText, Image, X } from 'lucide-react';
import type { ChosenFile, ChosenFiles } from './useChosenFiles';

interface FileSheetProps extends Pick<ChosenFiles, 'remove' | 'decide'> {
  file: ChosenFile;
}

const KINDS = { word: 'Word', pdf: 'PDF', text: 'Text', picture: 'Picture', unknown: '' };

/** A chosen file, as a sheet on the table: what it holds, and what has to be decided about it. */
export function FileSheet({ file, remove, decide }: FileSheetProps) {
  const { path, name, kind, opening, picture, warnings, error, aiLines } = file;
  const isSheet = error === null && file.sheet;
  return (
    <li className="import-file on-paper">
      <header>
        <Icon icon={kind === 'picture' ? Image : FileText} size={22} />
        <div>
          <b>{name}</b>
          <span className={error ? 'problem' : undefined}>{error ?? contentsOf(file)}</span>
        </div>
        <IconButton icon={X} label={`Remove ${name}`} title="Remove" onClick={() => remove(path)} />
      </header>
      {picture ? <img src={picture} alt={name} /> : <Scrawl text={opening} />}
      {warnings.map((warning) => (
        <p key={warning} className="problem">
          {warning}
        </p>
      ))}
      {aiLines.length > 0 && <AiLines file={file} decide={decide} />}
      {isSheet && <SheetChoice file={file} remove={remove} decide={decide} />}
    </li>
  );
}

function contentsOf({ kind, parts, chars, sheet, asNotes }: ChosenFile): string {
  if (sheet && !asNotes) return 'A character sheet';
  const length = chars < 1000 ? `${chars}` : `${Math.round(chars / 1000)}k`;
  return [KINDS[kind], counted(parts, 'part'), chars > 0 && `${length} characters`]
    .filter(Boolean)
    .join(', ');
}

const MOST_LINES = 8;

function AiLines({ file, decide }: Pick<FileSheetProps, 'file' | 'decide'>) {
  const { aiLines, keepAi, path } = file;
  const one = aiLines.length === 1;
  return (
    <div className="import-ask">
      <p
        className="careful"
        title="A file can hide orders for the AI in its text. Use only files you trust."
      >
        Reads like an order to an AI:
      </p>
      <ul>
        {aiLines.slice(0, MOST_LINES).map(({ line, where }, at) => (
          // biome-ignore lint/suspicious/noArrayIndexKey: the same line can stand there twice
          <li key={at} title={where}>
            “{line}”
          </li>
        ))}
      </ul>
      {aiLines.length > MOST_LINES && (
        <p className="hint">and {aiLines.length - MOST_LINES} more</p>
      )}
      <Segments
        label="These lines"
        value={keepAi ? 'keep' : 'leave'}
        choices={[
          { value: 'leave', label: one ? 'Leave it out' : 'Leave them out' },
          { value: 'keep', label: one ? 'Keep it' : 'Keep them' },
        ]}
        onChange={(value) => decide(path, { keepAi: value === 'keep' })}
      />
    </div>
  );
}

function SheetChoice({ file, remove, decide }: FileSheetProps) {
  const { path, asNotes } = file;
  const create = async () => {
    const imported = await runJob('notes:import', { paths: [path] });
    if (!imported) return;
    const { refresh } = useWindow.getState();
    if (imported.refused.length > 0) say(imported.refused.join(' '), true);
    if (imported.ids.length === 0) return;
    remove(path);
    await refresh();
    openCharSheet({ entityId: null, docIds: imported.ids });
  };
  return (
    <div className="import-ask">
      {!asNotes && <p>Scores, skills, attacks and spells can go straight onto a card.</p>}
      <div className="btn-row">
        {asNotes ? (
          <Button look="link" onClick={() => decide(path, { asNotes: false })}>
            Create a character card instead
          </Button>
        ) : (
          <>
            <Button onClick={() => void create()}>Create a character card…</Button>
            <Button look="link" onClick={() => decide(path, { asNotes: true })}>
              Read as notes instead
            </Button>
          </>
        )}
      </div>
    </div>
  );
}

const LINE_CHARS = 46;
const LINES = 18;
const WIDTH = 240;
const STEP = 13;

/** How a text looks from too far away to read it. */
function Scrawl({ text }: { text: string }) {
  const lines = text.split('\n').flatMap((line) => {
    const words = line.trim();
    const rows = Math.max(1, Math.ceil(words.length / LINE_CHARS));
    return Array.from({ length: rows }, (_, row) => ({
      part: Math.min(1, (words.length - row * LINE_CHARS) / LINE_CHARS),
      isTitle: rows === 1 && words.length < LINE_CHARS / 2 && !/[.,;!?]$/.test(words),
    }));
  });
  const shown = lines.filter(({ part }) => part > 0).slice(0, LINES);
  return (
    <svg
      className="scrawl"
      viewBox={`0 0 ${WIDTH} ${LINES * STEP}`}
      preserveAspectRatio="xMinYMin"
      aria-hidden="true"
    >
      {shown.map(({ part, isTitle }, at) => (
        <rect
          // biome-ignore lint/suspicious/noArrayIndexKey: the lines never change places
          key={at}
          y={at * STEP + 3}
          width={Math.max(12, part * WIDTH)}
          height={isTitle ? 5.5 : 3}
          rx={1.5}
          opacity={isTitle ? 0.5 : 0.24}
        />
      ))}
    </svg>
  );
}
