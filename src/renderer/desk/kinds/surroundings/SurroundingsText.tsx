import { useSnowDepth } from '@renderer/calendar/sky/useSnowDepth';
import { skyState } from '@renderer/calendar/skyState';
import { useWindow } from '@renderer/store/useWindow';
import { WEATHER_KIND_LABELS } from '@shared/calendar/climate';
import { dateOfDay } from '@shared/calendar/dates';
import { LIGHT_LABELS, skyAt } from '@shared/calendar/sky';
import { feelOf } from '@shared/calendar/surroundings/feel';
import { surroundingsText } from '@shared/calendar/surroundings/lines';
import { type SurroundingSetting, seasonWord } from '@shared/calendar/surroundings/settings';
import { snowText } from '@shared/calendar/surroundings/snow';
import { airText, temperatureAt } from '@shared/calendar/surroundings/temperature';
import { seasonOn } from '@shared/calendar/weather';

interface SurroundingsTextProps {
  setting: SurroundingSetting;
  another: number;
  roll: number;
}

export function SurroundingsText({ setting, another, roll }: SurroundingsTextProps) {
  const calendar = useWindow((s) => s.calendar);
  const minutes = useWindow((s) => s.info?.clockMin ?? 0);
  const units = useWindow((s) => s.info?.units ?? 'imperial');
  const snow = snowText(useSnowDepth(minutes, setting), units);
  if (!calendar) return null;

  const { def } = calendar;
  const { day, weather } = skyState(calendar, minutes);
  const seasonAt = seasonOn(def, dateOfDay(def, day));
  const seasonName = def.seasons[seasonAt]?.name;
  const season = seasonName === undefined ? 'spring' : seasonWord(seasonName, seasonAt);
  const { light } = skyAt(minutes);
  const degrees = Math.round(temperatureAt({ ...calendar, minutes, setting, roll }));
  const { feel, wear } = feelOf(degrees, weather);
  const text = surroundingsText({ day, light, weather, season, setting, another });
  const rows = {
    Temp: `${airText(degrees, units)}, ${feel}.`,
    Wear: wear,
    Sky: text.sky,
    Sights: snow ? `${text.sights} ${snow}` : text.sights,
    Sounds: text.sounds,
    Smells: text.smells,
    Season: text.season,
  };
  return (
    <div className="surroundings">
      <p className="hint">
        {[WEATHER_KIND_LABELS[weather], LIGHT_LABELS[light], seasonName ?? 'Spring'].join(' · ')}
      </p>
      <dl>
        {Object.entries(rows).map(([label, value]) => (
          <div key={label}>
            <dt>{label}</dt>
            <dd>{value}</dd>
          </div>
        ))}
      </dl>
    </div>
  );
}
