import { Button, useOnce } from '@renderer/kit';
import { callChannel } from '@renderer/store/callChannel';
import { useBoard } from '@renderer/store/useBoard';
import { withCommas } from '@shared/basics/withCommas';
import type { EncounterView } from '@shared/combat/encounters';
import { type EncounterSuggestion, MOST_WORDS } from '@shared/combat/suggestRequests';
import { type FormEvent, useId, useState } from 'react';

/** Proposes creatures of the rules that the party can take, by words or to suit the place. */
export function EncounterSrdSuggest({ encounter }: { encounter: EncounterView }) {
  const id = useId();
  const [words, setWords] = useState('');
  const [suggested, setFound] = useState<EncounterSuggestion | null>(null);
  const [problem, setProblem] = useState<string | null>(null);
  const { id: encounterId, target: difficulty, locationId, locationName } = encounter;
  // What was meant for another difficulty is none for this one.
  const found = suggested?.difficulty === difficulty ? suggested : null;

  const [suggest] = useOnce(async () => {
    setProblem(null);
    try {
      const ask = { difficulty, creatureType: words.trim() || undefined, locationId };
      const answer = await callChannel('encounter:suggest', ask);
      setFound(answer?.note ? null : answer);
      setProblem(answer ? (answer.note ?? null) : 'No SRD monsters fit that budget.');
    } catch (error) {
      setProblem((error as Error).message);
    }
  });
  const [add, isAdding] = useOnce(async ({ groups }: EncounterSuggestion) => {
    const creatures = groups.map(({ key, count }) => ({ key, count }));
    const { act } = useBoard.getState();
    const added = await act('encounter:addSrd', { encounterId, groups: creatures });
    if (added !== undefined) setFound(null);
  });
  const onSubmit = (event: FormEvent) => {
    event.preventDefault();
    void suggest();
  };
  return (
    <form className="field" data-nothing-lost onSubmit={onSubmit}>
      <label htmlFor={id}>Suggest from the SRD for {difficulty}</label>
      <div className="row">
        <input
          id={id}
          type="search"
          className="input"
          placeholder="Anything: undead, swim, fire, goblin…"
          title={`Empty = a themed group for ${locationName ?? 'this place'}; words = monsters whose stat block mentions them.`}
          autoComplete="off"
          maxLength={MOST_WORDS}
          value={words}
          onChange={({ target }) => setWords(target.value)}
        />
        <Button submit>{found ? 'Again' : 'Suggest'}</Button>
      </div>
      <div role="status">
        {problem && <p className="hint">{problem}</p>}
        {found && (
          <div className="srd-suggested">
            <p>
              {found.groups
                .map(({ count, name, cr }) => `${count} × ${name} (CR ${cr})`)
                .join(', ')}
              {` · ${withCommas(found.totalXp)} of ${withCommas(found.budget)} XP`}
            </p>
            <Button look="main" disabled={isAdding} onClick={() => void add(found)}>
              Add these
            </Button>
          </div>
        )}
      </div>
    </form>
  );
}
