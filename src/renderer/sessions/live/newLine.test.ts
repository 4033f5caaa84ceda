import { useBoard } from '@renderer/store/useBoard';
import type { CampaignInfo } from '@shared/store/campaignInfo';
import { expect, test, vi } from 'vitest';
import { changeLine, logNewLine, typedLine } from './newLine';

const openCampaign = (folder: string) => useBoard.setState({ info: { folder } as CampaignInfo });

test('a line that could not be logged is written again, with what was typed since, in its own campaign', async () => {
  const act = vi.fn(async () => {
    changeLine({ text: 'and left' });
    return undefined;
  });
  const before = useBoard.getState();
  useBoard.setState({ act: act as typeof before.act });
  openCampaign('/tide');
  changeLine({ text: 'They came', minutes: 15 });
  expect(await logNewLine()).toBe(false);
  expect(typedLine()).toBe('They came\nand left');
  openCampaign('/other');
  expect(typedLine()).toBe('');
  useBoard.setState(before, true);
});
