import type { MenuItem } from '@renderer/kit';
import { libraryPlace } from '@renderer/store/libraryPlace';
import { webLabel } from '@renderer/store/site';
import { takeAway } from '@renderer/store/takeAway';
import { query, say } from '@renderer/store/useWindow';
import type { TokenEntry } from '@shared/pictures/tokens';

export const editToken = (tokenOf: string): void =>
  void libraryPlace.goTo({ tab: 'tokens', tokenOf });

/** What can be done with a token, wherever it is shown. */
export function tokenMenuItems({ entityId, name, exists, unreadable }: TokenEntry): MenuItem[] {
  const why = unreadable ? 'Its picture can’t be read' : 'Still being drawn';
  const whenDrawn = { disabled: !exists, hint: exists ? undefined : why };
  return [
    { label: 'Edit token…', onClick: () => editToken(entityId) },
    {
      label: 'Copy',
      ...whenDrawn,
      onClick: async () => {
        const copied = await query('token:copy', { entityId });
        if (copied !== undefined) say(`Copied the token of ${name}`);
      },
    },
    { label: 'Save as…', ...whenDrawn, onClick: () => void saveToken(entityId) },
    {
      label: webLabel('Open tokens folder'),
      onClick: () => void query('campaign:openFolder', { sub: 'tokens' }),
    },
    'separator',
    {
      label: 'Delete token',
      hint: 'Moves to History',
      danger: true,
      onClick: () => void takeAway('token:setRemoved', { entityId, removed: true }),
    },
  ];
}

export async function saveToken(entityId: string): Promise<void> {
  const file = await query('token:saveAs', { entityId });
  if (file) say(`Saved ${file}`);
}
