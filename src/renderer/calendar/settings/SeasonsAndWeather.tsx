import { Button, ColourInput, IconButton, optionsOf, Select } from '@renderer/kit';
import { typeIntoNew } from '@renderer/kit/fields/typeIntoNew';
import { type Climate, WEATHER_KIND_LABELS, WEATHER_KINDS } from '@shared/calendar/climate';
import type { Season } from '@shared/calendar/definition';
import { X } from 'lucide-react';
import { useId } from 'react';
import { WholeNumberInput } from '../WholeNumberInput';
import type { CalendarPartProps } from './CalendarSettingsDialog';
import { addSeason, MOST, removeSeason, setClimate, setOdds } from './calendarEdits';

const CLIMATE_LABELS: Record<Climate, string> = {
  temperate: 'Temperate',
  cold: 'Cold',
  warm: 'Warm',
  desert: 'Desert',
  tropical: 'Tropical',
  custom: 'Custom',
};

export function SeasonsAndWeather({ def, onChange }: CalendarPartProps) {
  return (
    <>
      <Seasons def={def} onChange={onChange} />
      <WeatherOdds def={def} onChange={onChange} />
    </>
  );
}

function Seasons({ def: { seasons, months }, onChange }: CalendarPartProps) {
  const id = useId();
  const set = (at: number, part: Partial<Season>) =>
    onChange(({ seasons }) => ({ seasons: seasons.with(at, { ...seasons[at]!, ...part }) }));
  return (
    <section>
      <h3 className="section">Seasons</h3>
      <table className="calendar-seasons">
        <thead>
          <tr>
            <th scope="col">Season</th>
            <th scope="col">Starts</th>
            <th scope="col">
              <span className="sr">Remove</span>
            </th>
          </tr>
        </thead>
        <tbody>
          {seasons.map(({ name, colour, day, month }, at) => (
            // biome-ignore lint/suspicious/noArrayIndexKey: a season is known by its place
            <tr key={at}>
              <td>
                <ColourInput
                  label="Colour"
                  value={colour}
                  onCommit={(colour) => set(at, { colour })}
                />
                <input
                  id={`${id}-${at}-name`}
                  className="input"
                  aria-label="Season name"
                  maxLength={40}
                  value={name}
                  onChange={({ target }) => set(at, { name: target.value })}
                />
              </td>
              <td>
                <WholeNumberInput
                  id={`${id}-${at}`}
                  className="num"
                  label="Day"
                  text={String(day)}
                  min={1}
                  max={999}
                  onType={(day) => set(at, { day })}
                />
                <select
                  className="select"
                  aria-label="Month"
                  value={Math.min(month, months.length - 1)}
                  onChange={({ target }) => set(at, { month: Number(target.value) })}
                >
                  {months.map((month, place) => (
                    // biome-ignore lint/suspicious/noArrayIndexKey: months are known by their place
                    <option key={place} value={place}>
                      {month.name}
                    </option>
                  ))}
                </select>
              </td>
              <td>
                <IconButton
                  icon={X}
                  label={`Remove ${name}`}
                  onClick={() => onChange((def) => removeSeason(def, at))}
                />
              </td>
            </tr>
          ))}
        </tbody>
      </table>
      <div className="btn-row">
        <Button
          disabled={seasons.length >= MOST.seasons}
          onClick={() => {
            onChange(addSeason);
            void typeIntoNew(async () => `${id}-${seasons.length}-name`);
          }}
        >
          + Season
        </Button>
      </div>
    </section>
  );
}

function WeatherOdds({ def: { climate, seasons, weather }, onChange }: CalendarPartProps) {
  const id = useId();
  return (
    <section>
      <h3 className="section">Weather</h3>
      <Select
        id={`${id}-climate`}
        label="Climate"
        value={climate}
        options={optionsOf(CLIMATE_LABELS)}
        onChange={(climate) => onChange((def) => setClimate(def, climate))}
      />
      <p className="hint">
        Chance each day, by season (changing a number makes the climate Custom):
      </p>
      <table className="calendar-odds">
        <thead>
          <tr>
            <th scope="col">
              <span className="sr">Season</span>
            </th>
            {WEATHER_KINDS.map((kind) => (
              <th key={kind} scope="col">
                {WEATHER_KIND_LABELS[kind]}
              </th>
            ))}
          </tr>
        </thead>
        <tbody>
          {seasons.map(({ name }, season) => (
            // biome-ignore lint/suspicious/noArrayIndexKey: a season is known by its place
            <tr key={season}>
              <th scope="row">{name}</th>
              {WEATHER_KINDS.map((kind, at) => (
                <td key={kind}>
                  <WholeNumberInput
                    id={`${id}-${season}-${at}`}
                    className="num"
                    label={`${name} ${WEATHER_KIND_LABELS[kind]}`}
                    text={String(weather[season]?.[at] ?? 0)}
                    min={0}
                    max={1_000}
                    emptyMeans={0}
                    onType={(odds) => onChange((def) => setOdds(def, season, at, odds))}
                  />
                </td>
              ))}
            </tr>
          ))}
        </tbody>
      </table>
      <p className="hint">
        Rolled once per day and kept; the DM can change any day on the calendar. No AI.
      </p>
    </section>
  );
}
