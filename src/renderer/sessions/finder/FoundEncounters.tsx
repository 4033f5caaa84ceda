import { addEncounterToPrep } from '@renderer/cards/addEncounterToPrep';
import { encounterMenu } from '@renderer/combat/encounters/encounterActions';
import { encounterTree } from '@renderer/combat/encounters/encounterTree';
import { askNewFolder, Button, FolderTree, type MenuItem } from '@renderer/kit';
import { act, useWindow } from '@renderer/store/useWindow';
import { RATING_LABELS } from '@shared/combat/budgets';
import type { EncountersView, EncounterView } from '@shared/combat/encounters';
import type { PrepView } from '@shared/sessions/prep';
import { useState } from 'react';
import { DangerMark } from './DangerMark';
import { EncounterPeek } from './EncounterPeek';

interface FoundEncountersProps {
  view: EncountersView | undefined;
  encounters: readonly EncounterView[];
  isSearch: boolean;
  prep: PrepView | null;
  done?: () => void;
}

export function FoundEncounters({ view, encounters, isSearch, prep, done }: FoundEncountersProps) {
  const [shown, setShown] = useState<string | null>(null);
  const { goTo, openEncounter } = useWindow.getState();
  if (!view) return <p className="hint">Sharpening blades…</p>;
  const open = (id: string) => {
    done?.();
    void openEncounter(id);
  };
  const menu = (encounter: EncounterView): MenuItem[] => [
    ...encounterMenu(encounter, view, open).filter(
      (entry) => entry === 'separator' || !entry.label.startsWith('Add to prep'),
    ),
    ...(prep ? [onSheet(encounter, prep)] : []),
  ];
  return (
    <>
      {encounters.length === 0 && (
        <p className="hint">{isSearch ? 'No encounters found.' : 'No encounters yet.'}</p>
      )}
      <FolderTree
        {...encounterTree}
        folders={view.folders}
        items={encounters}
        onOpen={({ id }) => setShown(shown === id ? null : id)}
        render={(encounter) => encounterRowLabel(encounter, shown === encounter.id)}
        detail={(encounter) =>
          shown === encounter.id && <EncounterPeek encounter={encounter} done={done} />
        }
        itemMenu={menu}
      />
      {!done && (
        <p className="finder-foot hint">
          <Button look="link" onClick={() => askNewFolder('encounter')}>
            + New folder
          </Button>{' '}
          <Button look="link" onClick={() => void goTo('encounters')}>
            Open Encounters
          </Button>{' '}
          <span>Drag onto a folder to move. Right-click for more.</span>
        </p>
      )}
    </>
  );
}

/** The row of an encounter whose short look opens under it. */
export function encounterRowLabel({ name, difficulty }: EncounterView, isOpen: boolean) {
  const { rating } = difficulty;
  return (
    <span className="encounter-row">
      <i aria-hidden="true">{isOpen ? '▾' : '▸'}</i>
      <span className="grow">{name}</span>
      <DangerMark rating={rating} label={RATING_LABELS[rating]} />
    </span>
  );
}

function onSheet(encounter: EncounterView, { id: prepId, number, items }: PrepView): MenuItem {
  const line = items.find(({ entityId }) => entityId === encounter.id);
  if (!line) {
    return {
      label: `Add to Session Prep ${number}`,
      onClick: () => void addEncounterToPrep(encounter, prepId),
    };
  }
  return {
    label: `Take out of Session Prep ${number}`,
    onClick: () => void act('prepItem:setStatus', { id: line.id, status: 'defunct' }),
  };
}
