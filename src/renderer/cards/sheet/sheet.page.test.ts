import { openKitPage } from '@tests/kitPage';
import { expect, test } from 'vitest';

test('sheets in other windows fit their place, and two on one page work side by side', async () => {
  const page = await openKitPage(['Card sheets']);
  const [wide, narrow] = [0, 1].map((at) => page.locator('.w-sheet').nth(at)) as [Host, Host];
  type Host = ReturnType<typeof page.locator>;
  const modify = wide.getByRole('button', { name: 'Modify image' });
  await narrow.getByRole('button', { name: 'Modify image' }).waitFor();

  const setWidth = (px: number) =>
    wide.evaluate((host, px) => {
      host.style.width = `${px}px`;
    }, px);
  await expect.poll(() => modify.count()).toBe(0);
  await setWidth(759);
  await modify.waitFor();
  await setWidth(760);
  await modify.waitFor({ state: 'detached' });

  await narrow.getByRole('button', { name: '+ Occupation' }).click();
  await page.keyboard.type('Clerk');
  expect(await narrow.getByLabel('Occupation').inputValue()).toBe('Clerk');
  expect(await wide.getByLabel('Occupation').count()).toBe(0);
  await narrow.getByRole('tab', { name: 'Links' }).click();
  expect(await wide.getByRole('tab', { selected: true }).textContent()).toMatch(/^Features/);
  const links = narrow.getByRole('region', { name: 'Links, secrets and clues' });
  const { width } = (await narrow.boundingBox())!;
  expect((await links.boundingBox())!.width).toBeGreaterThan(width * 0.8);
  await page.close();
});
