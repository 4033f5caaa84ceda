import { Button, Field } from '@renderer/kit';
import { DrawingDialog } from '@renderer/pictures/drawing/DrawingDialog';
import { askThrowAway } from '@renderer/pictures/drawing/throwAway';
import { useStudio } from '@renderer/pictures/drawing/useStudio';
import { saveTypedTexts } from '@renderer/store/unsavedTexts';
import { act, say, useUnits } from '@renderer/store/useWindow';
import { squaresText } from '@shared/basics/units';
import { upperFirst } from '@shared/basics/upperFirst';
import { LONGEST_BLUEPRINT } from '@shared/battleMaps/requests';
import { LONGEST_PROMPT } from '@shared/pictures/drawingRequests';
import type { DrawnPicture, MapSquares } from '@shared/pictures/drawn';
import { type MapFor, mapKeyOf } from '@shared/places/mapFor';
import { useRef, useState } from 'react';
import { DrawnMap } from './DrawnMap';
import { FollowedPicture } from './FollowedPicture';
import { FollowMenu } from './FollowMenu';
import { MapWordsForm } from './MapWordsForm';
import { planPicture } from './planPicture';
import { SketchEditor } from './sketch/SketchEditor';
import type { Subject } from './subjects';
import { type MapWords, useMapWords } from './useMapWords';

interface DrawMapProps {
  whom: MapFor;
  subject: Subject;
  onClose: () => void;
}

/** The plan and its words; then the map that came of them, until it is kept. */
export function DrawMap({ whom, subject, onClose }: DrawMapProps) {
  const key = mapKeyOf(whom);
  const studio = useStudio('battlemap:draw', key);
  const { service, answer, change, isBusy } = studio;
  const told = useMapWords(key, subject, service);
  // Of this very map: the next one is shown.
  const [planOver, setPlanOver] = useState<string>();
  const map = answer && planOver !== answer.pendingId ? answer : null;
  const { form, setForm, words, follow, plan, blueprint, look } = told;
  const name = form.name ?? subject.mapName;

  const newest = useRef(told);
  newest.current = told;
  const draw = async () => {
    // A size that is still being typed belongs to the plan, too. Nobody pays for a map of another size.
    if (!(await saveTypedTexts())) return;
    await new Promise(requestAnimationFrame);
    const { words, follow, plan, blueprint, look, styleIds } = newest.current;
    return studio.ask({
      key,
      name: subject.mapName.slice(0, 200),
      prompt: look.prompt,
      cols: words.cols,
      rows: words.rows,
      styleIds,
      smaller: look.form.smaller,
      blueprint: blueprint === null ? null : { png: planPicture(plan), text: blueprint },
      follow,
    });
  };
  const keep = async ({ pendingId, prompt, source, squares }: DrawnPicture) => {
    const kept = await act('battlemap:keep', {
      pendingId,
      name: name.trim(),
      cols: squares!.cols,
      prompt: prompt.slice(0, LONGEST_PROMPT),
      source,
      gridShown: form.gridShown,
      whom,
    });
    if (!kept) return undefined;
    await subject.afterKeeping?.();
    say(`Kept ${kept.name}: it is on the Map screen.`);
    return kept;
  };
  const importMap = async () => {
    const { gridShown } = form;
    const map = await act('battlemap:importDialog', { cols: words.cols, gridShown, whom });
    if (!map) return;
    await subject.afterKeeping?.();
    say(`Imported ${map.name} with a ${words.cols}-square grid: change it under Scale and grid.`);
    onClose();
  };

  const discard = async () => {
    if (await askThrowAway()) await studio.discard();
  };

  const size = { cols: words.cols, rows: words.rows };
  const sheet = map ? (
    <DrawnMap
      map={map}
      plan={plan}
      follow={follow}
      gridShown={form.gridShown}
      onGrid={(gridShown) => setForm({ gridShown })}
      onPlan={() => setPlanOver(map.pendingId)}
      canMark={service.change === 'marks'}
      change={change}
      isDrawing={isBusy}
    />
  ) : follow ? (
    <FollowedPicture follow={follow} size={size} onChange={subject.changeFollow} />
  ) : (
    <SketchEditor
      sketch={subject.sketch}
      size={subject.size}
      tools={subject.tools}
      label={`Plan of ${subject.mapName}`}
      onChange={subject.changeSketch}
      onUndo={subject.undoSketch}
    />
  );
  return (
    <DrawingDialog
      studio={studio}
      shown={map}
      title={subject.title}
      kind="draw-map"
      label="Draw it"
      what={whatGoes(told)}
      prompt={look.prompt}
      cannotSend={(blueprint?.length ?? 0) > LONGEST_BLUEPRINT}
      told={<MapWordsForm told={told} subject={subject} service={service} />}
      retold={<ToldBefore words={words} />}
      otherWay={map && <Button onClick={() => setPlanOver(map.pendingId)}>Plan and words</Button>}
      about={map && <MapSize squares={map.squares!} />}
      name={
        <Field id="map-name" label="Name">
          <input
            id="map-name"
            className="input"
            data-nothing-lost
            maxLength={200}
            value={name}
            onChange={({ target }) => setForm({ name: target.value })}
          />
        </Field>
      }
      onDraw={draw}
      onDecided={told.clear}
      onClose={onClose}
      onKeep={keep}
      keepLabel="Keep as battle map"
      keepHint={`Goes to ${subject.goesTo}`}
      canKeep={name.trim() !== ''}
      easel={sheet}
      left={
        map ? (
          <Button look="danger" onClick={() => void discard()}>
            Discard
          </Button>
        ) : (
          <>
            <Button onClick={answer ? () => setPlanOver(undefined) : onClose}>
              {answer ? 'Back to the map' : 'Cancel'}
            </Button>
            <Button onClick={() => void importMap()}>Import a battle map…</Button>
            {service.plan && (
              <FollowMenu follow={follow} cols={words.cols} onChange={subject.changeFollow} />
            )}
          </>
        )
      }
    />
  );
}

function MapSize({ squares: { cols, rows } }: { squares: MapSquares }) {
  const units = useUnits();
  return `${cols} × ${rows} squares, ${squaresText(cols, units)} × ${squaresText(rows, units)}`;
}

/** In short: the plan has all of it. */
function ToldBefore({ words: { description, time, mood, style } }: Pick<MapWords, 'words'>) {
  const looks = [time, mood !== 'neutral' && mood, style].filter(Boolean);
  return (
    <p className="told-before">
      {description} {upperFirst(looks.join(', '))}.
    </p>
  );
}

/** "these words, 1 example and the plan" */
function whatGoes({ follow, hasPlan, examplesSent }: ReturnType<typeof useMapWords>): string {
  const examples =
    examplesSent > 0 && (examplesSent === 1 ? ', 1 example' : `, ${examplesSent} examples`);
  const layout = follow ? ' and the part of the picture' : hasPlan && ' and the plan';
  return ['these words', examples, layout].filter(Boolean).join('');
}
