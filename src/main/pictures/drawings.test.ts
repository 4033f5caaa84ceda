import { existsSync, readdirSync } from 'node:fs';
import { join } from 'node:path';
import { AiProfile } from '@main/ai/aiProfile';
import { waitingPictures } from '@main/ai/askPicture';
import type { Asked } from '@main/shell/handlers';
import { openCampaign } from '@main/shell/openCampaign';
import type { DrawnPicture } from '@shared/pictures/drawn';
import { standInForTests } from '@tests/aiStandIn';
import { openTestCampaign } from '@tests/campaign';
import { addCard } from '@tests/cards';
import { jobsOver, openTestCore } from '@tests/jobs';
import sharp from 'sharp';
import { beforeEach, expect, test, vi } from 'vitest';
import { drawingHandlers } from './drawingHandlers';
import { suggestPicture } from './drawings';

vi.spyOn(console, 'error').mockImplementation(() => {});
const standIn = standInForTests();
beforeEach(() => {
  standIn.sent.length = 0;
});

function openStudio(provider = 'openai-image') {
  const campaign = openTestCampaign();
  const { core, jobs } = openTestCore(campaign);
  const profile = { ai: AiProfile.parse({ ai: { image: provider } }) };
  Object.assign(core, {
    profile,
    keys: { get: async () => 'a-secret-key', has: async () => true },
  });
  const asked = { core, campaign } as Asked;
  const { id: entityId } = addCard(campaign, { name: 'Mira' });
  const pending = join(campaign.folder, 'assets/pending');
  const plain = { styleIds: [], smaller: false, outline: null };
  return {
    campaign,
    core,
    asked,
    entityId,
    files: () => (existsSync(pending) ? readdirSync(pending) : []),
    waiting: () => jobs.waiting().map(({ result }) => result as DrawnPicture),
    draw: async (more: object = {}) => {
      const request = { entityId, prompt: 'A harbour pilot', ...plain, ...more };
      await drawingHandlers['entity:drawPicture'](request, asked);
      await jobsOver(core);
    },
    change: async (input: object) => {
      const request = { change: 'add a lantern', add: false, marks: null, ...input };
      await drawingHandlers['image:update'](request as never, asked);
      await jobsOver(core);
    },
  };
}

test('a drawn picture is thrown away only when the next one is there', async () => {
  const { draw, change, files, waiting, asked } = openStudio();
  await draw();
  const [first] = waiting();
  expect(files()).toEqual([first!.pendingId]);
  standIn.replies = [{ status: 503, body: 'busy' }];
  await draw();
  expect(waiting()).toEqual([first]);
  expect(files()).toEqual([first!.pendingId]);

  await change({ of: { pendingId: first!.pendingId } });
  const [changed] = waiting();
  expect(standIn.sent.at(-1)!.words).toMatch(/^Change the first attached picture: add a lantern\./);
  expect(changed!.prompt).toBe('A harbour pilot');
  await expect.poll(files).toEqual([changed!.pendingId]);
  await drawingHandlers['image:discard']({ pendingId: changed!.pendingId }, asked);
  expect([...waiting(), ...files()]).toEqual([]);
});

test('it waits while the campaign is closed, and open on another computer, until it is kept', async () => {
  const { campaign, draw, core, asked, entityId, files, waiting } = openStudio();
  await draw();
  await campaign.close();
  await openCampaign(campaign.folder).close();
  const again = openCampaign(campaign.folder, waitingPictures(core));
  const [{ pendingId, source }] = waiting() as [DrawnPicture];
  expect(files()).toEqual([pendingId]);
  await drawingHandlers['entity:keepPicture'](
    { entityId, pendingId, source },
    { ...asked, campaign: again },
  );
  expect(again.entityRow(entityId).attributes).toMatchObject({
    picture: 'pictures/Mira_1.png',
    picture_source: 'OpenAI images · gpt-image-1',
  });
  expect([...waiting(), ...files()]).toEqual([]);
  await again.close();
});

test('the layout goes first, then as many examples as the service takes', async () => {
  const { campaign, draw } = openStudio();
  const create = { width: 4000, height: 3000, channels: 3, background: 'red' } as const;
  const file = join(campaign.folder, 'large.png');
  await sharp({ create }).png().toFile(file);
  const { added } = await campaign.addPictures([file, file, file, file], 'Art');
  const sketch = sharp({ create: { ...create, width: 1024, height: 1024 } });
  const png = (await sketch.png().toBuffer()).toString('base64');
  const sizes = () => standIn.sent.at(-1)!.pictures.map(({ width, height }) => [width, height]);
  await draw({ styleIds: ['house:watercolour', ...added], outline: { png } });
  expect(sizes()).toEqual([
    [1024, 1024],
    [800, 800],
    [1536, 1152],
    [1536, 1152],
  ]);
  await draw({ styleIds: [added[0]], smaller: true });
  expect(sizes()).toEqual([[1024, 768]]);
});

test('marks go only to services that take two pictures', async () => {
  const create = { width: 10, height: 10, channels: 4, background: 'red' } as const;
  const png = (await sharp({ create }).png().toBuffer()).toString('base64');
  const marks = { png, labels: [{ colour: '#d62828', label: 'a hand.' }] };
  for (const [provider, count] of [
    ['openai-image', 2],
    ['stability', 1],
  ] as const) {
    const { draw, change, waiting } = openStudio(provider);
    await draw();
    await change({ of: { pendingId: waiting()[0]!.pendingId }, marks });
    const { pictures, words } = standIn.sent.at(-1)!;
    expect(pictures).toHaveLength(count);
    expect(words.includes('The red marks: a hand.')).toBe(count === 2);
    expect(words.includes('marks')).toBe(count === 2);
  }
});

test('a card tells how it looks', () => {
  const campaign = openTestCampaign();
  const tell = (card: object) => suggestPicture(campaign, addCard(campaign, card).id);
  expect(tell({ name: 'Mira' })).toEqual({
    subject: 'An illustration of a character named Mira.',
    description: '',
    figure: 'Full figure, set in a fitting place.',
  });
  const attributes = { description: 'Old', appearance: 'One eye', summary: 'A pilot' };
  expect(tell({ attributes }).description).toBe('Old One eye');
  expect(tell({ name: 'Bell', type: 'ITEM', attributes: { summary: 'It hums' } })).toEqual({
    subject: 'An illustration of an item named Bell.',
    description: 'It hums',
    figure: '',
  });
});
