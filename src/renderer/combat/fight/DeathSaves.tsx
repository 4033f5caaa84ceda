import { Icon } from '@renderer/kit';
import type { Combatant } from '@shared/combat/fight/state';
import { Check, X } from 'lucide-react';
import { changeFight } from './changeFight';

const MARKS = [
  { mark: 's', caption: 'Saves', name: 'Successes', icon: Check },
  { mark: 'f', caption: 'Fails', name: 'Failures', icon: X },
] as const;

/** A press on an empty mark adds one, on a set one takes one away. */
export function DeathSaves({ one }: { one: Combatant }) {
  const { id, death, stable } = one;
  return (
    <fieldset className="death-saves" aria-label={`Death saves of ${one.name}`}>
      {MARKS.map(({ mark, caption, name, icon }) => (
        <span key={mark} className={`is-${name.toLowerCase()}`}>
          <em>{caption}</em>
          {[1, 2, 3].map((place) => {
            const isSet = place <= death[mark];
            return (
              <button
                key={place}
                type="button"
                className={isSet ? 'save-mark on' : 'save-mark'}
                aria-label={`${name} ${place}`}
                aria-pressed={isSet}
                // A double click is one save, and doesn't take it back.
                onClick={({ detail }) =>
                  detail < 2 && void changeFight({ kind: 'deathSave', id, mark, add: !isSet })
                }
              >
                {isSet && <Icon icon={icon} size={12} />}
              </button>
            );
          })}
        </span>
      ))}
      {stable && <b>Stable</b>}
      {death.f === 3 && <b>Dead</b>}
    </fieldset>
  );
}
