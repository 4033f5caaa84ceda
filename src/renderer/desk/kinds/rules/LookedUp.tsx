import { Button, Dialog, DialogFoot } from '@renderer/kit';
import { useTakesLetters } from '@renderer/kit/fields/useTakesLetters';
import { arriveIn } from '@renderer/kit/focus';
import { closeLookUp, type LookedUpRule, useLookedUp } from '@renderer/store/lookUp';
import { type ReactNode, useEffect, useLayoutEffect, useState } from 'react';
import type { Shelf } from '../../reference/entries';
import { type Fields, RulesBody } from './RulesBody';

/** A rule that was looked up over a screen without a desk: Esc leads back to where one was. */
export function LookedUp(): ReactNode {
  const rule = useLookedUp((s) => s.rule);
  useEffect(() => closeLookUp, []); // with its campaign
  return rule && <RulesDialog key={rule.at} rule={rule} />;
}

function RulesDialog({ rule: { tab, ...find } }: { rule: LookedUpRule }) {
  const [fields, setFields] = useState<Fields>({ rulesTab: tab as Shelf, hideTips: false, find });
  useTakesLetters('[data-dialog="look-up"] input[type="search"]'); // for the next rule
  return (
    <Dialog open wide title="Rules" kind="look-up" onClose={closeLookUp}>
      <Arrival />
      <RulesBody
        windowId="look-up"
        fields={fields}
        update={(patch) => setFields((now) => ({ ...now, ...patch }))}
      />
      <DialogFoot>
        <Button look="main" onClick={closeLookUp}>
          Close
        </Button>
      </DialogFoot>
    </Dialog>
  );
}

/** The focus goes to the entry that was asked for, not to the field for another search. */
function Arrival(): ReactNode {
  useLayoutEffect(() => {
    arriveIn(document.querySelector<HTMLElement>('[data-dialog="look-up"] > .cv-dialog-body')!);
  }, []);
  return null;
}
