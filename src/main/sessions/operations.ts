import { gather } from '@shared/basics/gather';
import { actLineOperations } from './actLines';
import { clockLineOperations } from './clockLines';
import { dmNotesOperations } from './dmNotes';
import { liveViewOperations } from './liveView';
import { logLineOperations } from './logLines';
import { logViewOperations } from './logView';
import { pendingLineOperations } from './pendingLine';
import { playersViewOperations } from './playersView';
import { prepLineOperations } from './prepLines';
import { prepSceneOperations } from './prepScenes';
import { prepSheetOperations } from './prepSheets';
import { prepTickOperations } from './prepTicks';
import { prepViewOperations } from './prepViews';
import { reviewOperations } from './review/operations';
import { sessionLogOperations } from './sessionLogs';
import { tickLineOperations } from './tickLines';
import { whereViewOperations } from './whereView';
import { wordLinkOperations } from './wordLinks';

/** What this subsystem can do to the open campaign; `Campaign` gathers it. */
export const sessionsOperations = gather(
  sessionLogOperations,
  logLineOperations,
  clockLineOperations,
  actLineOperations,
  tickLineOperations,
  liveViewOperations,
  whereViewOperations,
  logViewOperations,
  pendingLineOperations,
  playersViewOperations,
  dmNotesOperations,
  prepSheetOperations,
  prepLineOperations,
  prepTickOperations,
  prepSceneOperations,
  prepViewOperations,
  reviewOperations,
  wordLinkOperations,
);
