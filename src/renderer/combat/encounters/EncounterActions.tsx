import { openPrintPages } from '@renderer/exports/PrintPagesDialog';
import { openRoll20 } from '@renderer/exports/Roll20Panel';
import { Button, useOnce } from '@renderer/kit';
import { act, say, useWindow } from '@renderer/store/useWindow';
import type { EncounterView } from '@shared/combat/encounters';
import { logFight, removeEncounters } from './encounterActions';

interface EncounterActionsProps {
  encounter: EncounterView;
  sessionRunning: boolean;
}

/** What else can be done with the encounter as a whole. */
export function EncounterActions({ encounter, sessionRunning }: EncounterActionsProps) {
  const { id, name, onBoard, creatures, battleMapId } = encounter;
  const cards = creatures.map(({ entityId }) => entityId);
  const { showOnBoard } = useWindow.getState();
  const [log, isLogging] = useOnce(() => logFight(encounter));
  const putOnBoard = async () => {
    if ((await act('encounter:toBoard', { id })) !== undefined) say(`${name} is on the board`);
  };
  const [remove] = useOnce(async () => {
    await removeEncounters([id]);
    // The next one is shown now. In its name, Ctrl+Z would not bring this one back.
    document.querySelector<HTMLElement>('.tree-row[aria-current]')?.focus();
  });
  return (
    <div className="btn-row enc-actions">
      {sessionRunning ? (
        <Button disabled={isLogging} onClick={() => void log()}>
          Run it now (log the fight)
        </Button>
      ) : (
        <span className="hint">Start a session to run it as a logged fight.</span>
      )}
      {onBoard ? (
        <Button
          title="Its card is on the board: link it, and its name links in any text"
          // It comes up where the other one was: a double click there leads nowhere.
          onClick={({ detail }) => detail < 2 && void showOnBoard(id)}
        >
          Show on board
        </Button>
      ) : (
        <Button
          title="A card on the board, so you can link it to other cards (encounters stay off the board unless you put them there)"
          onClick={() => void putOnBoard()}
        >
          Put on the board
        </Button>
      )}
      <Button
        disabled={cards.length === 0}
        onClick={() =>
          openRoll20({ entityIds: cards, title: `Roll20: ${name}`, mapId: battleMapId })
        }
      >
        Export to Roll20…
      </Button>
      <Button
        disabled={cards.length === 0}
        onClick={() => openPrintPages({ kind: 'sheets', entityIds: cards, title: name })}
      >
        Stat sheets (PDF/JPG)…
      </Button>
      <Button look="danger" onClick={() => void remove()}>
        Remove encounter
      </Button>
    </div>
  );
}
