import { Button, CheckBox, DialogFoot, LongList } from '@renderer/kit';
import { withCommas } from '@shared/basics/withCommas';
import { useState } from 'react';
import { KIND_WORDS } from './kinds';
import type { Taken } from './useImporting';

interface SameNamesStepProps {
  taken: readonly Taken[];
  /** Takes the new version of those with these keys. */
  importAll: (useNew: ReadonlySet<string>) => void;
  back: () => void;
}

/** For every name that is taken, the game master says which of the two is wanted. */
export function SameNamesStep({ taken, importAll, back }: SameNamesStepProps) {
  const [useNew, setUseNew] = useState<ReadonlySet<string>>(new Set());
  const toggle = (key: string, isNew: boolean) => {
    const next = new Set(useNew);
    if (isNew) next.add(key);
    else next.delete(key);
    setUseNew(next);
  };
  return (
    <div className="rb-say rb-names">
      <p>
        <b>Same names</b>: {withCommas(taken.length)}{' '}
        {taken.length === 1 ? 'entry has' : 'entries have'} a name you already have. Tick the ones
        where the new version should be used instead; the rest keep what you have, and the new one
        is left out.
      </p>
      <p className="btn-row">
        <Button onClick={() => setUseNew(new Set(taken.map(({ key }) => key)))}>Yes to all</Button>
        {/* Who presses Enter once more changes nothing. */}
        <Button autoFocus onClick={() => setUseNew(new Set())}>
          No to all
        </Button>
      </p>
      <div className="rb-list">
        <LongList label="Same names" items={taken} rowPx={40}>
          {({ key, name, kind, matches, cardId }) => (
            <li key={key}>
              <CheckBox
                checked={useNew.has(key)}
                title={cardId ? CARD_HINT : LIST_HINT}
                onChange={(isNew) => toggle(key, isNew)}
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
        <Button onClick={back}>Back</Button>
        {/* A double click on the button before this one decides nothing here. */}
        <Button look="main" onClick={({ detail }) => detail < 2 && importAll(useNew)}>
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
