import { Button, useOnce } from '@renderer/kit';
import { callChannel } from '@renderer/store/callChannel';
import { act } from '@renderer/store/useWindow';
import { withCommas } from '@shared/basics/withCommas';
import type { Difficulty } from '@shared/combat/budgets';
import type { EncounterView } from '@shared/combat/encounters';
import { type EncounterSuggestion, MOST_WORDS } from '@shared/combat/suggestRequests';
import { type FormEvent, useId, useState } from 'react';

interface Answered {
  difficulty?: Difficulty;
  found?: EncounterSuggestion;
  /** Why there is none. */
  problem?: string;
}
const NOTHING: Answered = {};

/** Proposes creatures of the rules that the party can take, by words or to suit the place. */
export function EncounterSrdSuggest({ encounter }: { encounter: EncounterView }) {
  const id = useId();
  const [words, setWords] = useState('');
  const [answered, setAnswered] = useState<Answered>(NOTHING);
  const { id: encounterId, target: difficulty, locationId, locationName } = encounter;
  // What was meant for another difficulty is none for this one.
  const { found, problem } = answered.difficulty === difficulty ? answered : NOTHING;

  const [suggest] = useOnce(async () => {
    try {
      const ask = { difficulty, creatureType: words.trim() || undefined, locationId };
      const answer = await callChannel('encounter:suggest', ask);
      const problem = answer ? answer.note : 'No monster in the rules fits this difficulty.';
      setAnswered({ difficulty, ...(problem ? { problem } : { found: answer! }) });
    } catch (error) {
      setAnswered({ difficulty, problem: (error as Error).message });
    }
  });
  const [add, isAdding] = useOnce(async ({ groups }: EncounterSuggestion) => {
    const creatures = groups.map(({ key, count }) => ({ key, count }));
    const added = await act('encounter:addSrd', { encounterId, groups: creatures });
    if (added !== undefined) setAnswered(NOTHING);
  });
  const onSubmit = (event: FormEvent) => {
    event.preventDefault();
    void suggest();
  };
  return (
    <form className="field" data-nothing-lost onSubmit={onSubmit}>
      <label htmlFor={id}>Suggest from the rules for {difficulty}</label>
      <div className="row">
        <input
          id={id}
          type="search"
          className="input"
          placeholder="Anything: undead, swim, fire, goblin…"
          title={`Left empty, it finds a group that suits ${locationName ?? 'this place'}. With words, it finds monsters whose stat block has them.`}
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
