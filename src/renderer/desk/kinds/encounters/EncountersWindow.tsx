import { encounterMenu, newEncounter } from '@renderer/combat/encounters/encounterActions';
import { encounterTree } from '@renderer/combat/encounters/encounterTree';
import { Button, Empty, FolderTree } from '@renderer/kit';
import { EncounterPeek } from '@renderer/sessions/finder/EncounterPeek';
import { encounterRowLabel } from '@renderer/sessions/finder/FoundEncounters';
import { PrepIcon } from '@renderer/sessions/finder/PrepIcon';
import { useAnswer } from '@renderer/store/useAnswer';
import { useWindow } from '@renderer/store/useWindow';
import type { EncounterView } from '@shared/combat/encounters';
import { useState } from 'react';

/** The planned encounters, each with a short look at it. */
export function EncountersWindow() {
  const view = useAnswer('encounters:view');
  const [openIds, setOpenIds] = useState<ReadonlySet<string>>(new Set());
  if (!view) return <p className="hint">Sharpening blades…</p>;
  const { encounters, folders } = view;
  const plan = (folder = '') => void newEncounter(`Encounter ${encounters.length + 1}`, folder);
  const open = (id: string) => void useWindow.getState().openEncounter(id);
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
    <>
      <PrepIcon section="scene" className="session-watermark" />
      <FolderTree
        {...encounterTree}
        folders={folders}
        items={encounters}
        onOpen={toggle}
        render={(encounter) => encounterRowLabel(encounter, openIds.has(encounter.id))}
        detail={(encounter) => openIds.has(encounter.id) && <EncounterPeek encounter={encounter} />}
        itemMenu={(encounter) => encounterMenu(encounter, view, open)}
        newItem={plan}
      />
    </>
  );
}
