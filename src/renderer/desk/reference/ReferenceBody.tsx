import { Button, WindowTools } from '@renderer/kit';
import { TipsShown } from '@renderer/reference/TipAsides';
import { AddRuleBookButton } from '@renderer/rulebooks/import/openRuleBookImport';
import type { ReactNode } from 'react';

interface ReferenceBodyProps {
  /** Without it the window has no advice to hide. */
  tips?: { hidden: boolean; about: string; onChange: (hidden: boolean) => void };
  children: ReactNode;
}

/**
 * A reference window on the desk, with its tools. What it shows is loaded when it is first there: a desk
 * without rules pays nothing for them.
 */
export function ReferenceBody({ tips, children }: ReferenceBodyProps) {
  return (
    <TipsShown value={!tips?.hidden}>
      <WindowTools>
        {tips && (
          <Button
            look="bar"
            pressed={!tips.hidden}
            title={tips.about}
            onClick={() => tips.onChange(!tips.hidden)}
          >
            {!tips.hidden && '✓ '}Show Tips
          </Button>
        )}
        <AddRuleBookButton look="bar" />
      </WindowTools>
      {children}
    </TipsShown>
  );
}
