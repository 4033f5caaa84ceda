import { openBattleMap } from '@renderer/battleMaps/openBattleMap';
import { openImportDraft } from '@renderer/notes/import/openImport';
import { tellImported } from '@renderer/notes/library/noteActions';
import { notesPlace } from '@renderer/notes/notesPlace';
import { openAddToPicture, openDrawPicture } from '@renderer/pictures/drawing/openDrawing';
import { throwAwayDrawing } from '@renderer/pictures/drawing/throwAway';
import { openBuildingAi } from '@renderer/places/building/openBuildingAi';
import { openRegionFinder } from '@renderer/places/finder/openRegionFinder';
import { openDrawWorld } from '@renderer/places/worldDrawing/openDrawWorld';
import { openRuleBookImport } from '@renderer/rulebooks/import/openRuleBookImport';
import { openCharSheet } from '@renderer/stats/ai/openCharSheet';
import { openFillBlanks } from '@renderer/stats/ai/openFillBlanks';
import { openStatBlockAi } from '@renderer/stats/ai/openStatBlockAi';
import { takeResult } from '@renderer/store/jobs';
import { libraryPlace } from '@renderer/store/libraryPlace';
import { IS_WEB } from '@renderer/store/site';
import { query, useWindow } from '@renderer/store/useWindow';
import { subjectOf } from '@shared/combat/aiRequests';
import type { JobView } from '@shared/jobs/job';
import type { JobKind } from '@shared/jobs/kinds';
import { readMapKey } from '@shared/places/mapFor';
import { sessionOfRecap } from '@shared/sessions/aiRequests';
import { startOfKey } from '@shared/stats/aiRequests';
import { openCopy } from '../setup/campaignFile';

interface JobAction {
  label: string;
  /** Takes the result, or leads to the screen that shows it. */
  run: (job: JobView) => Promise<void>;
  /** Puts the result away, where that takes more than to forget it. */
  putAway?: (job: JobView) => Promise<void>;
}

/** What an AI wrote waits where it was asked. */
const showTable: JobAction = {
  label: 'Show',
  run: async () => void (await useWindow.getState().goTo('live')),
};

const showEncounter: JobAction = {
  label: 'Show',
  run: async ({ key }) => void (await useWindow.getState().openEncounter(subjectOf(key!))),
};

const showDraft: JobAction = {
  label: 'Show',
  run: async ({ id, kind }) => {
    const read = await takeResult<'import:read'>(id);
    if (read)
      await openImportDraft(read.draftId, kind === 'notedoc:updateCards' ? 'notes' : 'import');
  },
};

/** What the list of jobs offers to do with a result that waits. */
export const jobActions: { [Kind in JobKind]?: JobAction } = {
  'campaign:zip': {
    label: IS_WEB ? 'Download' : 'Show in folder',
    run: async ({ id }) => {
      const path = await takeResult<'campaign:zip'>(id);
      if (path) await query('storage:showInFolder', { place: 'exports', path });
    },
  },
  'campaign:copyBackup': {
    label: 'Open it',
    run: async ({ id }) => {
      const folder = await takeResult<'campaign:copyBackup'>(id);
      if (folder) await openCopy(folder);
    },
  },
  'notes:import': {
    label: 'Show',
    run: async ({ id }) => {
      const imported = await takeResult<'notes:import'>(id);
      await notesPlace.goTo({ tab: 'notes' });
      if (imported) tellImported(imported);
    },
  },
  'import:read': showDraft,
  'import:again': showDraft,
  'notedoc:updateCards': showDraft,
  'homebrew:choose': { label: 'Show', run: async () => openRuleBookImport() },
  'homebrew:read': { label: 'Show', run: async () => openRuleBookImport() },
  'homebrew:readPages': { label: 'Show', run: async () => openRuleBookImport() },
  'ai:sceneText': showTable,
  'ai:ask': showTable,
  'ai:draftEncounter': {
    label: 'Show',
    run: async () => void (await useWindow.getState().goTo('encounters')),
  },
  'ai:writeEncounter': showEncounter,
  'ai:writeCheck': showEncounter,
  'ai:buildEncounter': showEncounter,
  'ai:rateEncounter': showEncounter,
  'ai:combatAdvice': {
    label: 'Show',
    run: async ({ key }) => void (await useWindow.getState().openCombat(subjectOf(key!))),
  },
  'ai:building': { label: 'Show', run: async ({ key }) => openBuildingAi(key!) },
  'ai:fill': { label: 'Show', run: async ({ key }) => openFillBlanks(key!) },
  'ai:statblock': { label: 'Show', run: async ({ key }) => openStatBlockAi(key!) },
  'ai:charsheet': { label: 'Show', run: async ({ key }) => openCharSheet(startOfKey(key!)) },
  'entity:drawPicture': {
    label: 'Show',
    run: async ({ key }) => openDrawPicture(key!),
    putAway: throwAwayDrawing,
  },
  'image:update': {
    label: 'Show',
    run: async ({ key }) => openAddToPicture(key!),
    putAway: throwAwayDrawing,
  },
  'world:findRegions': { label: 'Show', run: async ({ key }) => openRegionFinder(key!) },
  'world:draw': {
    label: 'Show',
    run: async () => openDrawWorld(),
    putAway: throwAwayDrawing,
  },
  'battlemap:draw': {
    label: 'Show',
    run: async ({ key }) => openBattleMap(readMapKey(key!)),
    putAway: throwAwayDrawing,
  },
  'pictures:readStyle': {
    label: 'Show',
    run: async ({ key }) =>
      void (await libraryPlace.goTo({ tab: 'pictures', folder: null, picture: key })),
  },
  'ai:recap': {
    label: 'Show',
    run: async ({ key }) => void (await useWindow.getState().openReview(sessionOfRecap(key!))),
  },
};
