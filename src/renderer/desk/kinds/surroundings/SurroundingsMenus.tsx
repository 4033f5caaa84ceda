import { Button, useMenu } from '@renderer/kit';
import {
  type PartyLand,
  SETTING_LABELS,
  SURROUNDING_SETTINGS,
  type SurroundingSetting,
} from '@shared/calendar/surroundings/settings';
import { rerollWeather } from './rerollWeather';

interface LocationMenuProps {
  /** What the DM chose in place of what the map says. */
  kept: SurroundingSetting | null;
  land: PartyLand['land'];
  onChoose: (setting: SurroundingSetting | null) => void;
}

export function LocationMenu({ kept, land, onChoose }: LocationMenuProps) {
  const fromMap = land ? `${SETTING_LABELS[land.setting]} (${land.place})` : 'open country';
  const { button, menu } = useMenu('Location', () => [
    { label: `From the map: ${fromMap}`, checked: kept === null, onClick: () => onChoose(null) },
    'separator',
    ...SURROUNDING_SETTINGS.map((setting) => ({
      label: SETTING_LABELS[setting],
      checked: kept === setting,
      onClick: () => onChoose(setting),
    })),
  ]);
  return (
    <>
      <Button look="bar" title="Type of location the party is in (set from the map)" {...button}>
        Location ▾
      </Button>
      {menu}
    </>
  );
}

interface RerollMenuProps {
  onReroll: (what: { lines: boolean; weather: boolean }) => void;
}

export function RerollMenu({ onReroll }: RerollMenuProps) {
  const reroll = (lines: boolean, weather: boolean) => {
    onReroll({ lines, weather });
    if (weather) void rerollWeather();
  };
  const { button, menu } = useMenu('Reroll', () => [
    {
      label: 'Descriptions',
      hint: 'Other lines from the tables for the same moment',
      onClick: () => reroll(true, false),
    },
    {
      label: 'Weather and temperature',
      hint: 'Today’s weather rolled again from the season (shows on the Calendar too)',
      onClick: () => reroll(false, true),
    },
    { label: 'Everything', onClick: () => reroll(true, true) },
  ]);
  return (
    <>
      <Button
        look="bar"
        title="Reroll the descriptions, weather and temperature, or everything"
        {...button}
      >
        Reroll ▾
      </Button>
      {menu}
    </>
  );
}
