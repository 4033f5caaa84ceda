import type { SceneContext } from '@main/places/sceneContext';
import { expect, test } from 'vitest';
import { scenePrompt } from './scenePrompt';

test('the question for a scene tells the latest of the log, long notes shortened, and the wish last', () => {
  const context: SceneContext = {
    campaignName: 'The Hollow Tide',
    when: '14 Marrowtide 1123 · 21:40',
    light: 'night',
    moon: 'none',
    weather: 'Clear',
    place: { name: 'Vessary', isOnRoad: true, inside: null, looks: 'Tar\n'.repeat(300), notes: '' },
    present: [{ name: 'Bryn', type: 'NPC' }],
    recent: ['1', '2', '3', '4', '5', '6', '7'],
    current: '',
  };
  const lines = scenePrompt(context, ' ').split('\n');
  expect(lines).toHaveLength(7);
  expect(lines[2]).toBe('Where the party is: on the road, in Vessary.');
  expect(lines[3]).toMatch(/: (?:Tar ){199}Tar…$/);
  expect(lines[5]).toBe('What just happened: 3 / 4 / 5 / 6 / 7');
  expect(lines[6]).toBe('Describe the scene as the party arrives or looks around.');
  const rework = scenePrompt({ ...context, place: null, current: 'No gulls.' }, 'darker');
  expect(rework).toContain('not placed on a map');
  expect(rework).toMatch(/to rework: No gulls\.\nThe DM asks for: darker$/);
});
