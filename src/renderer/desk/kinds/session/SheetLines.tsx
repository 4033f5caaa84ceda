import { Button, CheckBox, LinkedText } from '@renderer/kit';
import type { PrepSection } from '@renderer/sessions/prep/prepSections';
import { markScenePlayed } from '@renderer/sessions/record/playedScenes';
import { act, useWindow } from '@renderer/store/useWindow';
import type { PrepView } from '@shared/sessions/prep';
import { sceneSpan, TICK_VERBS, type TrackerLine } from './sessionLines';

interface SheetLinesProps {
  prep: PrepView;
  section: PrepSection;
  lines: readonly TrackerLine[];
}

/** The lines of one section, to read and to tick off. */
export function SheetLines({ prep, section, lines }: SheetLinesProps) {
  const isText = section === 'opening' || section === 'recap';
  if (isText) {
    return lines.map(({ id, name, text }) => (
      <div key={id} className="tr-text">
        {name && <h4>{name}</h4>}
        <p>
          <LinkedText text={text} />
        </p>
      </div>
    ));
  }
  const verb = TICK_VERBS[section];
  return (
    <ul className="ticks">
      {lines.map((line) => (
        <li
          key={line.id}
          className={line.done ? 'is-done' : undefined}
          title={
            line.archived ? 'Archived: hidden from scene lists, still found by search' : undefined
          }
        >
          {verb && (
            <CheckBox
              checked={line.done}
              title={verb}
              onChange={(isDone) => tick(prep, section, line, isDone)}
            >
              <span className="sr">
                {verb}: {line.name}
              </span>
            </CheckBox>
          )}
          <Line
            line={line}
            isNamed={section === 'scene' || section === 'npc' || line.text !== ''}
          />
        </li>
      ))}
    </ul>
  );
}

interface LineProps {
  line: TrackerLine;
  /** Its name stands before a text; else it is the text. */
  isNamed: boolean;
}

function Line({ line: { name, cardId, text, meta }, isNamed }: LineProps) {
  const title = <CardName name={name} cardId={cardId} />;
  return (
    <div>
      {isNamed ? <b>{title}</b> : title}
      {text && (
        <>
          {' '}
          <LinkedText text={text} />
        </>
      )}
      {meta.length > 0 && (
        <p className="hint">
          {meta.map(({ text, cardId }, at) => (
            <span key={text}>
              {at > 0 && ' · '}
              <CardName name={text} cardId={cardId} />
            </span>
          ))}
        </p>
      )}
    </div>
  );
}

/** A name that opens the sheet of its card, where there is one. */
function CardName({ name, cardId }: { name: string; cardId: string | null }) {
  if (!cardId) return <LinkedText text={name} />;
  return (
    <Button
      look="link"
      title={`Open ${name}`}
      onClick={() => void useWindow.getState().openSheet(cardId)}
    >
      {name}
    </Button>
  );
}

function tick(
  prep: PrepView,
  section: PrepSection,
  { id, name }: TrackerLine,
  isDone: boolean,
): void {
  if (section === 'scene') {
    const scene = { id, name, prepNumber: prep.number, minutes: sceneSpan(prep, id) };
    void markScenePlayed(scene, isDone);
  } else {
    void act('prepItem:done', { id, done: isDone });
  }
}
