import { type MenuEntry, type MenuItem, openDialog } from '@renderer/kit';
import { type BoardPrefs, useBoardPrefs } from '@renderer/store/preferences/useBoardPrefs';
import { act, query, useWindow } from '@renderer/store/useWindow';
import { TYPE_LABELS } from '@shared/cards/typeLooks';
import { ENTITY_TYPES, type EntityType } from '@shared/store/cardTypes';
import { SharedLayoutAsk } from './SharedLayoutAsk';

/** What the board shows and how it behaves. */
export function displayMenu(): MenuItem[] {
  const { hiddenTypes, askInside, askOutside, set } = useBoardPrefs.getState();
  const off = hiddenTypes.length;
  const asks = askInside === 'ask' && askOutside === 'ask';
  const rule = asks ? 'keep' : 'ask';
  return [
    { label: off > 0 ? `Card types (${off} off)` : 'Card types', items: cardTypes() },
    toggle('showHidden', 'Show hidden cards (greyed out)'),
    toggle('pictures', 'Background pictures'),
    toggle('regionLines', 'Region boundaries on maps', 'Names always show'),
    {
      label: 'Ask before changing location',
      hint: 'When a card goes into a building or place, or out of one',
      checked: asks,
      onClick: () => set({ askInside: rule, askOutside: rule }),
    },
    toggle('cardSnap', 'Cards snap to each other', 'Edges line up when a card is dragged close'),
    toggle('tint', 'Storyline colours on cards'),
    toggle('actMarks', 'Act marks on cards'),
    linkedPositions(),
    'separator',
    ownWindow(),
  ];
}

type Switch = {
  [Key in keyof BoardPrefs]: BoardPrefs[Key] extends boolean ? Key : never;
}[keyof BoardPrefs];

export function toggle(pref: Switch, label: string, hint?: string): MenuEntry {
  const { [pref]: checked, set } = useBoardPrefs.getState();
  return { label, hint, checked, onClick: () => set({ [pref]: !checked }) };
}

function cardTypes(): MenuItem[] {
  const { hiddenTypes, set } = useBoardPrefs.getState();
  const typeEntry = (type: EntityType): MenuEntry => {
    const isShown = !hiddenTypes.includes(type);
    return {
      label: TYPE_LABELS[type],
      checked: isShown,
      onClick: () => (isShown ? set({ hiddenTypes: [...hiddenTypes, type] }) : showType(type)),
    };
  };
  return [
    {
      label: 'Show all',
      disabled: hiddenTypes.length === 0,
      onClick: () => set({ hiddenTypes: [] }),
    },
    {
      label: 'Show none',
      disabled: ENTITY_TYPES.every((type) => hiddenTypes.includes(type)),
      onClick: () => set({ hiddenTypes: [...ENTITY_TYPES] }),
    },
    'separator',
    ...ENTITY_TYPES.map(typeEntry),
    'separator',
    toggle('showLinks', 'Links', 'The lines between cards'),
  ];
}

/** Cards of this type are on the boards again, if they were left out. */
export function showType(type: EntityType): void {
  const { hiddenTypes, set } = useBoardPrefs.getState();
  if (!hiddenTypes.includes(type)) return;
  set({ hiddenTypes: hiddenTypes.filter((hidden) => hidden !== type) });
}

function ownWindow(): MenuEntry {
  const { windowScreen } = useWindow.getState();
  return {
    label: 'Open the board in a window of its own',
    hidden: windowScreen === 'board',
    onClick: () => void query('window:popScreen', { screen: 'board' }),
  };
}

/** The one entry that holds for the campaign, not for this computer. */
function linkedPositions(): MenuEntry {
  const { info } = useWindow.getState();
  const isOn = info!.boards.linkPositions;
  const turnOn = () =>
    openDialog((onClose) => (
      <SharedLayoutAsk
        title="Move cards on every board"
        text="From now on, moving or resizing a card moves it on every board. The boards may have the card in different places now: which layout should every board take?"
        onChoose={(winner) => void act('board:linkPositions', { on: true, winner })}
        onClose={onClose}
      />
    ));
  return {
    label: 'Moving a card moves it on every board',
    checked: isOn,
    onClick: () =>
      isOn ? void act('board:linkPositions', { on: false, winner: 'global' }) : turnOn(),
  };
}
