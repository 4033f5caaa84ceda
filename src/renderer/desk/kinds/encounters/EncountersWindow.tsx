import { encounterMenu, planEncounter } from '@renderer/combat/encounters/encounterActions';
import { encounterTree } from '@renderer/combat/encounters/encounterTree';
import { Button, Empty, FolderTree } from '@renderer/kit';
import { useAnswer } from '@renderer/store/useAnswer';
import { useBoard } from '@renderer/store/useBoard';
import type { EncounterView } from '@shared/combat/encounters';
import { useState } from 'react';

/** The planned encounters, each with a short look at it. */
export function EncountersWindow() {
  const view = useAnswer('encounters:view');
  const [openIds, setOpenIds] = useState<ReadonlySet<string>>(new Set());
  if (!view) return <p className="hint">Sharpening blades…</p>;
  const { encounters, folders } = view;
  const plan = (folder = '') => void planEncounter(encounters.length, folder);
  const open = (id: string) => void useBoard.getState().openEncounter(id);
  const toggle = ({ id }: EncounterView) =>
    setOpenIds((before) => {
      const next = new Set(before);
      if (!next.delete(id)) next.add(id);
      return next;
    });
  if (encounters.length === 0) {
    return (
      <Empty
        emblem="emblem-encounter"
        title="No encounters yet"
        actions={<Button onClick={() => plan()}>+ Plan an encounter</Button>}
      >
        Choose who fights, and see how hard it is for your party.
      </Empty>
    );
  }
  return (
    <FolderTree
      {...encounterTree}
      folders={folders}
      items={encounters}
      onOpen={toggle}
      detail={(encounter) =>
        openIds.has(encounter.id) && <ShortLook encounter={encounter} onOpen={open} />
      }
      itemMenu={(encounter) => encounterMenu(encounter, view, open)}
      newItem={plan}
    />
  );
}

interface ShortLookProps {
  encounter: EncounterView;
  onOpen: (id: string) => void;
}

/** What one needs to know to begin. */
function ShortLook({ encounter, onOpen }: ShortLookProps) {
  const { id, locationName, creatures, scene, tactics, story } = encounter;
  const people = story.npcs.map(({ name }) => name).filter(Boolean);
  return (
    <div className="enc-short">
      {locationName && <p>{locationName}</p>}
      {creatures.length > 0 && (
        <ul>
          {creatures.map(({ entityId, count, name, cr }) => (
            <li key={entityId}>
              <b>
                {count} × {name}
              </b>
              {cr && ` CR ${cr}`}
            </li>
          ))}
        </ul>
      )}
      {scene && <p className="aloud">{scene}</p>}
      {tactics && <p>{tactics}</p>}
      {people.length > 0 && <p>With {people.join(', ')}</p>}
      <Button look="link" onClick={() => onOpen(id)}>
        Open the encounter
      </Button>
    </div>
  );
}
