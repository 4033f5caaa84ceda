import type { Shelf } from '@renderer/desk/reference/entries';
import { ReferenceBody } from '@renderer/desk/reference/ReferenceBody';
import { OpenRule } from '@renderer/desk/reference/RuleAdvice';
import type { Find } from '@renderer/desk/reference/useLookup';
import { late } from '@renderer/kit/late';
import type { DeskWindowProps } from '../deskKind';

const ReferenceWindow = late(async () => (await import('./ReferenceWindow')).ReferenceWindow);

export interface Fields {
  rulesTab: Shelf;
  hideTips: boolean;
  find: Find | null;
}

export function RulesBody({ fields, update }: DeskWindowProps<Fields>) {
  const { rulesTab, hideTips, find } = fields;
  const openRule = (title: string, key: string) =>
    update({ rulesTab: 'rules', find: { q: title, key, at: Date.now() } });
  return (
    <ReferenceBody
      tips={{
        hidden: hideTips,
        about: 'Show or hide the DM Tips',
        onChange: (hideTips) => update({ hideTips }),
      }}
    >
      <OpenRule value={openRule}>
        <ReferenceWindow tab={rulesTab} setTab={(rulesTab) => update({ rulesTab })} find={find} />
      </OpenRule>
    </ReferenceBody>
  );
}
