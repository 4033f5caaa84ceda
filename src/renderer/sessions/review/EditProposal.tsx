import { Button, CheckBox, useOnce } from '@renderer/kit';
import { query } from '@renderer/store/useWindow';
import { upperFirst } from '@shared/basics/upperFirst';
import { type ActProposal, type KnowledgeProposal, TOLD_BY_REVIEW } from '@shared/sessions/review';
import type { KnowledgeField } from '@shared/store/cardTypes';
import type { WhatIfView } from '@shared/timeline/view';
import { Check } from 'lucide-react';
import { useId, useState } from 'react';
import { isUnsaved, useUnsaved } from '../unsaved';
import { decide } from './decide';

interface EditProps<Proposal> {
  proposal: Proposal;
  sessionId: string;
  onDone: () => void;
}

const OWN_WORDS = 'own-words';

/** How an act ended, and what that would change. */
export function EditOutcome({ proposal, sessionId, onDone }: EditProps<ActProposal>) {
  const { key, actId, outcomes } = proposal;
  const id = useId();
  // What the players did is in no list yet.
  const atFirst = isUnsaved(key) ? null : proposal.outcomeId;
  const [outcomeId, setOutcomeId] = useState(atFirst ?? OWN_WORDS);
  const ownWords = useUnsaved(key);
  const outcomeText = outcomeId === OWN_WORDS ? ownWords.typed.trim() : undefined;
  const canApprove = outcomeText !== '';
  const [whatIf, setWhatIf] = useState<WhatIfView | null>(null);
  const [approve, isBusy] = useOnce(async () => {
    const done = await decide(sessionId, {
      key,
      action: 'approve',
      ...(outcomeText ? { outcomeText } : { outcomeId }),
    });
    if (done === undefined) return;
    ownWords.forget();
    onDone();
  });
  const preview = async () => {
    const answer = await query('timeline:whatIf', { actId, outcomeId });
    if (answer) setWhatIf(answer);
  };
  // Another outcome may have been picked before the answer came.
  const shown = whatIf?.outcomeId === outcomeId ? whatIf : null;
  const label = outcomes.find((outcome) => outcome.id === outcomeId)?.label;
  return (
    <div className="edit">
      <label htmlFor={id}>It ended with</label>
      <select
        id={id}
        className="select"
        value={outcomeId}
        onChange={({ target }) => {
          setOutcomeId(target.value);
          setWhatIf(null);
        }}
      >
        {outcomes.map((outcome) => (
          <option key={outcome.id} value={outcome.id}>
            {outcome.label}
          </option>
        ))}
        <option value={OWN_WORDS}>In your own words…</option>
      </select>
      {outcomeId === OWN_WORDS && (
        <input
          className="input grow"
          aria-label="How it ended, in your own words"
          placeholder="They gave the ledger back"
          maxLength={200}
          autoFocus
          value={ownWords.typed}
          onChange={({ target }) => ownWords.type(target.value)}
          onKeyDown={({ key, nativeEvent }) =>
            key === 'Enter' && !nativeEvent.isComposing && canApprove && void approve()
          }
        />
      )}
      <Button icon={Check} disabled={!canApprove || isBusy} onClick={() => void approve()}>
        Approve this outcome
      </Button>
      {outcomeId !== OWN_WORDS && (
        <button type="button" className="word" onClick={() => void preview()}>
          Preview what-if
        </button>
      )}
      {shown && (
        <div className="foreseen" role="status">
          <b>What if it ended “{label}”</b>
          {shown.lines.length === 0 && <p>Nothing else would change.</p>}
          <ul>
            {shown.lines.map((line) => (
              <li key={line}>{line}</li>
            ))}
          </ul>
        </div>
      )}
    </div>
  );
}

/** What the party has learnt of somebody. */
export function EditKnowledge({ proposal, sessionId, onDone }: EditProps<KnowledgeProposal>) {
  const { key } = proposal;
  const [ticked, setTicked] = useState<readonly KnowledgeField[]>(proposal.fields);
  const [approve, isBusy] = useOnce(async () => {
    const fields = TOLD_BY_REVIEW.filter((field) => ticked.includes(field));
    const done = await decide(sessionId, { key, action: 'approve', fields });
    if (done !== undefined) onDone();
  });
  return (
    <div className="edit">
      <span>The party now knows:</span>
      {TOLD_BY_REVIEW.map((field) => (
        <CheckBox
          key={field}
          checked={ticked.includes(field)}
          onChange={(isOn) =>
            setTicked(isOn ? [...ticked, field] : ticked.filter((other) => other !== field))
          }
        >
          {upperFirst(field)}
        </CheckBox>
      ))}
      <Button icon={Check} disabled={ticked.length === 0 || isBusy} onClick={() => void approve()}>
        Approve
      </Button>
    </div>
  );
}
