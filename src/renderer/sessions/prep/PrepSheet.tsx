import { makeLinkContext, WordLinksContext } from '@renderer/kit/text/wordLinks';
import { act, useWindow } from '@renderer/store/useWindow';
import type { PrepScreenView, PrepView } from '@shared/sessions/prep';
import { type ReactNode, useDeferredValue, useMemo, useState } from 'react';
import { useOpeningLines } from './openLine';
import { PageHead } from './PageHead';
import { PrepSide } from './PrepSide';
import { PrepContext } from './prepContext';
import { SHEET_BOXES, usePrepSectionOrder } from './prepSections';
import { Steps } from './Steps';
import { SheetSection } from './sections/SheetSection';

interface PrepSheetProps {
  prep: PrepView;
  view: PrepScreenView;
}

interface WholeSheetProps extends PrepSheetProps {
  /** Another sheet was chosen and is on its way: what is typed by now is meant for that one. */
  isLeaving: boolean;
}

/** One sheet: the way through it, the page, and what stands beside it. */
export function PrepSheet({ prep, view, isLeaving }: WholeSheetProps) {
  const order = usePrepSectionOrder();
  const [cardId, setCardId] = useState<string | null>(null);
  useOpeningLines();
  return (
    <SheetTexts prep={prep} view={view} onCard={setCardId}>
      <main className="prep-layout" aria-label={`Session Prep ${prep.number}`} inert={isLeaving}>
        <Steps prep={prep} />
        <div key={prep.id} className="prep-page" onPointerDown={() => setCardId(null)}>
          <article className="page on-paper">
            <PageHead />
            <div className={SHEET_BOXES}>
              {order.map((section) => (
                <SheetSection key={section} section={section} />
              ))}
            </div>
          </article>
        </div>
        <PrepSide cardId={cardId} onBack={() => setCardId(null)} />
      </main>
    </SheetTexts>
  );
}

interface SheetTextsProps extends PrepSheetProps {
  /** What a linked word does. */
  onCard: (cardId: string) => void;
  isAlone?: boolean;
  children: ReactNode;
}

/** Hands the sheet to all its parts, and has their texts link names to cards. */
export function SheetTexts({ prep, view, onCard, isAlone = false, children }: SheetTextsProps) {
  const wordLinks = useDeferredValue(useWindow((s) => s.wordLinks));
  const { id, links } = prep;
  const words = useMemo(() => {
    const save = (links: PrepView['links']) => void act('prep:update', { id, patch: { links } });
    return wordLinks && makeLinkContext(wordLinks, links, save, onCard);
  }, [wordLinks, links, id, onCard]);
  const shown = useMemo(() => ({ prep, view, isAlone }), [prep, view, isAlone]);
  return (
    <PrepContext.Provider value={shown}>
      <WordLinksContext.Provider value={words}>{children}</WordLinksContext.Provider>
    </PrepContext.Provider>
  );
}
