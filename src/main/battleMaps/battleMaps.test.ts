import { join } from 'node:path';
import { AiProfile } from '@main/ai/aiProfile';
import { drawingHandlers } from '@main/pictures/drawingHandlers';
import type { Asked } from '@main/shell/handlers';
import { PLAN_KEY, PLAN_SQUARE_PX } from '@shared/battleMaps/blueprint';
import type { DrawnPicture } from '@shared/pictures/drawn';
import { MAIN_FLOOR } from '@shared/places/building';
import { emptySketch, paintSketch, roomCells, type Sketch } from '@shared/places/sketch';
import { type Sent, standInForTests } from '@tests/aiStandIn';
import { openTestCampaign } from '@tests/campaign';
import { jobsOver, openTestCore } from '@tests/jobs';
import sharp from 'sharp';
import { beforeEach, expect, test, vi } from 'vitest';
import { battleMapsHandlers } from './handlers';

vi.spyOn(console, 'error').mockImplementation(() => {});
const standIn = standInForTests();
beforeEach(() => {
  standIn.sent.length = 0;
  standIn.otherwise = traced;
});

/** A service that draws exactly what it sees, in the shape that it was asked for. */
async function traced({ pictures, body }: Sent) {
  const [width, height] = String(body.size).split('x').map(Number);
  const drawn = await sharp(pictures[0]!.bytes)
    .resize(width, height, { fit: 'fill', kernel: 'nearest' })
    .png()
    .toBuffer();
  return { status: 200, body: { data: [{ b64_json: drawn.toString('base64') }] } };
}

function openTable(provider = 'openai-image') {
  const campaign = openTestCampaign();
  const { core, jobs } = openTestCore(campaign);
  const profile = { ai: AiProfile.parse({ ai: { image: provider } }) };
  Object.assign(core, {
    profile,
    keys: { get: async () => 'a-secret-key', has: async () => true },
  });
  const asked = { core, campaign } as Asked;
  const told = { key: 'encounter:1', name: 'Nave', prompt: 'A drowned church', smaller: false };
  return {
    campaign,
    asked,
    waiting: () => jobs.waiting().map(({ result }) => result as DrawnPicture),
    draw: async (more: object) => {
      const request = { ...told, styleIds: [], blueprint: null, follow: null, ...more };
      await battleMapsHandlers['battlemap:draw'](request as never, asked);
      await jobsOver(core);
    },
    change: async (pendingId: string) => {
      const input = { of: { pendingId }, change: 'put out the lamp', add: false, marks: null };
      await drawingHandlers['image:update'](input, asked);
      await jobsOver(core);
    },
  };
}

/** What a window sends of a plan. */
async function planPng({ cols, rows, cells }: Sketch): Promise<string> {
  const colours = [...cells].flatMap((cell) => {
    const hex = Number.parseInt((PLAN_KEY[cell]?.[0] ?? '#ffffff').slice(1), 16);
    return [hex >> 16, (hex >> 8) & 255, hex & 255];
  });
  const png = await sharp(Buffer.from(colours), { raw: { width: cols, height: rows, channels: 3 } })
    .resize(cols * PLAN_SQUARE_PX, rows * PLAN_SQUARE_PX, { fit: 'fill', kernel: 'nearest' })
    .png()
    .toBuffer();
  return png.toString('base64');
}

/** The walls of a picture, by the colour in the middle of each square. */
async function wallsIn(file: string, { cols, rows }: Sketch): Promise<string> {
  const { data, info } = await sharp(file)
    .removeAlpha()
    .raw()
    .toBuffer({ resolveWithObject: true });
  const squares = Array.from({ length: cols * rows }, (_, at) => {
    const x = Math.floor((((at % cols) + 0.5) * info.width) / cols);
    const y = Math.floor(((Math.floor(at / cols) + 0.5) * info.height) / rows);
    return data[(y * info.width + x) * 3]! < 60 ? '#' : ' ';
  });
  return squares.join('');
}

test.each([
  ['wide', 20, 12],
  ['narrow', 9, 31],
  ['square', 20, 20],
])('every wall of a %s plan lies on its square, also after a change', async (_, cols, rows) => {
  const { draw, change, campaign, asked, waiting } = openTable();
  const plan = paintSketch(emptySketch(cols, rows), roomCells(0, 1, cols - 1, rows - 1));
  await draw({ cols, rows, blueprint: { png: await planPng(plan), text: 'BLUEPRINT' } });
  await change(waiting()[0]!.pendingId);
  const [{ pendingId, prompt, source, squares }] = waiting() as [DrawnPicture];
  expect(squares).toEqual({ cols, rows });
  const kept = { pendingId, name: 'The nave', cols, prompt, source, gridShown: true };
  const map = await battleMapsHandlers['battlemap:keep'](kept, asked);
  expect(map).toMatchObject({ kind: 'battle', gridCols: cols, gridRows: rows, gridShown: true });
  const file = join(campaign.folder, 'assets', campaign.mapRow(map.id).image_path);
  expect(await wallsIn(file, plan)).toBe(plan.cells.replaceAll('.', ' '));
});

test('a map that could not be kept waits on, and can be kept then', async () => {
  const { draw, campaign, asked, waiting } = openTable();
  await draw({
    cols: 20,
    rows: 20,
    blueprint: { png: await planPng(emptySketch(20, 20)), text: '' },
  });
  const [{ pendingId, prompt, source }] = waiting() as [DrawnPicture];
  const kept = { pendingId, name: 'The nave', cols: 20, prompt, source, gridShown: false };
  const full = vi.spyOn(campaign.log, 'run').mockImplementationOnce(() => {
    throw new Error('The disk is full');
  });
  await expect(battleMapsHandlers['battlemap:keep'](kept, asked)).rejects.toThrow('full');
  full.mockRestore();
  expect(waiting()).toHaveLength(1);
  await battleMapsHandlers['battlemap:keep'](kept, asked);
  expect(waiting()).toHaveLength(0);
  expect(campaign.maps()).toHaveLength(1);
});

test('a map goes to whom it was drawn for in one step, and nothing of theirs goes for it', async () => {
  standIn.otherwise = 'drawn';
  const { draw, campaign, asked, waiting } = openTable();
  const cards = (['ENCOUNTER', 'BUILDING'] as const).map((type) =>
    campaign.createEntity({
      boardId: campaign.globalBoard().id,
      position: { x: 0, y: 0 },
      type,
      name: type,
      attributes: { floors: [{ id: MAIN_FLOOR, name: 'Taproom', layout: emptySketch(9, 9) }] },
    }),
  );
  const [fight, inn] = cards.map(({ id }) => id) as [string, string];
  for (const whom of [
    { kind: 'encounter' as const, id: fight },
    { kind: 'floor' as const, id: inn, floorId: MAIN_FLOOR },
  ]) {
    await draw({ cols: 20, rows: 20 });
    const before = campaign.entityRow(whom.id).attributes;
    const [{ pendingId, prompt, source }] = waiting() as [DrawnPicture];
    const kept = { pendingId, name: 'Nave', cols: 20, prompt, source, gridShown: false, whom };
    const { id } = await battleMapsHandlers['battlemap:keep'](kept, asked);
    const given = () => JSON.stringify(campaign.entityRow(whom.id).attributes).includes(id);
    expect(given()).toBe(true);
    expect(campaign.entityRow(whom.id).attributes).toMatchObject(before);
    campaign.log.undo();
    expect([given(), campaign.maps()]).toEqual([false, []]);
  }
});

test('a service that sees no pictures gets the plan in words', async () => {
  standIn.otherwise = 'drawn';
  const { draw, waiting } = openTable('replicate');
  const png = await planPng(emptySketch(20, 12));
  await draw({ cols: 20, rows: 12, blueprint: { png, text: 'BLUEPRINT: 1|##' } });
  expect(JSON.stringify(standIn.sent[0]!.body)).toContain('BLUEPRINT: 1|##');
  const { width, height } = waiting()[0]!;
  expect(width! / height!).toBeCloseTo(20 / 12, 2);
});
