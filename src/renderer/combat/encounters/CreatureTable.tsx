import { Button, CheckBox, IconButton, Mark, PlainTextField, ShortField } from '@renderer/kit';
import { useNewest } from '@renderer/store/useNewest';
import { act, useWindow } from '@renderer/store/useWindow';
import { withCommas } from '@shared/basics/withCommas';
import type { CreaturePatch } from '@shared/combat/creatureRequests';
import type { EncounterCreatureView, EncounterView } from '@shared/combat/encounters';
import { ABOUT_LAIR } from '@shared/combat/fight/lair';
import type { StatFigures } from '@shared/store/statBlock';
import { X } from 'lucide-react';
import { useState } from 'react';
import { PlannedFace } from './PlannedFace';

/** Who fights. */
export function CreatureTable({ encounter: { id, creatures } }: { encounter: EncounterView }) {
  const [chosen, setChosen] = useState<readonly string[]>([]);
  const picked = creatures.map(({ entityId }) => entityId).filter((id) => chosen.includes(id));
  if (creatures.length === 0) {
    return <p className="nobody">Nobody yet. Add cards, or monsters from the rules, below.</p>;
  }
  const adjust = async (entityIds: string[], step: 1 | -1) => {
    await act('encounter:adjustCr', { encounterId: id, entityIds, step });
    setChosen([]); // their cards are other ones now
  };
  const all = (
    <th className="foe-pick">
      <CheckBox
        checked={picked.length === creatures.length}
        onChange={(isOn) => setChosen(isOn ? creatures.map(({ entityId }) => entityId) : [])}
      >
        <span className="sr">All</span>
      </CheckBox>
    </th>
  );
  return (
    <table className="table foes">
      <colgroup>
        <col className="c-pick" />
        <col />
        <col className="c-cr" />
        <col className="c-each" />
        <col className="c-count" />
        <col className="c-xp" />
        <col className="c-notes" />
        <col className="c-remove" />
      </colgroup>
      <thead>
        {picked.length > 0 ? (
          <tr className="foes-tools">
            {all}
            <th>
              <div className="btn-row" title={ABOUT_STEPS}>
                <span>{picked.length} selected</span>
                <span>CR of selected</span>
                <Button onClick={() => void adjust(picked, -1)}>▼ lower</Button>
                <Button onClick={() => void adjust(picked, 1)}>▲ raise</Button>
                <span className="hint">{ABOUT_STEPS}</span>
              </div>
            </th>
          </tr>
        ) : (
          <tr>
            {all}
            <th>Who fights</th>
            <th className="r">CR</th>
            <th className="r">Each</th>
            <th>How many</th>
            <th className="r">XP</th>
            <th>Notes</th>
            <th>
              <span className="sr">Remove</span>
            </th>
          </tr>
        )}
      </thead>
      <tbody>
        {creatures.map((creature, index) => (
          <CreatureRow
            key={creature.rowId ?? creature.entityId}
            encounterId={id}
            creature={creature}
            colour={`k${(index % 3) + 1}`}
            isPicked={picked.includes(creature.entityId)}
            onPick={(isOn) =>
              setChosen((now) =>
                isOn
                  ? [...now, creature.entityId]
                  : now.filter((other) => other !== creature.entityId),
              )
            }
            onAdjust={(step) => void adjust([creature.entityId], step)}
          />
        ))}
      </tbody>
    </table>
  );
}

const ABOUT_STEPS =
  'One step a click; stats follow the 2024 CR table; a copy for this encounter only.';

/** What a fight asks for comes first, where a small window doesn't cut it: "AC 15 · HP 127 · Large undead" */
const figuresFirst = ({ ac, hp, kind }: StatFigures): string =>
  [ac && `AC ${ac}`, hp && `HP ${hp}`, kind]
    .filter(Boolean)
    // Each stays in one line: the break comes between them.
    .map((part) => part.replaceAll(' ', '\u00a0'))
    .join(' · ');

interface CreatureRowProps {
  encounterId: string;
  creature: EncounterCreatureView;
  /** The class of its piece of the beam. */
  colour: string;
  isPicked: boolean;
  onPick: (isPicked: boolean) => void;
  onAdjust: (step: 1 | -1) => void;
}

function CreatureRow({
  encounterId,
  creature,
  colour,
  isPicked,
  onPick,
  onAdjust,
}: CreatureRowProps) {
  const {
    rowId,
    entityId,
    name,
    type,
    cr,
    xpEach,
    statLine,
    figures,
    stashed,
    aiMade,
    isAlly,
    inLair,
    portrait,
  } = creature;
  const { openSheet } = useWindow.getState();
  const change = (patch: CreaturePatch) =>
    act(
      'encounter:creature',
      rowId ? { rowId, patch } : { card: { encounterId, entityId }, patch },
    );
  const [count, setCount] = useNewest(creature.count, (count) => change({ count }));
  return (
    <tr className={isPicked ? 'is-picked' : undefined}>
      <td className="foe-pick">
        <CheckBox checked={isPicked} onChange={onPick}>
          <span className="sr">Select {name}</span>
        </CheckBox>
      </td>
      <td>
        <div className="foe">
          <PlannedFace type={type} {...portrait} />
          <span>
            <Button look="link" onClick={() => void openSheet(entityId)}>
              {name}
            </Button>
            {isAlly && <Mark>Ally</Mark>}
            {aiMade && <Mark tone="ai">AI</Mark>}
            <i title={statLine}>{(figures && figuresFirst(figures)) || 'No stat block yet'}</i>
            {inLair !== null && (
              <CheckBox
                checked={inLair}
                title={ABOUT_LAIR}
                onChange={(inLair) => void change({ inLair })}
              >
                In its lair
              </CheckBox>
            )}
            {stashed && (
              <i className="only-here">
                Only in this encounter.{' '}
                <Button
                  look="link"
                  onClick={() => void act('entity:setStatus', { id: entityId, status: 'active' })}
                >
                  Put on board
                </Button>
              </i>
            )}
          </span>
        </div>
      </td>
      <td className="r">
        {cr ? (
          <span className="step">
            <button
              type="button"
              aria-label={`Lower the CR of ${name}`}
              title="Lower the CR one step (a copy for this encounter)"
              disabled={cr === '0'}
              onClick={() => onAdjust(-1)}
            >
              ▼
            </button>
            <b>{cr}</b>
            <button
              type="button"
              aria-label={`Raise the CR of ${name}`}
              title="Raise the CR one step (a copy for this encounter)"
              disabled={cr === '30'}
              onClick={() => onAdjust(1)}
            >
              ▲
            </button>
          </span>
        ) : (
          '—'
        )}
      </td>
      <td className="r">{xpEach ? withCommas(xpEach) : '—'}</td>
      <td>
        <span className="count">
          <button
            type="button"
            aria-label={`One fewer ${name}`}
            disabled={count === 0}
            onClick={() => void setCount((count) => Math.max(0, count - 1))}
          >
            −
          </button>
          <ShortField
            label={`How many ${name}`}
            inputMode="numeric"
            value={String(count)}
            accept={(text) => (/^\d+$/.test(text) ? String(Number(text)) : null)}
            onCommit={(text) => setCount(() => Number(text))}
          />
          <button
            type="button"
            aria-label={`One more ${name}`}
            onClick={() => void setCount((count) => count + 1)}
          >
            +
          </button>
        </span>
      </td>
      <td className="r foe-xp">
        <i className={`key ${colour}`} />
        {withCommas(xpEach * count)}
      </td>
      <td>
        <PlainTextField
          id={`foe-notes-${rowId ?? entityId}`}
          label={<span className="sr">Notes</span>}
          className="foe-notes"
          wraps
          maxLength={1000}
          placeholder="Hides in the reeds…"
          value={creature.notes}
          onCommit={(notes) => change({ notes })}
        />
      </td>
      <td>
        <IconButton
          icon={X}
          label={`Remove ${name}`}
          onClick={() => void act('encounter:removeCreature', { encounterId, entityId })}
        />
      </td>
    </tr>
  );
}
