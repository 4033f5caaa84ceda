import { Icon } from '@renderer/kit';
import type { CombatantInfo } from '@shared/combat/fight/fightView';
import { resistancesLeft } from '@shared/combat/fight/legendaryResistance';
import { type OwedSave, owedSaves } from '@shared/combat/fight/owedSaves';
import type { Combatant } from '@shared/combat/fight/state';
import { Check, X } from 'lucide-react';
import { changeFight } from './changeFight';

const ROLLED = ['Made', 'Failed'] as const;

interface OwedSavesProps {
  one: Combatant;
  card?: CombatantInfo;
  /** In a row there is room for one, and for signs only: the next comes up after it. */
  isShort?: boolean;
}

/** The saves that somebody has to roll now, with a press for how each went. */
export function OwedSaves({ one, card, isShort }: OwedSavesProps) {
  const owed = owedSaves(one);
  const resists = resistancesLeft(one, card);
  return (isShort ? owed.slice(0, 1) : owed).map((save, at) => (
    <span
      // biome-ignore lint/suspicious/noArrayIndexKey: two may be the same
      key={`${save.words} ${save.why} ${at}`}
      className={isShort ? 'cond is-owed' : 'first is-owed'}
      title={isShort ? `${save.words} ${save.why}` : undefined}
    >
      <span>
        {isShort ? save.words : `${one.name}${save.answers ? ': ' : ' rolls a save: '}`}
        {!isShort && <b>{save.words}</b>}
        {!isShort && ` ${save.why}`}
      </span>
      <Answers name={one.name} save={save} isShort={isShort} />
      {resists > 0 && !save.answers && !isShort && (
        <button
          type="button"
          className="ink-button"
          title="It failed, and succeeds by Legendary Resistance"
          onClick={() => void changeFight(save.after(true, true))}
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

interface AnswersProps extends Pick<OwedSavesProps, 'isShort'> {
  name: string;
  save: OwedSave;
}

function Answers({ name, save, isShort }: AnswersProps) {
  const { words, why, answers = ROLLED, isLost, after } = save;
  return [true, false].map((made) => {
    const word = answers[made ? 0 : 1];
    return made && isLost ? null : (
      <button
        key={word}
        type="button"
        className={isShort ? 'save-answer' : 'ink-button'}
        aria-label={`${name}, ${words} ${why}: ${word.toLowerCase()}`}
        title={isShort ? word : undefined}
        onClick={() => void changeFight(after(made))}
      >
        {isShort ? <Icon icon={made ? Check : X} size={13} /> : word}
      </button>
    );
  });
}
