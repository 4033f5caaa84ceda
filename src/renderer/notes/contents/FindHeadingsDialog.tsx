import { Button, CheckBox, Dialog, DialogFoot, useOnce } from '@renderer/kit';
import { counted } from '@shared/basics/counted';
import type { HeadingGuess } from '@shared/notes/findHeadings';
import type { NoteHeading } from '@shared/notes/noteLines';
import { useState } from 'react';

const LEVELS: { value: NoteHeading['level']; label: string }[] = [
  { value: 'h1', label: 'Title' },
  { value: 'h2', label: 'Heading' },
  { value: 'h3', label: 'Subheading' },
];

interface FindHeadingsDialogProps {
  found: readonly HeadingGuess[];
  /** Answers `undefined` when it failed. */
  onMake: (chosen: HeadingGuess[]) => Promise<unknown>;
  onClose: () => void;
}

/** Lines that read like headings, to make them such. */
export function FindHeadingsDialog({ found, onMake, onClose }: FindHeadingsDialogProps) {
  const [lines, setLines] = useState(() => found.map((guess) => ({ guess, isTicked: true })));
  const chosen = lines.filter(({ isTicked }) => isTicked).map(({ guess }) => guess);
  const [make, isBusy] = useOnce(async () => {
    if ((await onMake(chosen)) !== undefined) onClose();
  });
  const change = (at: number, patch: Partial<(typeof lines)[number]>) =>
    setLines(lines.with(at, { ...lines[at]!, ...patch }));
  return (
    <Dialog open title="Find headings" kind="find-headings" onClose={onClose}>
      {found.length === 0 ? (
        <p>
          No lines that look like headings. Make headings yourself with ✎ Edit and the Title,
          Heading and Subheading buttons.
        </p>
      ) : (
        <p>
          These lines look like headings. Untick any that are not, or change the level. Nothing
          changes until you click Make headings.
        </p>
      )}
      <ul className="found-headings">
        {lines.map(({ guess, isTicked }, at) => (
          <li key={`${guess.at} ${guess.line}`}>
            <CheckBox checked={isTicked} onChange={(isTicked) => change(at, { isTicked })}>
              {guess.text}
            </CheckBox>
            <select
              className="select"
              aria-label={`Level for ${guess.text}`}
              value={guess.level}
              disabled={!isTicked}
              onChange={({ target }) =>
                change(at, { guess: { ...guess, level: target.value as HeadingGuess['level'] } })
              }
            >
              {LEVELS.map(({ value, label }) => (
                <option key={value} value={value}>
                  {label}
                </option>
              ))}
            </select>
          </li>
        ))}
      </ul>
      <DialogFoot>
        <Button onClick={onClose}>Cancel</Button>
        {found.length > 0 && (
          <Button look="main" disabled={chosen.length === 0 || isBusy} onClick={() => void make()}>
            Make {counted(chosen.length, 'heading')}
          </Button>
        )}
      </DialogFoot>
    </Dialog>
  );
}
