import { Icon } from '@renderer/kit';
import { amountIn, hitIn } from '@shared/combat/fight/amounts';
import { type DamagePart, damageOf, type Hit, halfOf } from '@shared/combat/fight/damage';
import type { CombatantInfo } from '@shared/combat/fight/fightView';
import { resistancesLeft } from '@shared/combat/fight/legendaryResistance';
import { type OwedSave, owedSaves } from '@shared/combat/fight/owedSaves';
import type { Combatant } from '@shared/combat/fight/state';
import { Check, X } from 'lucide-react';
import type { MouseEvent } from 'react';
import { changeFight } from './changeFight';
import { typeAmount, usePicks } from './picks';

const ROLLED = ['Made', 'Failed'] as const;
const NO_STRIKES: readonly OwedSave[] = [];

interface OwedSavesProps {
  one: Combatant;
  card?: CombatantInfo;
  /** What strikes it where it is. */
  strikes?: readonly OwedSave[];
  /** In place of all that it owes itself. */
  own?: readonly OwedSave[];
  /** In a row there is room for one, and for signs only: the next comes up after it. */
  isShort?: boolean;
}

/** The saves that somebody has to roll now, with a press for how each went. */
export function OwedSaves({
  one,
  card,
  strikes = NO_STRIKES,
  own = owedSaves(one),
  isShort,
}: OwedSavesProps) {
  const owed = [...own, ...strikes];
  const resists = resistancesLeft(one, card);
  return (isShort ? owed.slice(0, 1) : owed).map((save, at) => (
    <span
      // biome-ignore lint/suspicious/noArrayIndexKey: two may be the same
      key={`${save.words} ${save.why} ${at}`}
      className={isShort ? 'cond is-owed' : 'first is-owed'}
      title={isShort ? `${save.words} ${save.why}` : undefined}
    >
      <span>
        {isShort
          ? save.words
          : `${one.name}${save.answers || save.isLost ? ': ' : ' rolls a save: '}`}
        {!isShort && <b>{save.words}</b>}
        {!isShort && ` ${save.why}`}
      </span>
      <Answers one={one} save={save} isShort={isShort} />
      {resists > 0 && !save.answers && !save.isLost && !isShort && (
        <button
          type="button"
          className="ink-button"
          title="It failed, and succeeds by Legendary Resistance"
          onClick={({ detail }) => detail < 2 && void changeFight(save.after(true, true))}
        >
          Succeeds · {resists} left
        </button>
      )}
      {isShort && owed.length > 1 && (
        <i title={`${owed.length} saves in all`}>+{owed.length - 1}</i>
      )}
    </span>
  ));
}

interface AnswersProps extends Pick<OwedSavesProps, 'one' | 'isShort'> {
  save: OwedSave;
}

/** What its two answers are called, with what they cost, and what a press on one does. */
export function useAnswers({ id }: Combatant, save: OwedSave) {
  const { harm, after } = save;
  const typed = usePicks(({ amounts }) => (harm ? amounts[id] : undefined));
  const hit = harm && (typedHit(typed, harm.hit) ?? harm.hit);
  return {
    wordFor: (made: boolean) => answerWords(save, made, hit),
    press:
      (made: boolean) =>
      ({ detail, currentTarget }: MouseEvent<HTMLElement>) => {
        // A second click would answer what has come up in its place; so would Enter, which after a click is for
        // the amount that is typed.
        if (detail > 1) return;
        if (detail === 1) currentTarget.blur();
        // What was typed for this one was rolled for this.
        if (harm && typed) typeAmount(id, '');
        void changeFight(after(made, false, hit));
      },
  };
}

function Answers({ one, save, isShort }: AnswersProps) {
  const { words, why, isLost, harm } = save;
  const { wordFor, press } = useAnswers(one, save);
  return [true, false].map((made) => {
    const word = wordFor(made);
    return made && isLost ? null : (
      <button
        key={String(made)}
        type="button"
        className={isShort ? 'save-answer' : 'ink-button'}
        aria-label={`${one.name}, ${words} ${why}: ${word.toLowerCase()}`}
        title={isShort ? word : harm && 'The average, or what is typed as the amount'}
        onClick={press(made)}
      >
        {isShort ? <Icon icon={made || (isLost && harm) ? Check : X} size={13} /> : word}
      </button>
    );
  });
}

/** "Failed", "Failed · 13", "Takes 13" */
function answerWords({ answers, isLost, harm }: OwedSave, made: boolean, hit: Hit = []) {
  const word = !answers && isLost ? 'Struck' : (answers ?? ROLLED)[made ? 0 : 1];
  const amount = damageOf(made ? (harm?.halfOnSave ? halfOf(hit) : []) : hit);
  if (!harm) return word;
  if (isLost) return `Takes ${amount}`;
  return amount > 0 ? `${word} · ${amount}` : word;
}

function typedHit(text: string | undefined, average: Hit): Hit | null {
  const types = average.map(({ type }): DamagePart['type'] => type);
  return amountIn(text) === null ? null : hitIn(text, types);
}
