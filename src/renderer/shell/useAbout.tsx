import type { MenuItem } from '@renderer/kit';
import { query } from '@renderer/store/useWindow';
import type { About } from '@shared/shell/platformRequests';
import { type ReactNode, useState } from 'react';
import { AboutDialog } from './AboutDialog';

/** The menu entry "About Corvane", and the dialog it opens, to be drawn beside the menu. */
export function useAbout(): [MenuItem, ReactNode] {
  const [about, setAbout] = useState<About | null>(null);
  return [
    {
      label: 'About Corvane',
      onClick: async () => setAbout((await query('app:about')) ?? null),
    },
    about && <AboutDialog about={about} onClose={() => setAbout(null)} />,
  ];
}
