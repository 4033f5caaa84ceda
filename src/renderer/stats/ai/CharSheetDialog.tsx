import { AiWait } from '@renderer/ai/AiSuggestion';
import { AskReceipt } from '@renderer/ai/AskReceipt';
import { useAsking } from '@renderer/ai/useAsking';
import { Button, CheckBox, Dialog, DialogFoot } from '@renderer/kit';
import { useAnswer } from '@renderer/store/useAnswer';
import { comparable } from '@shared/basics/nameRank';
import { BOOKS_FOLDER, isWithin, type NoteDocView } from '@shared/notes/noteDocs';
import { charSheetKey, MOST_SHEET_FILES, statsAiRequests } from '@shared/stats/aiRequests';
import { Sparkles } from 'lucide-react';
import { useState } from 'react';
import { CharSheetReview } from './CharSheetReview';

export interface CharSheetStart {
  /** The card that it is for; null: a new one, or the one that has its name. */
  entityId: string | null;
  /** The notes that are ticked at first. */
  docIds: readonly string[];
}

const KIND_WORDS: Partial<Record<NoteDocView['kind'], string>> = {
  picture: ' (picture)',
  pdf: ' (PDF)',
};

/** From so many files on, one looks for them by name. */
const MANY = 12;

/** Has an AI service read a player's character from notes files, and puts what is kept on a card. */
export function CharSheetDialog({
  entityId,
  docIds,
  onClose,
}: CharSheetStart & { onClose: () => void }) {
  const notes = useAnswer('notes:screen');
  const [ticked, setTicked] = useState(docIds);
  const [find, setFind] = useState('');
  const asking = useAsking(statsAiRequests, 'ai:charsheet', {
    key: charSheetKey(entityId, ticked),
    input: () => ({ docIds: [...ticked], entityId }),
    disabled: ticked.length === 0 || ticked.length > MOST_SHEET_FILES,
  });
  const title = 'Make a character card';
  if (asking.answer) {
    return (
      <Dialog open wide kind="fill-review" title={title} busy={asking.isBusy} onClose={onClose}>
        <CharSheetReview entityId={entityId} asking={asking} onClose={onClose} />
      </Dialog>
    );
  }
  if (!notes) return null;

  const files = notes.docs.filter(({ folder }) => !isWithin(folder, BOOKS_FOLDER));
  // Those it began with stay on top, wherever the list would have them.
  const isFirst = ({ id }: NoteDocView) => docIds.includes(id);
  const listed = [...files.filter(isFirst), ...files.filter((file) => !isFirst(file))];
  const words = comparable(find.trim());
  const shown = listed.filter(
    ({ id, title }) => ticked.includes(id) || comparable(title).includes(words),
  );
  return (
    <Dialog open kind="sheet-files" title={title} busy={asking.isBusy} onClose={onClose}>
      <p className="hint">
        The AI copies the sheet, a background or notes into a character card: numbers, attacks,
        spells, limited uses and traits. You choose what to keep. For pictures, the model must be
        one that can see them.
      </p>
      {files.length > MANY && (
        <input
          type="search"
          className="input"
          aria-label="Find a file"
          placeholder="Find a file"
          value={find}
          onChange={({ target }) => setFind(target.value)}
        />
      )}
      <fieldset className="sheet-files" disabled={asking.isBusy}>
        <legend className="field-label">Files with this character</legend>
        {shown.map(({ id, title, kind }) => (
          <CheckBox
            key={id}
            checked={ticked.includes(id)}
            onChange={(isTicked) =>
              setTicked(isTicked ? [...ticked, id] : ticked.filter((one) => one !== id))
            }
          >
            {title}
            {KIND_WORDS[kind]}
          </CheckBox>
        ))}
      </fieldset>
      {ticked.length > MOST_SHEET_FILES && (
        <p className="problem">At most {MOST_SHEET_FILES} files can be read together.</p>
      )}
      <AskReceipt what="all that the ticked files say" size={asking.size} />
      <AiWait asking={asking} />
      <DialogFoot left={<span className="hint">You choose what to keep.</span>}>
        <Button onClick={onClose}>Cancel</Button>
        <Button
          look="main"
          icon={Sparkles}
          disabled={asking.cannotAsk}
          onClick={() => void asking.ask()}
        >
          {asking.isBusy ? 'Reading…' : 'Read with AI'}
        </Button>
      </DialogFoot>
    </Dialog>
  );
}
