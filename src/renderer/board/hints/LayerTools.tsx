import { Tool } from '@renderer/kit';
import { useBoardPrefs } from '@renderer/store/preferences/useBoardPrefs';
import { useWindow } from '@renderer/store/useWindow';
import { IdCard, Map as MapIcon } from 'lucide-react';

/** What a drag moves: the cards, or the pictures behind them. Only where there are pictures. */
export function LayerTools() {
  const hasPictures = useWindow((s) => s.view!.items.some(({ kind }) => kind === 'image'));
  const { layer, set } = useBoardPrefs();
  if (!hasPictures && layer === 'cards') return null;
  return (
    <fieldset className="tool-group" aria-label="What a drag moves">
      <h3>DRAG MOVES</h3>
      <Tool
        icon={IdCard}
        pressed={layer === 'cards'}
        title="Drag cards, notes and links; the background stays put"
        onClick={() => set({ layer: 'cards' })}
      >
        Cards
      </Tool>
      <Tool
        icon={MapIcon}
        pressed={layer === 'background'}
        title="Drag and resize background pictures; the cards stay put"
        onClick={() => set({ layer: 'background', pictures: true })}
      >
        Background
      </Tool>
    </fieldset>
  );
}
