import { openPrintPages } from '@renderer/exports/PrintPagesDialog';
import { openRoll20 } from '@renderer/exports/Roll20Panel';
import { askName, type MenuEntry, pictureOf } from '@renderer/kit';
import { pictureEntries } from '@renderer/pictures/pictureEntries';
import { saveToken } from '@renderer/pictures/tokens/tokenMenu';
import { updateCard } from '@renderer/store/editCard';
import { isBuilt } from '@renderer/store/screens';
import { takeAway } from '@renderer/store/takeAway';
import { act, useWindow } from '@renderer/store/useWindow';
import type { EntityView } from '@shared/cards/cards';
import { TYPE_LABELS } from '@shared/cards/typeLooks';
import { HAS_STATBLOCK, isEncounterCard } from '@shared/store/cardTypes';
import { isTokenType } from '@shared/store/tokens';
import { addEncounterToPrep } from './addEncounterToPrep';
import { chooseCardColour } from './ColourDialog';

/** What a key does to the card that has the focus, or to the selected ones. */
export const CARD_KEYS: Record<string, 'openSheet' | 'toHistory' | undefined> = {
  Enter: 'openSheet',
  Delete: 'toHistory',
  Backspace: 'toHistory',
};

/**
 * What can be done with a whole card, wherever it is shown. Menus, buttons and keys take it from
 * here; a place that has its own word for something gives that beside it.
 */
export function cardActions(card: EntityView) {
  const { id, type, name, status, hidden } = card;
  const { select, openSheet, showOnBoard, showOnMap } = useWindow.getState();
  const isResolved = status === 'resolved';
  const setStatus = (status: EntityView['status']) => void act('entity:setStatus', { id, status });
  return {
    openSheet: {
      label: 'Open sheet',
      hidden: !isBuilt('sheet'),
      onClick: () => void openSheet(id),
    },
    showOnBoard: {
      label: 'Show on board',
      hidden: !isBuilt('board'),
      onClick: () => void showOnBoard(id),
    },
    showOnMap: {
      label: 'Show on map',
      hidden: !['LOCATION', 'BUILDING'].includes(type) || !isBuilt('map'),
      onClick: () => void showOnMap(id),
    },
    addToPrep: {
      label: 'Add to prep sheet',
      hint: 'A Likely scene on the next session’s prep sheet',
      hidden: !isEncounterCard(card) || !isBuilt('prep'),
      onClick: () => void addEncounterToPrep(card),
    },
    rename: {
      label: 'Rename…',
      onClick: () =>
        askName({
          title: 'Rename',
          label: `${TYPE_LABELS[type]} name`,
          value: name,
          ok: 'Rename',
          maxLength: 200,
          onDone: (name) => updateCard(id, { name }),
        }),
    },
    resolve: {
      label: isResolved ? 'Mark active' : 'Mark resolved',
      onClick: () => setStatus(isResolved ? 'active' : 'resolved'),
    },
    colour: { label: 'Card colour…', onClick: () => chooseCardColour([card]) },
    picture: { label: 'Picture', items: pictureEntries(card) },
    print: {
      label: type === 'HANDOUT' ? 'Print letter…' : 'Print or save…',
      onClick: () =>
        openPrintPages({
          kind: type === 'HANDOUT' ? 'letters' : 'sheets',
          entityIds: [id],
          title: name,
        }),
    },
    roll20: {
      label: 'Export to Roll20…',
      hidden: !HAS_STATBLOCK.includes(type),
      onClick: () => openRoll20({ entityIds: [id], title: `Roll20: ${name}` }),
    },
    saveToken: {
      label: 'Save token…',
      hidden: !isTokenType(type) || !pictureOf(card),
      onClick: () => void saveToken(id),
    },
    duplicate: { label: 'Duplicate', onClick: () => void act('entity:duplicate', { id }) },
    duplicateAndOpen: {
      label: 'Duplicate',
      onClick: async () => {
        const copy = await act('entity:duplicate', { id });
        if (copy) await openSheet(copy.id);
      },
    },
    hide: {
      label: hidden ? 'Unhide' : 'Hide (on every board)',
      onClick: () => void act('board:setHidden', { kind: 'entity', id, hidden: !hidden }),
    },
    toHistory: {
      label: 'Move to History',
      danger: true,
      onClick: () => {
        select(null);
        void takeAway('entity:setStatus', { id, status: 'defunct' });
      },
    },
    revive: { label: 'Revive', onClick: () => setStatus('active') },
  } satisfies Record<string, MenuEntry>;
}
