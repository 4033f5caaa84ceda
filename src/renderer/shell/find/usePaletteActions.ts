import { useLighting } from '@renderer/calendar/lighting';
import { endSessionLog } from '@renderer/sessions/record/EndSessionDialog';
import { ensureSessionLog } from '@renderer/sessions/record/sessionLogs';
import { useArrange } from '@renderer/store/preferences/arrange';
import { useSkin } from '@renderer/store/preferences/skin';
import { IS_WEB } from '@renderer/store/site';
import { useWindow } from '@renderer/store/useWindow';
import { ArrowDownUp, Lamp, Palette, Radio, Redo2, Undo2 } from 'lucide-react';
import { useMemo } from 'react';
import { campaignActions } from './campaignActions';
import type { ActionItem } from './paletteItem';
import { setupActions } from './setupActions';

/** Everything Find can do. What turns something over says what it would do now. */
export function usePaletteActions(): ActionItem[] {
  const steps = useWindow((s) => s.info?.undo);
  const isRecording = useWindow((s) => !!s.info?.recording);
  const [skin, setSkin] = useSkin();
  const [isLit, setLit] = useLighting();
  const [showsBoxTools, setShowsBoxTools] = useArrange();

  return useMemo(() => {
    const { undo, redo } = useWindow.getState();
    const isAdventure = skin === 'adventure';
    const here: Omit<ActionItem, 'kind'>[] = [
      {
        id: 'session',
        name: isRecording ? 'End session' : 'Start session',
        detail: isRecording ? 'Its recap, then its review' : 'Begins the session log',
        icon: Radio,
        run: () => (isRecording ? endSessionLog() : ensureSessionLog()),
      },
      {
        id: 'undo',
        name: 'Undo',
        detail: steps?.undoLabel ?? 'Nothing to undo',
        icon: Undo2,
        run: undo,
      },
      {
        id: 'redo',
        name: 'Redo',
        detail: steps?.redoLabel ?? 'Nothing to redo',
        icon: Redo2,
        run: redo,
      },
      {
        id: 'look',
        name: isAdventure ? 'Look: Desk UI' : 'Look: Adventure UI',
        detail: `How Corvane looks ${IS_WEB ? 'in this browser' : 'on this computer'}`,
        icon: Palette,
        run: () => setSkin(isAdventure ? 'desk' : 'adventure'),
      },
      {
        id: 'lighting',
        name: isLit ? 'Lighting: always bright' : 'Lighting: day and night',
        detail: 'Follows the campaign clock; candles burn at night',
        icon: Lamp,
        run: () => setLit(!isLit),
      },
      {
        id: 'arrange',
        name: showsBoxTools
          ? 'Hide box controls until pointed at'
          : 'Arrange boxes (always show − ↑ ↓)',
        detail: 'Fold and move boxes',
        icon: ArrowDownUp,
        run: () => setShowsBoxTools(!showsBoxTools),
      },
    ];
    return [
      ...campaignActions(),
      ...setupActions(),
      ...here.map((action) => ({ kind: 'action' as const, ...action })),
    ];
  }, [steps, isRecording, skin, setSkin, isLit, setLit, showsBoxTools, setShowsBoxTools]);
}
