import { Button, InlineField, useMenu } from '@renderer/kit';
import { useAnswer } from '@renderer/store/useAnswer';
import { act, useWindow } from '@renderer/store/useWindow';
import { counted } from '@shared/basics/counted';
import { type Difficulty, RATING_LABELS } from '@shared/combat/budgets';
import type { EncounterPatch } from '@shared/combat/requests';
import type { PrepLineView } from '@shared/sessions/prep';
import { useIsOpen } from '../openLine';
import { changeLine } from './lineProps';
import { PlaceSelect } from './PlaceSelect';
import { TargetTimes } from './TargetTimes';

interface EncounterFieldsProps {
  line: PrepLineView;
  encounter: NonNullable<PrepLineView['encounter']>;
  at: number;
}

const TARGETS: readonly Difficulty[] = ['low', 'moderate', 'high'];

/** A scene that is an encounter: what is changed here is the encounter's own. */
export function EncounterFields({ line, encounter, at }: EncounterFieldsProps) {
  const { id, entityId } = line;
  const { name, scene, locationId, locationName, target, rating, creatures, isInHistory } =
    encounter;
  const isOpen = useIsOpen(id);
  const { openEncounter, openSheet } = useWindow.getState();
  const change = (patch: EncounterPatch) => act('encounter:update', { id: entityId!, patch });
  const count = creatures ? counted(creatures, 'creature') : 'No creatures yet';
  return (
    <>
      <InlineField
        id={`${id}-title`}
        className="reads line-name"
        label={`Encounter ${at + 1}`}
        maxLength={200}
        value={name}
        onCommit={(name) => (name ? change({ name }) : undefined)}
      />
      {isOpen && (
        <div className="line-grid">
          <PlaceSelect value={locationId} onChange={(locationId) => change({ locationId })} />
          <select
            className="select"
            aria-label="Aim for"
            title="Aim for"
            value={target}
            onChange={({ target }) => void change({ target: target.value as Difficulty })}
          >
            {TARGETS.map((target) => (
              <option key={target} value={target}>
                {RATING_LABELS[target]}
              </option>
            ))}
          </select>
          <TargetTimes line={line} />
        </div>
      )}
      {(scene || isOpen) && (
        <InlineField
          id={`${id}-body`}
          className="reads line-more"
          label="What happens"
          multiline
          rows={1}
          maxLength={5_000}
          placeholder="Bandits wait at the ford; they want the cart, not a fight."
          value={scene}
          onCommit={(scene) => change({ scene })}
        />
      )}
      <p className="meta">
        {[
          isInHistory ? 'Encounter in History' : 'Encounter',
          locationName,
          creatures > 0 && RATING_LABELS[rating],
          count,
        ]
          .filter(Boolean)
          .join(' · ')}
        {isOpen && (
          <>
            <Button
              look="link"
              title={
                isInHistory
                  ? '⋯ and Revive bring it back'
                  : 'Monsters, battle map, story and the rest'
              }
              onClick={() => void (isInHistory ? openSheet : openEncounter)(entityId!)}
            >
              {isInHistory ? 'Open its card' : 'Open in Encounters'}
            </Button>
            <OtherEncounter line={line} />
          </>
        )}
      </p>
    </>
  );
}

function OtherEncounter({ line: { id, entityId } }: { line: PrepLineView }) {
  const encounters = useAnswer('encounters:view')?.encounters ?? [];
  const others = encounters.filter((encounter) => encounter.id !== entityId);
  const { menu, button } = useMenu('Link another encounter', () =>
    others.map((encounter) => ({
      label: encounter.name,
      onClick: () => void changeLine(id, { entityId: encounter.id }),
    })),
  );
  if (others.length === 0) return null;
  return (
    <>
      <Button look="link" title="Link another encounter" {...button}>
        Another ▾
      </Button>
      {menu}
    </>
  );
}
