import { IconButton, Tabs, useSidePanel } from '@renderer/kit';
import { useWindow, type WindowState } from '@renderer/store/useWindow';
import { ChevronLeft, ChevronRight } from 'lucide-react';
import { type ComponentType, useLayoutEffect } from 'react';
import { useCanvas, useCanvasStore } from '../canvas/useCanvas';
import { BoardFinder } from '../finders/BoardFinder';
import { HistoryPanel } from '../history/HistoryPanel';
import { InspectorPanel } from '../inspector/InspectorPanel';
import { LinksPanel } from '../links/LinksPanel';
import { StoryPanel } from '../story/StoryPanel';
import { hideSide, openPanel, useIsUnfolded } from './openPanel';

const TABS = [
  { value: 'inspector', label: 'Inspector' },
  { value: 'connections', label: 'Links' },
  { value: 'storylines', label: 'Story' },
  { value: 'history', label: 'History' },
] as const satisfies { value: WindowState['panel']; label: string }[];

const PANELS: Record<WindowState['panel'], ComponentType<PanelProps>> = {
  inspector: InspectorPanel,
  connections: LinksPanel,
  storylines: StoryPanel,
  history: HistoryPanel,
};

export interface PanelProps {
  /** The card that is selected; null also where the panel is to show everything on the board. */
  cardId: string | null;
}

/**
 * The panel beside the board: the selected card, the links, the stories and the history. With nothing to
 * show it leaves its room to the board.
 */
export function SidePanel() {
  const panel = useWindow((s) => s.panel);
  const selection = useWindow((s) => s.selection);
  const listsAll = useCanvas((s) => s.listsAllLinks);
  const canvas = useCanvasStore();
  const isUnfolded = useIsUnfolded();
  useLayoutEffect(() => canvas.setState({ hasPanel: isUnfolded }), [canvas, isUnfolded]);
  const { style, grip } = useSidePanel('board-side', 'right', 360, 260);
  const Panel = PANELS[panel];

  if (!isUnfolded) {
    return (
      <IconButton
        icon={ChevronLeft}
        look="bar"
        className="side-unfold"
        label="Show the side panel"
        onClick={() => openPanel()}
      />
    );
  }
  const listsEverything = panel === 'connections' && listsAll;
  const cardId = selection?.kind === 'entity' && !listsEverything ? selection.id : null;
  return (
    <aside className="side scroll-fade" style={style} aria-label="Side panel">
      {grip}
      <div className="side-tabs">
        <Tabs
          label="Side panel"
          value={panel}
          choices={TABS}
          onChange={(panel) => {
            canvas.setState({ listsAllLinks: false });
            openPanel(panel);
          }}
        />
        <IconButton icon={ChevronRight} label="Hide the side panel" onClick={hideSide} />
      </div>
      <BoardFinder />
      <div className="side-body">
        <Panel cardId={cardId} />
      </div>
    </aside>
  );
}
