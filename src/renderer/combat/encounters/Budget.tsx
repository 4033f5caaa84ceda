import { CheckBox, Segments } from '@renderer/kit';
import { editEncounter } from '@renderer/store/editEncounter';
import { useAnswer } from '@renderer/store/useAnswer';
import { useNewest } from '@renderer/store/useNewest';
import { withCommas } from '@shared/basics/withCommas';
import { RATING_LABELS } from '@shared/combat/budgets';
import type { EncounterPc, EncounterView } from '@shared/combat/encounters';
import type { CSSProperties } from 'react';
import { beamScale, TARGETS, targetText } from './beam';
import { PlannedFace } from './PlannedFace';

/** How hard the last fights were found moves the budgets; its title says which way, and why. */
function Adapted({ factor }: { factor: number }) {
  const why = useAnswer('encounters:view')?.adaptation.explain;
  return <em title={why}>Budgets adapted ×{factor} to your party.</em>;
}

/** What the party can take, and what stands against it. */
export function Budget({ encounter }: { encounter: EncounterView }) {
  const { id, target, difficulty } = encounter;
  const { totalXp, rating, factor } = difficulty;
  return (
    <section className="budget" aria-label={`${totalXp} XP: ${RATING_LABELS[rating]}`}>
      <div className="sum">
        <b>
          {withCommas(totalXp)} <small>XP:</small>
        </b>
        <strong data-rating={rating}>{RATING_LABELS[rating]}.</strong>
        <span>{targetText(difficulty, target)}</span>
        {factor !== 1 && <Adapted factor={factor} />}
        <div className="aim">
          <span className="field-label">Aiming for</span>
          <Segments
            label="Aiming for"
            value={target}
            choices={TARGETS}
            onChange={(target) => void editEncounter(id, { target })}
          />
        </div>
      </div>
      <Beam encounter={encounter} />
      <Party encounter={encounter} />
    </section>
  );
}

const percent = (name: '--w' | '--x', value: number) => ({ [name]: `${value}%` }) as CSSProperties;

function Beam({ encounter: { target, difficulty, creatures } }: { encounter: EncounterView }) {
  const { totalXp, budgets } = difficulty;
  const at = beamScale(difficulty);
  return (
    <div className="beam" aria-hidden="true">
      <div className="beam-pieces">
        {creatures.map(({ entityId, name, count, xpEach }, index) => (
          <span
            key={entityId}
            className={`k${(index % 3) + 1}`}
            style={percent('--w', at(xpEach * count))}
          >
            <b>{count === 1 ? name : `${count} ${name}`}</b>
          </span>
        ))}
        <span className="left" style={percent('--w', at(budgets[target]) - at(totalXp))} />
        {at(totalXp) < 80 && <span className="over">could be deadly</span>}
      </div>
      {TARGETS.map(({ value, label }) => (
        <i
          key={value}
          className={value === target ? 'goal is-aim' : 'goal'}
          style={percent('--x', at(budgets[value]))}
          title={`${value}: ${budgets[value]} XP`}
        >
          <em>
            {label} {withCommas(budgets[value])}
          </em>
        </i>
      ))}
    </div>
  );
}

/** Who of the party takes part. */
function Party({ encounter: { id, pcs } }: { encounter: EncounterView }) {
  const stored = pcs.filter((pc) => !pc.in).map((pc) => pc.id);
  const [out, change] = useNewest(stored, (pcsOut) => editEncounter(id, { pcsOut }));
  if (pcs.length === 0) return null;
  const tick = (pcId: string, takesPart: boolean) =>
    void change((out) => (takesPart ? out.filter((other) => other !== pcId) : [...out, pcId]));
  return (
    <fieldset className="party-line" aria-label="Player characters in this fight">
      {pcs.map((pc) => {
        const isIn = !out.includes(pc.id);
        return (
          <CheckBox
            key={pc.id}
            checked={isIn}
            title={isIn ? 'Takes part (untick to leave out)' : 'Left out of this fight'}
            onChange={(takesPart) => tick(pc.id, takesPart)}
          >
            <span className="who-in" data-out={!isIn || undefined}>
              <PlannedFace type="PC" {...pc.portrait} />
              <span>
                <b>{pc.name}</b>
                <i>{healthOf(pc)}</i>
              </span>
            </span>
          </CheckBox>
        );
      })}
    </fieldset>
  );
}

const healthOf = ({ level, hp, maxHp }: EncounterPc) =>
  `Lv ${level}${maxHp ? ` · ${hp}/${maxHp} HP` : ''}`;
