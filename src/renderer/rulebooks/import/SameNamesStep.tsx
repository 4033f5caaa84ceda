import { Button, CheckBox, DialogFoot, LongList, useOnce } from '@renderer/kit';
import { act } from '@renderer/store/useWindow';
import { withCommas } from '@shared/basics/withCommas';
import type { TakenName } from '@shared/rulebooks/importRequests';
import { useState } from 'react';
import { KIND_WORDS } from './kinds';
import { ProgressStep } from './ProgressStep';

/** For every name that is taken, the game master says which of the two is wanted. */
export function SameNamesStep({ taken }: { taken: readonly TakenName[] }) {
  /** By their places. */
  const [useNew, setUseNew] = useState<ReadonlySet<number>>(new Set());
  const toggle = (place: number, isNew: boolean) => {
    const next = new Set(useNew);
    if (isNew) next.add(place);
    else next.delete(place);
    setUseNew(next);
  };
  const [settle, isImporting] = useOnce((useNew: number[] | null) =>
    act('homebrew:settleNames', { useNew }),
  );
  if (isImporting) return <ProgressStep doing="Importing…" />;
  return (
    <div className="rb-say rb-names">
      <p>
        <b>Same names</b>: {withCommas(taken.length)}{' '}
        {taken.length === 1 ? 'entry has' : 'entries have'} a name you already have. Tick the ones
        where the new version should be used instead; the rest keep what you have, and the new one
        is left out.
      </p>
      <p className="btn-row">
        <Button onClick={() => setUseNew(new Set(taken.keys()))}>Yes to all</Button>
        {/* Who presses Enter once more changes nothing. */}
        <Button autoFocus onClick={() => setUseNew(new Set())}>
          No to all
        </Button>
      </p>
      <div className="rb-list">
        <LongList label="Same names" items={[...taken.entries()]} rowPx={40}>
          {([place, { name, kind, matches, cardId }]) => (
            <li key={place}>
              <CheckBox
                checked={useNew.has(place)}
                title={cardId ? CARD_HINT : LIST_HINT}
                onChange={(isNew) => toggle(place, isNew)}
              >
                <b>{name}</b>
                <span className="muted">
                  {KIND_WORDS[kind]} · you have: {matches.join(', ')}
                </span>
              </CheckBox>
            </li>
          )}
        </LongList>
      </div>
      <DialogFoot>
        <Button onClick={() => void settle(null)}>Back</Button>
        {/* A double click on the button before this one decides nothing here. */}
        <Button look="main" onClick={({ detail }) => detail < 2 && void settle([...useNew])}>
          Import
        </Button>
      </DialogFoot>
    </div>
  );
}

const CARD_HINT =
  'The card keeps its place; its stat block or text becomes the new one (its old actions go to History).';
const LIST_HINT =
  'The new one is used in every list, the spell picker and suggestions; turning the book off brings the old one back.';
