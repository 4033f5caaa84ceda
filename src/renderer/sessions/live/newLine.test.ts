import { useWindow } from '@renderer/store/useWindow';
import type { CampaignInfo } from '@shared/store/campaignInfo';
import { expect, test, vi } from 'vitest';
import { changeLine, logNewLine, typedLine } from './newLine';

const openCampaign = (folder: string) => useWindow.setState({ info: { folder } as CampaignInfo });

test('a line that could not be logged is written again, with what was typed since, in its own campaign', async () => {
  const invoke = async () => {
    changeLine({ text: 'and left' });
    return { ok: false, error: 'The disk is full' };
  };
  vi.stubGlobal('window', { corvane: { invoke } });
  const before = useWindow.getState();
  openCampaign('/tide');
  changeLine({ text: 'They came', minutes: 15 });
  expect(await logNewLine()).toBe(false);
  expect(typedLine()).toBe('They came\nand left');
  openCampaign('/other');
  expect(typedLine()).toBe('');
  useWindow.setState(before, true);
});
