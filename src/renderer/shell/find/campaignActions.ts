import { openAiServices } from '@renderer/ai/openAiServices';
import { openBattleMap } from '@renderer/battleMaps/openBattleMap';
import { newCardOnSheet } from '@renderer/cards/newCard';
import { newEncounter } from '@renderer/combat/encounters/encounterActions';
import { MADE_TITLES, type MadeUp, makeUp } from '@renderer/combat/onTheFly/madeUp';
import { openQuickEncounter } from '@renderer/combat/onTheFly/openQuickEncounter';
import { tablesPlace } from '@renderer/combat/tablesPlace';
import { askName } from '@renderer/kit';
import { openNotesImport } from '@renderer/notes/import/openImport';
import { newNote } from '@renderer/notes/library/noteActions';
import { newMap } from '@renderer/places/guidePlace';
import { openRuleBookImport } from '@renderer/rulebooks/import/openRuleBookImport';
import { openOnDesk } from '@renderer/store/lookUp';
import { phoneLayout } from '@renderer/store/phoneLayout';
import type { ScreenKey } from '@renderer/store/screens';
import { isBuilt } from '@renderer/store/screens';
import { takeAway } from '@renderer/store/takeAway';
import { act, say, useWindow } from '@renderer/store/useWindow';
import { TYPE_LABELS } from '@shared/cards/typeLooks';
import { ENTITY_TYPES } from '@shared/store/cardTypes';
import {
  BedSingle,
  BookPlus,
  Clock,
  Dices,
  Grid3x3,
  Hourglass,
  Presentation,
  Sparkles,
  Swords,
} from 'lucide-react';
import type { ActionItem } from './paletteItem';

interface CampaignAction extends Omit<ActionItem, 'kind'> {
  /** The screen it leads to: without that screen it isn't offered. */
  screen?: ScreenKey;
  /** It leads to a window of the desk: a phone has none. */
  isOnDesk?: boolean;
}

const ACTIONS: CampaignAction[] = [
  ...ENTITY_TYPES.map((type) => ({
    id: `new-${type}`,
    name: `New ${TYPE_LABELS[type]}`,
    detail: 'Adds a card and opens its sheet',
    run: () => newCardOnSheet(type),
  })),
  {
    id: 'new-encounter',
    name: 'New encounter',
    detail: 'Encounters',
    screen: 'encounters',
    run: () => newEncounter('New encounter'),
  },
  {
    id: 'new-note',
    name: 'New note',
    detail: 'A notes file of the campaign',
    screen: 'import',
    run: newNote,
  },
  {
    id: 'import-notes',
    name: 'Import notes',
    detail: 'The AI reads them, you decide',
    screen: 'import',
    run: openNotesImport,
  },
  {
    id: 'new-storyline',
    name: 'New storyline',
    detail: 'Desk and Timeline, with a board of its own',
    run: newStoryline,
  },
  {
    id: 'new-map',
    name: 'New map',
    detail: 'Import a picture, make a world map, or have an AI draw one',
    screen: 'guide',
    run: () => newMap(),
  },
  {
    id: 'players-view',
    name: 'Players’ view',
    detail: 'What the party knows, to show to your players',
    icon: Presentation,
    screen: 'players',
    run: () => useWindow.getState().goTo('players'),
  },
  {
    id: 'rule-book',
    name: 'Add rule book',
    detail: 'Your own creatures, items, spells and rules, for every campaign',
    icon: BookPlus,
    run: () => openRuleBookImport(),
  },
  {
    id: 'ai-services',
    name: 'AI services',
    detail: 'Who writes when you ask for it, and what it costs',
    icon: Sparkles,
    run: () => openAiServices(),
  },
  {
    id: 'quick-encounter',
    name: 'Quick encounter',
    detail: 'A fight for where the party is, a puzzle, or something strange',
    icon: Swords,
    run: openQuickEncounter,
  },
  {
    id: 'roll-character',
    name: MADE_TITLES.character,
    detail: 'Somebody to meet, with a stat block',
    icon: Dices,
    screen: 'generators',
    run: () => showMadeUp('character'),
  },
  {
    id: 'fill-tavern',
    name: MADE_TITLES.tavern,
    detail: 'A named tavern, its keeper and patrons, a rumour',
    icon: Dices,
    screen: 'generators',
    run: () => showMadeUp('tavern'),
  },
  {
    id: 'draw-battle-map',
    name: 'Draw a battle map',
    detail: 'An AI draws it from a few words, or from your plan',
    icon: Grid3x3,
    run: () => openBattleMap({ kind: 'table' }),
  },
  {
    id: 'countdown',
    name: 'Countdown',
    detail: 'An hourglass or a clock on the desk, with a bell at its end',
    icon: Hourglass,
    isOnDesk: true,
    run: () => openOnDesk('timer', { mode: 'countdown' }),
  },
  {
    id: 'time-10m',
    name: 'Advance time 10 min',
    detail: 'Clock',
    icon: Clock,
    run: () => advanceClock(10),
  },
  {
    id: 'time-1h',
    name: 'Advance time 1 h',
    detail: 'Clock',
    icon: Clock,
    run: () => advanceClock(60),
  },
  {
    id: 'rest-short',
    name: 'Short rest',
    detail: 'One hour passes',
    icon: BedSingle,
    run: () => takeAway('party:rest', { kind: 'short' }),
  },
  {
    id: 'rest-long',
    name: 'Long rest',
    detail: 'Eight hours pass; everyone with at least 1 hit point is back to full',
    icon: BedSingle,
    run: () => takeAway('party:rest', { kind: 'long' }),
  },
];

/** What Find can do to the campaign. */
export const campaignActions = (): ActionItem[] =>
  ACTIONS.filter(
    ({ screen, isOnDesk }) => (!screen || isBuilt(screen)) && !(isOnDesk && phoneLayout),
  ).map(({ screen, isOnDesk, ...action }) => ({ kind: 'action', ...action }));

function newStoryline(): void {
  askName({
    title: 'New storyline',
    label: 'Storyline title',
    value: '',
    maxLength: 200,
    onDone: async (title) => {
      const { showBoard } = useWindow.getState();
      const board = await act('storyline:create', { title });
      const action = { label: 'Open its board', run: () => void showBoard(board!.id) };
      if (board) say(`Added storyline ${title}`, false, action);
      return board;
    },
  });
}

async function showMadeUp(kind: MadeUp['kind']): Promise<void> {
  await tablesPlace.goTo();
  await makeUp(kind);
}

async function advanceClock(minutes: number): Promise<void> {
  await act('clock:shift', { minutes });
}
