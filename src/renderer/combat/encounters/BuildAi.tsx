import { AiSuggestion } from '@renderer/ai/AiSuggestion';
import { AskForm } from '@renderer/ai/AskForm';
import { AskLine } from '@renderer/ai/AskReceipt';
import { useAsking } from '@renderer/ai/useAsking';
import { Button, CheckBox } from '@renderer/kit';
import { useOnNew } from '@renderer/kit/useOnNew';
import { StatBlockView } from '@renderer/stats/StatBlockView';
import { act } from '@renderer/store/useWindow';
import { type BuiltCreature, combatAiRequests } from '@shared/combat/aiRequests';
import { useState } from 'react';

/** An AI service chooses creatures of the rules, or makes new ones for the scene. */
export function BuildAi({ encounterId }: { encounterId: string }) {
  const asking = useAsking(combatAiRequests, 'ai:buildEncounter', {
    key: encounterId,
    input: (words) => ({ encounterId, ask: words }),
  });
  const [unticked, setUnticked] = useState<readonly BuiltCreature[]>([]);
  useOnNew(asking.answer, () => setUnticked([]));
  const isTicked = (creature: BuiltCreature) => !unticked.includes(creature);
  const tick = (creature: BuiltCreature, isOn: boolean) =>
    setUnticked((all) => (isOn ? all.filter((one) => one !== creature) : [...all, creature]));
  return (
    <>
      <div className="field">
        <span
          className="field-label"
          title="It chooses monsters of the rules, or makes new ones for the scene"
        >
          Build with AI
        </span>
        <AskForm
          label="Build with AI"
          placeholder="Optional: one flees to warn the camp"
          asking={asking}
          button="Build"
          busy="Building…"
        />
        <AskLine size={asking.size} />
      </div>
      <div className="built">
        <AiSuggestion
          asking={asking}
          uses={[
            {
              label: 'Add ticked to the encounter',
              disabled: !asking.answer?.creatures.some(isTicked),
              use: ({ creatures, tactics, source }) =>
                act('encounter:addProposals', {
                  encounterId,
                  items: creatures.filter(isTicked),
                  tactics,
                  source,
                }),
            },
          ]}
        >
          {({ creatures, tactics }) => (
            <>
              <ul className="built-creatures">
                {creatures.map((creature, at) => (
                  // biome-ignore lint/suspicious/noArrayIndexKey: the list stays as it came
                  <li key={at}>
                    <Creature
                      creature={creature}
                      isTicked={isTicked(creature)}
                      onTick={(isOn) => tick(creature, isOn)}
                    />
                  </li>
                ))}
              </ul>
              {tactics && <p className="ai-text">Tactics: {tactics}</p>}
              <p className="hint">
                New monsters stay in this encounter, off the board, until you press Put on board.
                Tactics fill in when yours are empty.
              </p>
            </>
          )}
        </AiSuggestion>
      </div>
    </>
  );
}

interface CreatureProps {
  creature: BuiltCreature;
  isTicked: boolean;
  onTick: (isOn: boolean) => void;
}

function Creature({ creature, isTicked, onTick }: CreatureProps) {
  const { name, count, cr, notes, srdKey, statblock, actions = [] } = creature;
  const [isOpen, setOpen] = useState(false);
  return (
    <>
      <CheckBox checked={isTicked} onChange={onTick}>
        <b>
          {count} × {name}
        </b>{' '}
        {srdKey ? 'in the rules' : 'new monster'}, CR {cr || '?'}
      </CheckBox>
      {statblock && (
        <Button look="link" aria-expanded={isOpen} onClick={() => setOpen(!isOpen)}>
          {isOpen ? 'Hide stat block' : 'Stat block'}
        </Button>
      )}
      {notes && <p className="muted">{notes}</p>}
      {statblock && isOpen && (
        <StatBlockView name={name} statBlock={statblock} abilities={actions} />
      )}
    </>
  );
}
