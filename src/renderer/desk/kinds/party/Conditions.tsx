import { type MenuItem, useDraft, useMenu } from '@renderer/kit';
import { ConditionIcon } from '@renderer/stats/conditions/ConditionIcon';
import { updateCard, updateFromNewest } from '@renderer/store/editCard';
import { useWindow } from '@renderer/store/useWindow';
import { CONDITIONS } from '@shared/combat/fight/words';
import type { PartyMember } from '@shared/desk/deskView';
import { splitConditions, toggleCondition } from '@shared/stats/conditions';

interface ConditionsProps {
  member: PartyMember;
  /** What a press opens. */
  items: () => MenuItem[];
}

/** The signs of what a character suffers; a press changes them. */
export function Conditions({ member: { name, conditions }, items }: ConditionsProps) {
  const { button, menu } = useMenu(`${name}’s conditions`, items);
  const now = splitConditions(conditions);
  const all = now.join(', ');
  return (
    <>
      <button
        type="button"
        className={now.length > 0 ? 'conds' : 'conds when-pointed'}
        title={all ? `${all}\nClick to change` : 'Add a condition'}
        aria-label={all ? `${name}: ${all}. Change conditions` : `Add a condition to ${name}`}
        {...button}
      >
        {now.length > 0 ? now.map((one) => <ConditionIcon key={one} name={one} />) : '+'}
      </button>
      {menu}
    </>
  );
}

interface ConditionSteps {
  /** Begins to type them. */
  type: () => void;
  openInNotes: () => void;
}

/** The conditions of the rules to tick, and what else a character's row can do. */
export function conditionItems(
  { id, conditions, exhaustion }: PartyMember,
  { type, openInNotes }: ConditionSteps,
): MenuItem[] {
  const now = splitConditions(conditions).map((one) => one.toLowerCase());
  const change = (changed: (text: string) => string) =>
    void updateFromNewest(id, ({ attributes }) => ({
      attributes: { conditions: changed(String(attributes.conditions ?? '')) },
    }));
  return [
    ...CONDITIONS.map((condition) =>
      condition === EXHAUSTION
        ? {
            label: condition,
            checked: exhaustion > 0,
            items: LEVELS.map((level) => ({
              label: level ? `Level ${level}` : 'None',
              checked: level === exhaustion,
              onClick: () => void setExhaustion(id, level),
            })),
          }
        : {
            label: condition,
            checked: now.includes(condition.toLowerCase()),
            onClick: () => change((text) => toggleCondition(text, condition)),
          },
    ),
    'separator',
    { label: 'Type conditions…', hint: 'Any words, separated by commas', onClick: type },
    {
      label: 'Clear all conditions',
      disabled: now.length === 0,
      onClick: () => change(() => ''),
    },
    'separator',
    {
      label: 'Open the character sheet',
      onClick: () => void useWindow.getState().openSheet(id),
    },
    { label: 'Open the sheet in Session Notes', onClick: openInNotes },
  ];
}

const EXHAUSTION = 'Exhaustion';
const LEVELS = [0, 1, 2, 3, 4, 5, 6];

/** It has levels; the word alone, as somebody typed it, says less and goes. */
const setExhaustion = (id: string, level: number) =>
  updateFromNewest(id, ({ name, attributes }) => {
    const text = String(attributes.conditions ?? '');
    const isTyped = splitConditions(text).some((one) => one.toLowerCase() === 'exhaustion');
    const without = isTyped && { conditions: toggleCondition(text, EXHAUSTION) };
    return {
      attributes: { exhaustion: level, ...without },
      label: `${name}: exhaustion ${level}`,
    };
  });

/** The conditions as a text, for words that the menu hasn't. */
export function TypedConditions({ member, onLeave }: { member: PartyMember; onLeave: () => void }) {
  const { id, name, conditions } = member;
  const draft = useDraft({
    value: conditions,
    onCommit: (text) => updateCard(id, { attributes: { conditions: text } }),
  });
  return (
    <input
      className="input conds-typed"
      aria-label={`${name} conditions`}
      placeholder="Conditions, with commas"
      autoComplete="off"
      autoFocus
      data-stores-itself
      value={draft.text}
      onChange={({ target }) => draft.type(target.value)}
      onBlur={() => {
        draft.commit();
        onLeave();
      }}
      onKeyDown={draft.leaveByKey}
    />
  );
}
