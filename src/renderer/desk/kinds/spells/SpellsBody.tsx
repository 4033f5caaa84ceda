import { ReferenceBody } from '@renderer/desk/reference/ReferenceBody';
import type { Find } from '@renderer/desk/reference/useLookup';
import { late } from '@renderer/kit/late';
import type { DeskWindowProps } from '../deskKind';

const SpellsWindow = late(async () => (await import('./SpellsWindow')).SpellsWindow);

export function SpellsBody({
  fields: { hideTips, find },
  update,
}: DeskWindowProps<{ hideTips: boolean; find: Find | null }>) {
  return (
    <ReferenceBody
      tips={{
        hidden: hideTips,
        about: 'Show or hide the DM Tips under spells',
        onChange: (hideTips) => update({ hideTips }),
      }}
    >
      <SpellsWindow find={find} />
    </ReferenceBody>
  );
}
