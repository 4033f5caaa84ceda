import { ReferenceBody } from '@renderer/desk/reference/ReferenceBody';
import type { Find } from '@renderer/desk/reference/useLookup';
import { late } from '@renderer/kit/late';
import type { DeskWindowProps } from '../deskKind';

const ConditionsWindow = late(async () => (await import('./ConditionsWindow')).ConditionsWindow);

export function ConditionsBody({ fields: { find } }: DeskWindowProps<{ find: Find | null }>) {
  return (
    <ReferenceBody>
      <ConditionsWindow find={find} />
    </ReferenceBody>
  );
}
