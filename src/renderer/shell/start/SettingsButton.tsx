import { Icon, type MenuItem } from '@renderer/kit';
import type { About } from '@shared/shell/platformRequests';
import { useState } from 'react';
import { AboutDialog } from '../AboutDialog';
import { SKINS, type Skin, useSkin } from '../look/skin';
import { canSetTextSize, setTextSize, TEXT_SIZES, useTextSize } from '../look/textSize';
import { useBoard } from '../useBoard';
import { MenuUnder } from './MenuUnder';

/** The gear of the start screen: how Corvane looks, and what it is. */
export function SettingsButton() {
  const [menu, setMenu] = useState<HTMLElement | null>(null);
  const [about, setAbout] = useState<About | null>(null);
  const [skin, setSkin] = useSkin();
  const textSize = useTextSize();

  const items: MenuItem[] = [
    {
      label: 'Look',
      hint: 'How the app looks on this computer',
      items: (Object.keys(SKINS) as Skin[]).map((key) => ({
        ...SKINS[key],
        checked: key === skin,
        onClick: () => setSkin(key),
      })),
    },
    {
      label: 'Text size',
      hint: 'Everything on screen bigger or smaller together',
      hidden: !canSetTextSize(),
      items: TEXT_SIZES.map((size) => ({
        label: `${size}%`,
        checked: size === textSize,
        onClick: () => setTextSize(size),
      })),
    },
    'separator',
    {
      label: 'About Corvane',
      onClick: async () => setAbout((await useBoard.getState().query('app:about')) ?? null),
    },
  ];

  return (
    <>
      <button
        type="button"
        className="start-gear bar-btn icon"
        title="Settings: look, text size, about…"
        aria-label="Settings"
        aria-haspopup="menu"
        onClick={(event) => setMenu(event.currentTarget)}
      >
        <Icon icon="rail-setup" size={22} />
      </button>
      {menu && <MenuUnder button={menu} items={items} onClose={() => setMenu(null)} />}
      {about && <AboutDialog about={about} onClose={() => setAbout(null)} />}
    </>
  );
}
