import { WEATHER_KIND_WORDS, type WeatherKind } from '@shared/calendar/climate';

const CLOUD = 'h8.7a3.3 3.3 0 0 0 .4-6.6 5 5 0 0 0-9.6-.9 3.8 3.8 0 0 0 .5 7.5z';

/** Line drawings on a grid of 20 × 20. */
const WEATHER_ICON_PATHS: Record<WeatherKind, string> = {
  clear:
    'M14 10a4 4 0 1 1-8 0 4 4 0 0 1 8 0zM10 2v1.8M10 16.2V18M2 10h1.8M16.2 10H18M4.3 4.3l1.3 1.3M14.4 14.4l1.3 1.3M4.3 15.7l1.3-1.3M14.4 5.6l1.3-1.3',
  cloudy: `M5.8 15.5${CLOUD}`,
  rain: `M5.8 12.5${CLOUD}M7 15l-.9 2.6M10.4 15l-.9 2.6M13.8 15l-.9 2.6`,
  storm: `M5.8 11.5${CLOUD}M10.8 11.5l-2.3 3.3h3l-2.3 3.4`,
  snow: `M5.8 12.5${CLOUD}M6 15.3v.01M10 15.3v.01M14 15.3v.01M8 18v.01M12 18v.01`,
  fog: 'M3 6h14M2 10h16M4 14h12',
};

interface WeatherIconProps {
  kind: WeatherKind;
  /** Pixels. */
  size?: number;
}

/** The weather as a small sign, which says its word. */
export function WeatherIcon({ kind, size = 16 }: WeatherIconProps) {
  const word = WEATHER_KIND_WORDS[kind].day;
  return (
    <svg
      width={size}
      height={size}
      viewBox="0 0 20 20"
      fill="none"
      stroke="currentColor"
      strokeWidth="1.5"
      strokeLinecap="round"
      strokeLinejoin="round"
      role="img"
      aria-label={word}
      pointerEvents="bounding-box"
    >
      <title>{word}</title>
      <path d={WEATHER_ICON_PATHS[kind]} />
    </svg>
  );
}
