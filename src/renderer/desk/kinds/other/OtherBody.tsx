import { ReferenceBody } from '@renderer/desk/reference/ReferenceBody';
import type { Find } from '@renderer/desk/reference/useLookup';
import { late } from '@renderer/kit/late';
import type { DeskWindowProps } from '../deskKind';

const RulesWindow = late(async () => (await import('../rules/RulesWindow')).RulesWindow);

export function OtherBody({ fields: { find } }: DeskWindowProps<{ find: Find | null }>) {
  return (
    <ReferenceBody>
      <RulesWindow find={find} scope="other" />
    </ReferenceBody>
  );
}
