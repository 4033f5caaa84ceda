import { ScreenFrame, ScreenHeader } from '@renderer/kit';
import { useAnswerOrFailure } from '@renderer/store/useAnswer';
import { useWindow } from '@renderer/store/useWindow';
import { CardSheet } from './CardSheet';

/** One card as a screen of its own. */
export function SheetScreen() {
  const sheet = useWindow((s) => s.sheet);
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
  const { answer: sheet, failure } = useAnswerOrFailure('sheet:view', { entityId: id });
  if (failure) {
    return <p className="sheet-loading">This card was moved to History or no longer exists.</p>;
  }
  if (!sheet) return <p className="sheet-loading">Loading…</p>;
  return <CardSheet key={sheet.entity.id} sheet={sheet} embedded />;
}
