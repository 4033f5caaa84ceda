import { Button, CheckBox, DialogFoot, useOnce, WebAddressWarning } from '@renderer/kit';
import { act, query } from '@renderer/store/useWindow';
import { withCommas } from '@shared/basics/withCommas';
import type { ReadStatus } from '@shared/rulebooks/bookReads';
import { IMPORT_KINDS, type ImportKind } from '@shared/rulebooks/homebrewPack';
import type { ImportListEntry } from '@shared/rulebooks/importRequests';
import { spentWords } from '@shared/rulebooks/readCosts';
import { Fragment, memo, useState } from 'react';
import { BookCover } from '../BookCover';
import { EntryChecklist } from './EntryChecklist';
import { countOf, countTaken, KIND_HEADINGS, KIND_WORDS } from './kinds';
import { countTicked, leftOutOf, setTicked, tickOf, ticksOf, useLeftOut } from './leftOut';
import { ProgressStep } from './ProgressStep';
import { ReadBy, ReadEdge } from './ReadEdge';

interface KeepStepProps {
  files: readonly ImportListEntry[];
  onChoose: () => void;
}

const kindsOf = (file: ImportListEntry): ImportKind[] =>
  IMPORT_KINDS.filter((kind) => file[kind].length > 0);

/** What was read, entry by entry: the game master ticks what to keep. */
export function KeepStep({ files, onChoose }: KeepStepProps) {
  const leftOut = useLeftOut();
  const [open, setOpen] = useState<{ token: string; kind: ImportKind } | null>(null);
  const file = files.find(({ token }) => token === open?.token) ?? files[0]!;
  const kinds = kindsOf(file);
  const kind = open && kinds.includes(open.kind) ? open.kind : kinds[0];
  const total = countTicked(leftOut, files);
  const [importAll, isImporting] = useOnce(() =>
    act('homebrew:import', {
      files: files.map((one) => ({ token: one.token, ticks: ticksOf(leftOut, one) })),
    }),
  );
  const [leaveOut] = useOnce(() => act('homebrew:leaveOut', { token: file.token }));
  const [goOn] = useOnce(async () => {
    if (file.read) await query('homebrew:continue', { id: file.read });
  });
  const [discard] = useOnce(async () => {
    if (file.read) await act('homebrew:discard', { id: file.read });
  });
  if (isImporting) return <ProgressStep doing="Importing…" />;
  return (
    <>
      <FoundIn file={file} />
      <div className="rb-keep">
        <ul className="rb-kinds" aria-label="What was read">
          {files.map((one) => (
            <Fragment key={one.token}>
              {files.length > 1 && (
                <li className="rb-file">
                  <Button
                    look="link"
                    onClick={() => setOpen({ token: one.token, kind: 'monsters' })}
                  >
                    {one.name}
                  </Button>
                </li>
              )}
              {kindsOf(one).map((its) => {
                const places = [...one[its].keys()];
                const left = leftOutOf(leftOut, one, its);
                const isOpen = one === file && its === kind;
                return (
                  <li key={its} className={isOpen ? 'is-on' : undefined}>
                    <CheckBox
                      checked={tickOf(places, left)}
                      onChange={(isTicked) => setTicked(one, its, places, isTicked)}
                    >
                      <span className="sr">Take all: {KIND_HEADINGS[its]}</span>
                    </CheckBox>
                    <button
                      type="button"
                      aria-current={isOpen}
                      onClick={() => setOpen({ token: one.token, kind: its })}
                    >
                      {KIND_HEADINGS[its]}
                      <i>{countTaken(places.length, left.size)}</i>
                    </button>
                  </li>
                );
              })}
            </Fragment>
          ))}
        </ul>
        {kind && (
          <EntryChecklist
            key={`${file.token} ${kind}`}
            label={KIND_HEADINGS[kind]}
            entries={file[kind]}
            read={file.read}
            left={leftOutOf(leftOut, file, kind)}
            onTick={(places, isTicked) => setTicked(file, kind, places, isTicked)}
          />
        )}
      </div>
      <DialogFoot
        left={
          file.read ? (
            <Button
              look="danger"
              title={file.readBy?.spent ? 'AI already used is not refunded' : undefined}
              onClick={() => void discard()}
            >
              Discard
            </Button>
          ) : (
            <Button look="danger" onClick={() => void leaveOut()}>
              Leave this file out
            </Button>
          )
        }
      >
        {file.read && (
          <Button
            title="Save it here for 30 days to continue or import later"
            onClick={() => void leaveOut()}
          >
            Later
          </Button>
        )}
        {file.read && hasMore(file) && (
          <Button
            look={total > 0 ? undefined : 'main'}
            title="The AI reads the rest"
            onClick={() => void goOn()}
          >
            Continue
          </Button>
        )}
        <Button onClick={onChoose}>Choose files…</Button>
        <Button look="main" autoFocus disabled={total === 0} onClick={() => void importAll()}>
          {total > 0 ? `Import ${withCommas(total)}` : 'Import'}
        </Button>
      </DialogFoot>
    </>
  );
}

/** There are questions to an AI that it hasn't answered. */
const hasMore = ({ readBy }: ImportListEntry) => readBy !== null && readBy.step < readBy.steps;

function FoundIn({ file }: { file: ImportListEntry }) {
  const found = kindsOf(file).map((kind) => countOf(file[kind].length, KIND_WORDS[kind]));
  const { skipped, warnings, readBy } = file;
  const isAsked = readBy !== null && readBy.step > 0;
  const advice = adviceOn(file);
  return (
    <div className="rb-top on-table">
      <BookCover name={file.name}>{file.kind}</BookCover>
      <div>
        <h3>
          {file.name}
          {hasMore(file)
            ? `: ${withCommas(readBy!.step)} of ${withCommas(readBy!.steps)} read`
            : file.read && ' is read'}
          {isAsked && <span> for {spentWords(readBy.spent, readBy.unit)}</span>}
        </h3>
        {readBy && (
          <>
            <ReadEdge stripes={readBy.stripes} />
            <ReadBy status={readBy} />
          </>
        )}
        {hasMore(file) && <p className="problem">{whyNotAll(readBy!)}</p>}
        {found.length > 0 ? (
          <p role="status">
            Read {file.file} ({file.kind}): {found.join(', ')} found. Tick what to keep, then press
            Import.
          </p>
        ) : hasMore(file) ? null : (
          <p className="problem" role="status">
            Nothing could be read from {file.file}: it has no creatures, spells, items or rules that
            Corvane knows how to read. Nothing will be imported.
          </p>
        )}
        {advice && <p className="hint">{advice}</p>}
        {isAsked && <AddressWarning of={file} />}
        {skipped > 0 && (
          <p className="hint">
            {withCommas(skipped)} other {skipped === 1 ? 'entry' : 'entries'} (adventures, tables,
            vehicles…) left out.
          </p>
        )}
        {warnings.map((warning) => (
          <p key={warning} className="hint">
            {warning}
          </p>
        ))}
      </div>
    </div>
  );
}

const whyNotAll = ({ question, step }: ReadStatus): string =>
  question?.kind === 'limit'
    ? question.text
    : `Reading it was stopped${step > 0 ? '' : ' before the AI had answered'}. It can go on where it was.`;

/** A large book is looked through once. */
const AddressWarning = memo(WebAddressWarning);

function adviceOn(file: ImportListEntry): string {
  const { readBy } = file;
  const isAsked = readBy !== null && readBy.step > 0;
  const marked = IMPORT_KINDS.flatMap((kind) => file[kind].filter(({ how }) => how === 'you'));
  const free = readBy?.counts.free ?? 0;
  const whose = marked.length === 1 ? 'its' : 'their';
  return [
    free > 0 && `${withCommas(free)} read free and checked.`,
    marked.length > 0 &&
      `${withCommas(marked.length)} marked “check this”: ${whose} numbers don’t add up.`,
    marked.some(({ isAsPrinted }) => isAsPrinted) && 'Tick what you want as it is printed.',
    isAsked && marked.length === 0 && 'Check before you import: the AI can misread a number.',
    isAsked && 'Everything stays editable after.',
  ]
    .filter(Boolean)
    .join(' ');
}
