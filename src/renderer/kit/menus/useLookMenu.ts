import { useGmWording } from '@renderer/store/preferences/gmWording';
import { SKINS, type Skin, useSkin } from '@renderer/store/preferences/skin';
import {
  canSetTextSize,
  setTextSize,
  TEXT_SIZES,
  useTextSize,
} from '@renderer/store/preferences/textSize';
import { IS_WEB } from '@renderer/store/site';
import type { MenuEntry, MenuItem } from '..';

/** The menu entries for how Corvane looks and speaks on this computer. */
export function useLookMenu(): MenuItem[] {
  const [skin, setSkin] = useSkin();
  const [saysGm, setSaysGm] = useGmWording();
  const textSize = useTextSizeEntry();
  return [
    {
      label: 'Look',
      hint: `How Corvane looks ${IS_WEB ? 'in this browser' : 'on this computer'}`,
      items: (Object.keys(SKINS) as Skin[]).map((key) => ({
        ...SKINS[key],
        checked: key === skin,
        onClick: () => setSkin(key),
      })),
    },
    textSize,
    {
      label: 'Say “Game Master”',
      hint: 'Everywhere instead of “Dungeon Master”',
      checked: saysGm,
      onClick: () => setSaysGm(!saysGm),
    },
  ];
}

export function useTextSizeEntry(): MenuEntry {
  const textSize = useTextSize();
  return {
    label: 'Text size',
    hint: 'Everything on screen bigger or smaller together',
    hidden: !canSetTextSize(),
    items: TEXT_SIZES.map((size) => ({
      label: `${size}%`,
      checked: size === textSize,
      onClick: () => setTextSize(size),
    })),
  };
}
