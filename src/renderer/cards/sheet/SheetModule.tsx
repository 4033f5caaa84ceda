import { ScreenFrame, ScreenHeader } from '@renderer/kit';
import { callChannel } from '@renderer/store/callChannel';
import { keepIfEqual } from '@renderer/store/keepIfEqual';
import { useBoard } from '@renderer/store/useBoard';
import type { SheetView } from '@shared/cards/sheet';
import { useCallback, useEffect, useRef, useState } from 'react';
import { CardSheet } from './CardSheet';

/** One card as a screen of its own. */
export function SheetScreen() {
  const sheet = useBoard((s) => s.sheet);
  return (
    <ScreenFrame>
      {sheet ? (
        <CardSheet key={sheet.entity.id} sheet={sheet} />
      ) : (
        <>
          <ScreenHeader title="Card" />
          <p className="sheet-loading">Loading…</p>
        </>
      )}
    </ScreenFrame>
  );
}

/** A card's sheet inside another window or panel, of any width. */
export function SelectedCard({ id }: { id: string }) {
  const rev = useBoard((s) => s.rev);
  const [sheet, setSheet] = useState<SheetView | 'gone'>();
  const lastAsked = useRef(0);

  const load = useCallback(async () => {
    const number = ++lastAsked.current;
    const answer = await callChannel('sheet:view', { entityId: id }).catch(() => 'gone' as const);
    if (number === lastAsked.current) setSheet((shown) => keepIfEqual(shown, answer));
  }, [id]);

  // biome-ignore lint/correctness/useExhaustiveDependencies: each refresh of the window moves `rev`
  useEffect(() => {
    void load();
    return () => {
      lastAsked.current++;
    };
  }, [load, rev]);

  if (!sheet) return <p className="sheet-loading">Loading…</p>;
  if (sheet === 'gone') {
    return <p className="sheet-loading">This card was moved to History or no longer exists.</p>;
  }
  return <CardSheet key={sheet.entity.id} sheet={sheet} embedded reload={load} />;
}
