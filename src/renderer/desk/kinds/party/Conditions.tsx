import { updateFromNewest } from '@renderer/cards/editCard';
import { useMenu } from '@renderer/kit';
import { ConditionIcon } from '@renderer/stats/conditions/ConditionIcon';
import { CONDITIONS } from '@shared/combat/fight/words';
import type { PartyMember } from '@shared/desk/deskView';
import { splitConditions, toggleCondition } from '@shared/stats/conditions';

/** The signs of what a character suffers; a press changes them. */
export function Conditions({ member: { id, name, conditions } }: { member: PartyMember }) {
  const now = splitConditions(conditions);
  const change = (changed: (text: string) => string) =>
    void updateFromNewest(id, ({ attributes }) => ({
      attributes: { conditions: changed(String(attributes.conditions ?? '')) },
    }));
  const { button, menu } = useMenu(`${name}’s conditions`, () => [
    ...CONDITIONS.map((condition) => ({
      label: condition,
      checked: now.some((one) => one.toLowerCase() === condition.toLowerCase()),
      onClick: () => change((text) => toggleCondition(text, condition)),
    })),
    'separator' as const,
    {
      label: 'Clear all conditions',
      disabled: now.length === 0,
      onClick: () => change(() => ''),
    },
  ]);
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
