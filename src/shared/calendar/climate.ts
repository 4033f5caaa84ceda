export const WEATHER_KINDS = ['clear', 'cloudy', 'rain', 'storm', 'snow', 'fog'] as const;
export type WeatherKind = (typeof WEATHER_KINDS)[number];

/** Short names, for the head of a table. */
export const WEATHER_KIND_LABELS: Record<WeatherKind, string> = {
  clear: 'Clear',
  cloudy: 'Cloud',
  rain: 'Rain',
  storm: 'Storm',
  snow: 'Snow',
  fog: 'Fog',
};

export const WEATHER_KIND_WORDS: Record<WeatherKind, { day: string; night: string }> = {
  clear: { day: 'Sunny', night: 'Clear' },
  cloudy: { day: 'Cloudy', night: 'Cloudy' },
  rain: { day: 'Raining', night: 'Raining' },
  storm: { day: 'Storm', night: 'Storm' },
  snow: { day: 'Snowing', night: 'Snowing' },
  fog: { day: 'Foggy', night: 'Foggy' },
};

/** "custom": the odds were set by hand. */
export const CLIMATES = ['temperate', 'cold', 'warm', 'desert', 'tropical', 'custom'] as const;
export type Climate = (typeof CLIMATES)[number];
export type ReadyClimate = Exclude<Climate, 'custom'>;

/** The rows of a climate's odds. */
const SEASON_ROW: Record<string, number> = { spring: 0, summer: 1, autumn: 2, fall: 2, winter: 3 };

/** How often each of `WEATHER_KINDS` comes up; the weights of a row are relative. */
const CLIMATE_ODDS: Record<ReadyClimate, number[][]> = {
  temperate: [
    [30, 30, 30, 5, 0, 5],
    [50, 25, 10, 12, 0, 3],
    [25, 35, 25, 5, 0, 10],
    [20, 35, 5, 5, 30, 5],
  ],
  cold: [
    [20, 35, 15, 5, 20, 5],
    [40, 30, 20, 5, 0, 5],
    [15, 35, 15, 5, 25, 5],
    [10, 30, 0, 5, 50, 5],
  ],
  warm: [
    [45, 25, 20, 7, 0, 3],
    [60, 15, 10, 13, 0, 2],
    [40, 30, 20, 7, 0, 3],
    [35, 35, 22, 5, 0, 3],
  ],
  desert: [
    [80, 12, 3, 3, 0, 2],
    [90, 6, 1, 2, 0, 1],
    [80, 13, 3, 3, 0, 1],
    [70, 20, 5, 3, 0, 2],
  ],
  tropical: [
    [35, 25, 30, 8, 0, 2],
    [25, 20, 35, 18, 0, 2],
    [30, 25, 32, 11, 0, 2],
    [45, 25, 22, 6, 0, 2],
  ],
};

/** One row of weather odds for each season; a season with a name of its own has spring's. */
export function climateOdds(climate: ReadyClimate, seasons: { name: string }[]): number[][] {
  return seasons.map(({ name }) => {
    const row = SEASON_ROW[name.trim().toLowerCase()] ?? 0;
    return [...CLIMATE_ODDS[climate][row]!];
  });
}
