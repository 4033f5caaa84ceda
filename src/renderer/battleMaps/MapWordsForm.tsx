import type { useImageService } from '@renderer/ai/useImageService';
import { Button, CheckBox, Field } from '@renderer/kit';
import { StoredFold } from '@renderer/kit/panels/StoredFold';
import { Choice } from '@renderer/pictures/drawing/Choice';
import { MoreWords } from '@renderer/pictures/drawing/MoreWords';
import { StyleExamples } from '@renderer/pictures/drawing/StyleExamples';
import { hasStartMarks } from '@shared/battleMaps/blueprint';
import {
  ALL_BATTLE_FEATURES,
  BATTLE_FEATURES,
  BATTLE_MOODS,
  BATTLE_SEASONS,
  BATTLE_SETTINGS,
  BATTLE_STYLES,
  BATTLE_TERRAINS,
  BATTLE_TIMES,
  BATTLE_WEATHERS,
  type BattleFeature,
  type BattleTime,
  isUnderRoof,
} from '@shared/battleMaps/options';
import { LONGEST_BLUEPRINT } from '@shared/battleMaps/requests';
import { useState } from 'react';
import type { Subject } from './subjects';
import type { MapWords } from './useMapWords';

interface MapWordsFormProps {
  told: MapWords;
  subject: Subject;
  service: ReturnType<typeof useImageService>;
}

const TIMES = Object.keys(BATTLE_TIMES) as BattleTime[];

/** What the map is told beside its plan. The first choices come from the scene, the place and the clock. */
export function MapWordsForm({ told, subject, service }: MapWordsFormProps) {
  const { form, setForm, auto, words, look, follow, plan, hasPlan, blueprint } = told;
  return (
    <>
      <Field
        id="map-description"
        label="What is there"
        hint={
          words.description.trim() === auto.description.trim() ? (
            auto.description && (subject.description ? subject.from : 'From where the party is')
          ) : (
            <Button look="link" onClick={() => setForm({ description: undefined })}>
              {auto.description ? 'Back to the scene text' : 'Clear'}
            </Button>
          )
        }
      >
        <textarea
          id="map-description"
          className="area"
          data-nothing-lost
          rows={4}
          maxLength={2000}
          placeholder="A ruined chapel: collapsed roof at the north end, pews in rows, a crypt stair in the south-east corner…"
          value={words.description}
          onChange={({ target }) => setForm({ description: target.value })}
        />
      </Field>
      <Features told={told} />
      <div className="draw-choices">
        <Choice
          id="map-setting"
          label="Setting"
          value={words.setting}
          choices={BATTLE_SETTINGS}
          auto={{
            value: auto.setting,
            from: 'the place',
            onBack: () => setForm({ setting: undefined, features: undefined }),
          }}
          onChange={(setting) => setForm({ setting, features: undefined })}
        />
        <Choice
          id="map-time"
          label="Light"
          value={words.time}
          choices={TIMES}
          auto={{ value: auto.time, from: 'the clock', onBack: () => setForm({ time: undefined }) }}
          onChange={(time) => setForm({ time })}
        />
        <Choice
          id="map-mood"
          label="Mood"
          value={words.mood}
          choices={BATTLE_MOODS}
          onChange={(mood) => setForm({ mood })}
        />
        <Choice
          id="map-style"
          label="Style"
          value={words.style}
          choices={BATTLE_STYLES}
          onChange={(style) => setForm({ style })}
        />
        {follow && (
          <Choice
            id="map-buildings"
            label="Buildings show"
            value={follow.buildings}
            choices={['inside', 'roofs']}
            onChange={(buildings) => void subject.changeFollow({ ...follow, buildings })}
          />
        )}
      </div>
      {!follow && (
        <div className="map-plan-goes">
          <CheckBox checked={form.usesPlan} onChange={(usesPlan) => setForm({ usesPlan })}>
            Keep every wall where I drew it
          </CheckBox>
          {hasPlan && plan.labels.length > 0 && (
            <CheckBox
              checked={form.writesLabels}
              onChange={(writesLabels) => setForm({ writesLabels })}
            >
              Write my labels on the map
            </CheckBox>
          )}
          {hasPlan && hasStartMarks(plan) && (
            <CheckBox
              checked={form.showsStarts}
              onChange={(showsStarts) => setForm({ showsStarts })}
            >
              Show where the sides start
            </CheckBox>
          )}
          {hasPlan && !service.plan && service.asked && (
            <p className="hint">
              {service.asked.name} sees no pictures: it gets the plan in words.
            </p>
          )}
        </div>
      )}
      <StoredFold title="More" of="drawing a map" brief="terrain, weather, examples, words">
        <div className="draw-choices">
          <Choice
            id="map-terrain"
            label="Terrain"
            value={words.terrain}
            choices={BATTLE_TERRAINS}
            auto={{
              value: auto.terrain,
              from: 'the description',
              onBack: () => setForm({ terrain: undefined }),
            }}
            onChange={(terrain) => setForm({ terrain })}
          />
          {!isUnderRoof(words.setting) && (
            <>
              <Choice
                id="map-weather"
                label="Weather"
                value={words.weather}
                choices={BATTLE_WEATHERS}
                onChange={(weather) => setForm({ weather })}
              />
              <Choice
                id="map-season"
                label="Season"
                value={words.season}
                choices={BATTLE_SEASONS}
                onChange={(season) => setForm({ season })}
              />
            </>
          )}
        </div>
        <Field id="map-extra" label="Anything else">
          <textarea
            id="map-extra"
            className="area"
            data-nothing-lost
            rows={2}
            maxLength={600}
            placeholder="A broken statue in the middle, the north wall half collapsed…"
            value={words.extra}
            onChange={({ target }) => setForm({ extra: target.value })}
          />
        </Field>
        {service.examples > 0 && <StyleExamples look={look} />}
        <MoreWords look={look} use="battle" service={service} />
        {blueprint && (
          <details>
            <summary>Words that go with the plan</summary>
            <p className="words-sent">{blueprint}</p>
          </details>
        )}
      </StoredFold>
      {blueprint && blueprint.length > LONGEST_BLUEPRINT && (
        <p className="problem" role="status">
          The labels of this plan are too many to send: take some of its {plan.labels.length} away.
        </p>
      )}
    </>
  );
}

const FIRST_SHOWN = 6;

function Features({ told: { words, setForm } }: { told: MapWords }) {
  const [showsAll, setShowsAll] = useState(false);
  const { features } = words;
  const [shown] = useState(() =>
    ALL_BATTLE_FEATURES.toSorted(
      (a, b) => Number(features.includes(b)) - Number(features.includes(a)),
    ),
  );
  const toggle = (feature: BattleFeature) =>
    setForm({
      features: features.includes(feature)
        ? features.filter((one) => one !== feature)
        : [...features, feature],
    });
  return (
    <section>
      <div className="sec-row">
        <span className="field-label">Include</span>
        <span className="btn-row">
          <Button
            look="link"
            title={`What is usual for ${words.setting}`}
            onClick={() => setForm({ features: undefined })}
          >
            Usual
          </Button>
          <Button look="link" onClick={() => setForm({ features: [] })}>
            None
          </Button>
          <Button look="link" onClick={() => setShowsAll(!showsAll)}>
            {showsAll ? 'Fewer' : `${shown.length - FIRST_SHOWN} more`}
          </Button>
        </span>
      </div>
      {/* biome-ignore lint/a11y/useSemanticElements: a fieldset would be a grid in one browser only */}
      <div className="map-features" role="group" aria-label="Include">
        {shown
          .filter((feature, at) => showsAll || at < FIRST_SHOWN || features.includes(feature))
          .map((feature) => (
            <button
              key={feature}
              type="button"
              aria-pressed={features.includes(feature)}
              onClick={() => toggle(feature)}
            >
              {BATTLE_FEATURES[feature][0]}
            </button>
          ))}
      </div>
    </section>
  );
}
