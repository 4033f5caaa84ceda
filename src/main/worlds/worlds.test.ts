import { readdirSync } from 'node:fs';
import { join } from 'node:path';
import { call } from '@main/shell/dispatcher';
import type { WorldOptions } from '@shared/worlds/world';
import { openTestCampaign } from '@tests/campaign';
import { addCard } from '@tests/cards';
import { jobsOver, openTestCore } from '@tests/jobs';
import sharp from 'sharp';
import { expect, test } from 'vitest';

const options: WorldOptions = {
  seed: 1,
  size: 'medium',
  land: 0.5,
  climate: 'temperate',
  settlements: 10,
};

function openMaker() {
  const campaign = openTestCampaign();
  const { core } = openTestCore(campaign);
  const ask = (input: object) => call(core, 'world:generate', { ...options, ...input }, 'here');
  const pictures = () => readdirSync(join(campaign.folder, 'assets/pending'));
  return { campaign, core, ask, pictures };
}

test('the last world asked for waits, and is kept once, as one step', async () => {
  const { campaign, core, ask, pictures } = openMaker();
  await ask({ size: 'small' });
  await jobsOver(core);
  for (const last of [{ land: 0.7 }, { climate: 'cold' }, {}]) await ask(last);
  await jobsOver(core);
  await core.jobs.cleared(10_000);
  const world = campaign.waitingWorld()!;
  expect(world.options).toEqual(options);
  expect(pictures()).toEqual([world.pendingId]);
  const picture = await sharp(campaign.pendingFile(world.pendingId)).metadata();
  expect(picture).toMatchObject({ format: 'png', width: 2048, height: 1366, channels: 3 });

  const keep = () => campaign.keepWorld(world.pendingId, 'Vessary', 2400);
  const [kept, again] = await Promise.allSettled([keep(), keep()]);
  expect(kept).toMatchObject({ value: { name: 'Vessary', widthKm: 2400, kind: 'world' } });
  expect(again).toMatchObject({ reason: new Error('That map is gone; make it again') });
  expect([pictures(), campaign.waitingWorld()]).toEqual([[], null]);
  const [map] = campaign.maps();
  expect(campaign.setting('active_map_id')).toBe(map!.id);
  expect(campaign.regionViews(map!.id)).toHaveLength(29);
  expect(campaign.log.undo()).toBe('Kept world map Vessary');
  expect([campaign.maps(), campaign.cardsInPlay()]).toEqual([[], []]);
});

test('each place of a kept world gets a card of its own, and the next world other names', async () => {
  const { campaign, core, ask } = openMaker();
  const make = async () => {
    await ask({});
    await jobsOver(core);
    return campaign.waitingWorld()!;
  };
  const first = await make();
  // It was given the name of a place of that world while the world waited.
  const { id } = addCard(campaign, { type: 'LOCATION', name: 'Stonecrest' });
  await campaign.keepWorld(first.pendingId, 'Vessary', null);
  const second = await make();
  await campaign.keepWorld(second.pendingId, 'Vessary', null);

  expect(campaign.entityRow(id).attributes.place_kind).toBeUndefined();
  const shapes = [first, second].map(({ regions }) => regions.map(({ polygon }) => polygon));
  expect(shapes[1]).toEqual(shapes[0]);
  const names = campaign.cardsInPlay().map(({ name }) => name);
  expect([names.length, new Set(names).size]).toEqual([1 + 29 + 29, 29 + 29]);
});

test('a world that could not be kept still waits, and goes when nobody wants it', async () => {
  const { campaign, core, ask, pictures } = openMaker();
  await ask({});
  await jobsOver(core);
  const { pendingId } = campaign.waitingWorld()!;
  campaign.db.exec('ALTER TABLE region_shape RENAME TO away');
  await expect(campaign.keepWorld(pendingId, 'Vessary', null)).rejects.toThrow();
  campaign.db.exec('ALTER TABLE away RENAME TO region_shape');
  expect(readdirSync(join(campaign.folder, 'assets/maps'))).toEqual([]);
  expect(campaign.waitingWorld()?.pendingId).toBe(pendingId);

  await ask({ seed: 2 });
  await call(core, 'world:discard', undefined, 'here');
  await core.jobs.cleared(10_000);
  expect([pictures(), campaign.waitingWorld()]).toEqual([[], null]);
});

test.each([{ seed: -1 }, { land: 0.8 }, { settlements: 'ten' }])('refuses %o', async (wrong) => {
  const { ask, core } = openMaker();
  expect(await ask(wrong)).toMatchObject({ ok: false });
  expect(core.jobs.list()).toEqual([]);
});
