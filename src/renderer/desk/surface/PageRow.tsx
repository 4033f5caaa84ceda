import { pageCount, pageInView, windowsOn, withNewPage, withoutPage } from '../arrangement/pages';
import { goToPage, swipeFrom } from './pages';
import { useDesk, useDeskStore } from './useDesk';

/** The pages of a narrow desk, in a row below it. */
export function PageRow() {
  const desk = useDeskStore();
  const state = useDesk((s) => s.state);
  const count = pageCount(state);
  const shown = pageInView(state);
  const isEmpty = windowsOn(state).length === 0;
  return (
    // biome-ignore lint/a11y/useSemanticElements: buttons, no fields
    <div
      className="page-row"
      role="group"
      aria-label="Desk pages"
      onPointerDown={(event) => swipeFrom(desk, event.nativeEvent)}
    >
      <button
        type="button"
        aria-label="Page to the left"
        disabled={shown === 0}
        onClick={() => goToPage(desk, shown - 1)}
      >
        ‹
      </button>
      {Array.from({ length: count }, (_, page) => (
        <button
          // biome-ignore lint/suspicious/noArrayIndexKey: a page is nothing but its place
          key={page}
          type="button"
          className="page-dot"
          aria-label={`Page ${page + 1}`}
          aria-current={page === shown || undefined}
          onClick={() => goToPage(desk, page)}
        />
      ))}
      <button
        type="button"
        aria-label="Page to the right"
        disabled={shown === count - 1}
        onClick={() => goToPage(desk, shown + 1)}
      >
        ›
      </button>
      <button
        type="button"
        title="An empty page at the end"
        onClick={() => desk.getState().change(withNewPage(state))}
      >
        + Page
      </button>
      {count > 1 && isEmpty && (
        <button type="button" onClick={() => desk.getState().change(withoutPage(state, shown))}>
          Remove page
        </button>
      )}
    </div>
  );
}
