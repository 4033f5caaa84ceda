import { canRun, isUnmanned, runLabel } from '@renderer/combat/encounters/encounterActions';
import { Button } from '@renderer/kit';
import { runEncounter } from '@renderer/store/runEncounter';
import { useWindow } from '@renderer/store/useWindow';
import type { EncounterView } from '@shared/combat/encounters';
import { cutToSentences } from '@shared/sessions/cutToSentences';

interface EncounterPeekProps {
  encounter: EncounterView;
  /** Called before something else is shown. */
  done?: () => void;
}

/** A short look at an encounter: who, where, and what it is about. */
export function EncounterPeek({ encounter, done }: EncounterPeekProps) {
  const { id, locationId, locationName, creatures, scene, notes, tactics, story, runs } = encounter;
  const { openSheet, openEncounter } = useWindow.getState();
  const about = scene || notes;
  const people = story.npcs.map(({ name }) => name).filter(Boolean);
  const reward = story.rewards.gold.trim();
  return (
    <div className="encounter-peek">
      {locationName && (
        <p>
          <b>Where</b>{' '}
          {locationId ? (
            <Button look="link" onClick={() => void openSheet(locationId)}>
              {locationName}
            </Button>
          ) : (
            locationName
          )}
        </p>
      )}
      {creatures.length > 0 && (
        <p>
          <b>Foes</b>{' '}
          {creatures.map(({ entityId, name, count, cr, statLine }, at) => (
            <span key={entityId}>
              {at > 0 && ', '}
              {count > 1 && `${count} × `}
              <Button
                look="link"
                title={statLine || `Open ${name}`}
                onClick={() => void openSheet(entityId)}
              >
                {name}
              </Button>
              {cr && ` CR ${cr}`}
            </span>
          ))}
        </p>
      )}
      {about && <p title={about}>{cutToSentences(about)}</p>}
      {tactics && (
        <p title={tactics}>
          <b>Tactics</b> {cutToSentences(tactics, 140)}
        </p>
      )}
      {people.length > 0 && (
        <p>
          <b>People</b> {people.join(', ')}
        </p>
      )}
      {reward && (
        <p>
          <b>Reward</b> {reward}
        </p>
      )}
      <p className="hint">{timesRun(runs.length)}</p>
      <div className="btn-row">
        <Button
          title="Opens it on the Encounters screen"
          onClick={() => {
            done?.();
            void openEncounter(id);
          }}
        >
          Open
        </Button>
        {canRun() && (
          <Button
            title="Starts the fight"
            disabled={isUnmanned(encounter)}
            onClick={() => {
              done?.();
              void runEncounter(encounter);
            }}
          >
            {runLabel(encounter)}
          </Button>
        )}
      </div>
    </div>
  );
}

function timesRun(count: number): string {
  if (count === 0) return 'Not run yet';
  return count === 1 ? 'Run once' : `Run ${count} times`;
}
