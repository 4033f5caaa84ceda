import { type MenuEntry, type MenuItem, visibleRows } from '@renderer/kit/menus/MenuItem';
import { Settings } from 'lucide-react';
import { campaignRows, settingsRow } from '../setup/campaignRows';
import type { ActionItem } from './paletteItem';

/** What the Setup menu does with the campaign, by the names it has there. */
export const setupActions = (): ActionItem[] =>
  entriesIn([settingsRow(), ...campaignRows()]).map(({ label, hint, onClick }) => ({
    kind: 'action',
    id: `setup-${label}`,
    name: label.replace(/…$/, ''),
    detail: hint ?? 'Setup',
    icon: Settings,
    run: onClick!,
  }));

const entriesIn = (rows: MenuItem[]): MenuEntry[] =>
  visibleRows(rows).flatMap((row) => {
    if (row === 'separator') return [];
    return row.items ? entriesIn(row.items) : [row];
  });
