import type { WorldOptions } from '@shared/worlds/world';
import { expect, it } from 'vitest';
import { generateWorld } from '../generateWorld';
import { paintWorld } from './paintWorld';
import { encodePng } from './png';

it('paints the same file for the same choices', async () => {
  const paint = async (options: Partial<WorldOptions>) => {
    const first: WorldOptions = {
      seed: 1,
      size: 'small',
      land: 0.5,
      climate: 'cold',
      settlements: 10,
    };
    const world = generateWorld({ ...first, ...options }, { width: 512, height: 342 });
    return encodePng(512, 342, await paintWorld(world, 1));
  };
  const [file, again, warm] = [await paint({}), await paint({}), await paint({ climate: 'warm' })];
  expect(file.equals(again)).toBe(true);
  expect(file.equals(warm)).toBe(false);
});
