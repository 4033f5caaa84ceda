import { presetCalendar } from '@shared/calendar/presets';
import { expect, test } from 'vitest';
import { skyState } from './skyState';

test('the sky has its weather word of the hour, and the moons that are not in History', () => {
  const def = presetCalendar('krynn')!;
  def.moons[0]!.status = 'defunct';
  def.moons[1]!.looks = [
    { look: 'blood', colour: '#b3261e', strength: 60, shape: 'round', from: 0, to: 0 },
  ];
  const weather = { 0: 'clear' as const };
  expect(skyState({ def, weather }, 1079).weatherWord).toBe('Sunny');
  const dusk = skyState({ def, weather }, 1080);
  expect(dusk).toMatchObject({ day: 0, weather: 'clear', weatherWord: 'Clear' });
  expect(dusk.moons.map(({ moon, look }) => [moon.name, look?.look])).toEqual([
    ['Lunitari', 'blood'],
    ['Nuitari', undefined],
  ]);
});
