import { Candle } from '@renderer/calendar/Candle';
import { useLighting, useNight } from '@renderer/calendar/lighting';
import { Tool, useAfterPaint } from '@renderer/kit';
import { useBoardPrefs } from '@renderer/store/preferences/useBoardPrefs';
import { useWindow } from '@renderer/store/useWindow';
import type { BoardView } from '@shared/board/boards';
import { Bookmark, EyeOff, Waypoints } from 'lucide-react';
import { useMemo } from 'react';
import { CardTool, NoteTool, PictureTool } from '../adding/AddTools';
import { useCanvas, useCanvasStore } from '../canvas/useCanvas';
import { LayerTools } from '../hints/LayerTools';
import { MapViewTool } from './MapViewTool';
import { closePanel, openPanel, useIsOpen } from './openPanel';

/** What can be put on the board, and what it shows. */
export function ToolColumn() {
  const clockMin = useWindow((s) => s.info?.clockMin ?? 0);
  const isNight = useNight(clockMin);
  const [followsDay] = useLighting();
  return (
    <section className="tools" aria-label="Board tools">
      <h3>ADD</h3>
      <CardTool />
      <NoteTool />
      <PictureTool />
      <h3>SHOW</h3>
      <LinksTool />
      <StoryTool />
      <MapViewTool />
      <HiddenTool />
      <LayerTools />
      <Candle lit={isNight || !followsDay} />
    </section>
  );
}

/*
 * Links and Story change what stands back on the board also while the side panel is folded away. So they
 * stay pressed then, and a press brings the panel back.
 */

function LinksTool() {
  const isOn = useWindow((s) => s.panel === 'connections');
  const isOpen = useIsOpen('connections');
  const isAsked = useCanvas((s) => s.listsAllLinks);
  const listsAll = useWindow((s) => s.selection?.kind !== 'entity') || isAsked;
  const canvas = useCanvasStore();
  return (
    <Tool
      icon={Waypoints}
      pressed={isOn}
      title="Edit link kinds and colours, hide or remove links"
      onClick={() => {
        canvas.setState({ listsAllLinks: true });
        if (isOpen && listsAll) closePanel();
        else openPanel('connections');
      }}
    >
      Links
    </Tool>
  );
}

function StoryTool() {
  const isOn = useWindow((s) => s.panel === 'storylines');
  const isOpen = useIsOpen('storylines');
  return (
    <Tool
      icon={Bookmark}
      pressed={isOn}
      title="Edit storyline colours, acts and display"
      onClick={() => (isOpen ? closePanel() : openPanel('storylines'))}
    >
      Story
    </Tool>
  );
}

function HiddenTool() {
  const view = useAfterPaint(useWindow((s) => s.view!));
  const hidden = useMemo(() => hiddenCount(view), [view]);
  const { showHidden, set } = useBoardPrefs();
  return (
    <Tool
      icon={EyeOff}
      pressed={showHidden}
      title={`Show hidden cards greyed out (${hidden} hidden)`}
      onClick={() => set({ showHidden: !showHidden })}
    >
      {hidden > 0 ? `Hidden (${hidden})` : 'Hidden'}
    </Tool>
  );
}

function hiddenCount({ entities, items }: BoardView): number {
  const cards = entities.filter((card) => card.hidden);
  return cards.length + items.filter((item) => item.kind !== 'card' && item.hidden).length;
}
