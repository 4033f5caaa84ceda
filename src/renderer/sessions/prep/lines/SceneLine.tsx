import { InlineField } from '@renderer/kit';
import { markScenePlayed } from '@renderer/sessions/record/playedScenes';
import { romanNumeral } from '@shared/board/storylineLooks';
import type { PrepLineView } from '@shared/sessions/prep';
import { hm } from '@shared/sessions/prepTimes';
import { SceneType } from '@shared/store/sessionKinds';
import { archiveItem } from '../../finder/scenes';
import { useIsOpen } from '../openLine';
import { usePrep } from '../prepContext';
import { EncounterFields } from './EncounterFields';
import { changeLine, type LineProps } from './lineProps';
import { PlaceSelect } from './PlaceSelect';
import { PrepLine } from './PrepLine';
import { TargetTimes } from './TargetTimes';

/** A likely scene, or an encounter as one. */
export function SceneLine(props: LineProps) {
  const { line, at } = props;
  const { id, title, targetStart, targetEnd } = line;
  const { number: prepNumber } = usePrep().prep;
  const isOpen = useIsOpen(id);
  const minutes = targetStart !== null && targetEnd !== null ? targetEnd - targetStart : null;
  const scene = { id, name: title || 'Scene', prepNumber, minutes };
  return (
    <PrepLine
      {...props}
      className={targetStart === null && targetEnd === null ? 'is-scene' : 'is-scene is-timed'}
      menu={[archiveItem(line)]}
      tick={{ word: 'Played', set: (isPlayed) => void markScenePlayed(scene, isPlayed) }}
    >
      {!isOpen && (
        <time>
          <i>{romanNumeral(at + 1)}</i>
          {targetStart !== null && hm(targetStart)}
          {targetEnd !== null && `–${hm(targetEnd)}`}
        </time>
      )}
      {line.encounter ? (
        <EncounterFields line={line} encounter={line.encounter} at={at} />
      ) : (
        <SceneFields line={line} at={at} />
      )}
    </PrepLine>
  );
}

function SceneFields({ line, at }: { line: PrepLineView; at: number }) {
  const { id, title, body, locationId, sceneType } = line;
  const isOpen = useIsOpen(id);
  return (
    <>
      <InlineField
        id={`${id}-title`}
        className="reads line-name"
        label={`Scene ${at + 1}: location`}
        maxLength={300}
        placeholder="Place and tension"
        value={title}
        onCommit={(title) => changeLine(id, { title })}
      />
      {isOpen && (
        <div className="line-grid">
          <PlaceSelect
            value={locationId}
            onChange={(locationId) => changeLine(id, { locationId })}
          />
          <select
            className="select"
            aria-label="Type"
            value={sceneType ?? 'other'}
            onChange={({ target }) => void changeLine(id, { sceneType: target.value as SceneType })}
          >
            {SceneType.options.map((type) => (
              <option key={type} value={type}>
                {TYPE_NAMES[type]}
              </option>
            ))}
          </select>
          <TargetTimes line={line} />
        </div>
      )}
      {(body || isOpen) && (
        <InlineField
          id={`${id}-body`}
          className="reads line-more"
          label="Tension"
          multiline
          rows={1}
          maxLength={10_000}
          placeholder="The harbourmaster knows what happened and won’t say."
          value={body}
          onCommit={(body) => changeLine(id, { body })}
        />
      )}
    </>
  );
}

const TYPE_NAMES: Record<SceneType, string> = {
  social: 'Social',
  exploration: 'Exploration',
  combat: 'Combat',
  other: 'Other',
};
