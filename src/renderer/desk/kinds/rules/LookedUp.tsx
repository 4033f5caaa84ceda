import { Button, Dialog, DialogFoot, isTypingTarget } from '@renderer/kit';
import { isLetter } from '@renderer/kit/fields/typeOn';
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
  useEffect(() => {
    addEventListener('keydown', lookUpTyped);
    return () => removeEventListener('keydown', lookUpTyped);
  }, []);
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

/** Whoever types over a rule means the next one: the search takes the letters from the first on. */
function lookUpTyped(event: KeyboardEvent): void {
  if (!isLetter(event) || isTypingTarget(event)) return;
  const dialog = (event.target as Element).closest('[data-dialog="look-up"]');
  const search = dialog?.querySelector<HTMLInputElement>('input[type="search"]');
  search?.focus();
  search?.select();
}
