import { ShortField } from '@renderer/kit';
import { textOf } from '@shared/cards/cards';
import { usesOf } from '@shared/store/characters';
import type { StatBlock } from '@shared/store/statBlock';
import { Pips } from './Pips';
import { useCreature } from './useCreature';
import { tickUse } from './uses';

/** More than these are counted, not drawn. */
const MOST_PIPS = 8;

/** What changes from turn to turn: limited uses, conditions, and what the creature withstands. */
export function State() {
  const creature = useCreature();
  const { card, block, set } = creature;
  const uses = usesOf(card.attributes);
  return (
    <section className="state" aria-label="Limited uses, conditions, defenses">
      {uses.length > 0 && (
        <ul className="uses" aria-label="Limited uses">
          {uses.map((use, at) => (
            // biome-ignore lint/suspicious/noArrayIndexKey: two uses may have the same name
            <li key={at}>
              {use.name}
              <Pips
                label={`${use.name} use`}
                total={use.max}
                used={use.used}
                most={MOST_PIPS}
                onChange={(next) => tickUse(creature, at, next)}
              />
            </li>
          ))}
        </ul>
      )}
      <div className="conditions">
        <span className="caps">Conditions</span>
        <ShortField
          className="input"
          label="Conditions"
          placeholder="poisoned, prone…"
          value={textOf(card.attributes, 'conditions')}
          onCommit={(conditions) => set('conditions', { conditions })}
        />
      </div>
      <Defenses block={block} />
    </section>
  );
}

const DEFENSES = [
  ['Resistances', 'resistances'],
  ['Immunities', 'immunities'],
  ['Vulnerabilities', 'vulnerabilities'],
  ['Condition immunities', 'conditionImmunities'],
] as const;

function Defenses({ block }: { block: StatBlock }) {
  const told = DEFENSES.filter(([, key]) => block[key].trim());
  if (told.length === 0) {
    return (
      <p>
        <b>Defenses</b> None
      </p>
    );
  }
  return (
    <p>
      {told.map(([label, key]) => (
        <span key={key}>
          <b>{label}:</b> {block[key]}
        </span>
      ))}
    </p>
  );
}
