import { openOnDesk } from '@renderer/store/lookUp';
import { phoneLayout } from '@renderer/store/phoneLayout';
import { AppWindow } from 'lucide-react';
import { useEffect, useState } from 'react';
import { screenItems } from './paletteGroups';
import type { ActionItem } from './paletteItem';

const NONE: readonly ActionItem[] = [];

/** The windows of the desk by their names, as soon as its code is here. A phone has none. */
export function useDeskWindows(): readonly ActionItem[] {
  const [windows, setWindows] = useState(NONE);
  useEffect(() => {
    if (!phoneLayout) void deskWindows().then(setWindows);
  }, []);
  return windows;
}

async function deskWindows(): Promise<ActionItem[]> {
  const { deskKinds } = await import('@renderer/desk/kinds/deskKinds');
  const screens = screenItems().map(({ name }) => name);
  return Object.entries(deskKinds)
    .filter(([, { title }]) => !screens.includes(title))
    .map(([key, { title }]) => ({
      kind: 'action',
      id: `desk-${key}`,
      name: title,
      detail: 'A window of the desk',
      icon: AppWindow,
      run: () => openOnDesk(key, {}),
    }));
}
