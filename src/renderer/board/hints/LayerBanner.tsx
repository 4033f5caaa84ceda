import { Button } from '@renderer/kit';
import { useBoardPrefs } from '@renderer/store/preferences/useBoardPrefs';

/** Tells why the cards don't follow the hand. */
export function LayerBanner() {
  const { layer, set } = useBoardPrefs();
  if (layer === 'cards') return null;
  return (
    <p className="board-banner">
      A drag moves the background now.{' '}
      <Button look="link" onClick={() => set({ layer: 'cards' })}>
        Move cards again
      </Button>
    </p>
  );
}
