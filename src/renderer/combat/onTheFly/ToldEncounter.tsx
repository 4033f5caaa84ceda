import { Button, useOnce } from '@renderer/kit';
import { isRecording } from '@renderer/store/isRecording';
import { useWindow } from '@renderer/store/useWindow';
import type { QuickEntry } from '@shared/combat/rollTables/builtInTables';
import { keepTold, MOST_ANSWER, MOST_TEXT } from './keepTold';
import { QUICK_KINDS, type Told } from './quickKinds';

interface ToldEncounterProps {
  told: Told;
  onChange: (told: Told) => void;
  onRoll: () => void;
  /** The dialog has done its work. */
  onDone: () => void;
}

/** On the left what the players hear, on the right what only the game master knows. */
export function ToldEncounter({ told, onChange, onRoll, onDone }: ToldEncounterProps) {
  const { kind, entry, text, answer } = told;
  const isNoted = useWindow(isRecording);
  const [keep, isKeeping] = useOnce(async (isLogged: boolean) => {
    if (await keepTold(told, isLogged)) onDone();
  });
  const cantKeep = !text.trim() || isKeeping;
  // It waits here while the dialog is closed.
  const area = { className: 'told', 'data-nothing-lost': true };
  const edit = (change: Partial<Told>) => onChange({ ...told, ...change, isEdited: true });
  return (
    <>
      <div className="made-body">
        {entry && <h2>{entry.title}</h2>}
        <div className={entry ? 'made-book' : undefined}>
          <label className="say">
            <span className="made-label">
              {entry ? 'Read aloud' : QUICK_KINDS.find(({ id }) => id === kind)!.label}{' '}
              <i>Change the words as you like</i>
            </span>
            <textarea
              {...area}
              value={text}
              maxLength={MOST_TEXT}
              onChange={({ target }) => edit({ text: target.value })}
            />
          </label>
          {entry && (
            <div className="know">
              <label>
                <span className="made-label">
                  {kind === 'puzzle'
                    ? 'For the DM: the answer'
                    : 'For the DM: one idea of what is going on'}
                </span>
                <textarea
                  {...area}
                  value={answer}
                  maxLength={MOST_ANSWER}
                  onChange={({ target }) => edit({ answer: target.value })}
                />
              </label>
              <Checks entry={entry} />
            </div>
          )}
        </div>
      </div>
      <footer>
        <Button onClick={onRoll}>Roll again</Button>
        {isNoted && (
          <Button
            title="Keeps it and writes it in the session log"
            disabled={cantKeep}
            onClick={() => void keep(true)}
          >
            Keep and log it
          </Button>
        )}
        <Button
          look="main"
          title="An encounter on Encounters, with this as its scene"
          disabled={cantKeep}
          onClick={() => void keep(false)}
        >
          Keep it
        </Button>
      </footer>
    </>
  );
}

function Checks({ entry }: { entry: QuickEntry }) {
  return (
    <>
      <h3 className="made-label" title="They go into the encounter’s Checks box when you keep it">
        Checks
      </h3>
      <dl className="made-checks">
        {entry.checks.map(({ skill, tiers }) => (
          <div key={skill}>
            <dt>{skill}</dt>
            {tiers.map(({ dc, text }) => (
              <dd key={dc}>
                <b>DC {dc}</b> {text}
              </dd>
            ))}
          </div>
        ))}
      </dl>
    </>
  );
}
