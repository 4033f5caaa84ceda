import { ReferenceBody } from '@renderer/desk/reference/ReferenceBody';
import type { Find } from '@renderer/desk/reference/useLookup';
import { late } from '@renderer/kit/late';
import type { DeskWindowProps } from '../deskKind';

const ItemsWindow = late(async () => (await import('./ItemsWindow')).ItemsWindow);

export function ItemsBody({ fields: { find } }: DeskWindowProps<{ find: Find | null }>) {
  return (
    <ReferenceBody>
      <ItemsWindow find={find} />
    </ReferenceBody>
  );
}
