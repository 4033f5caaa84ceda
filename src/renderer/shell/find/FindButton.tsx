import { Icon } from '@renderer/kit';
import { IS_MAC } from '@renderer/store/system';
import { Search } from 'lucide-react';
import { openFind } from './FindPalette';

/** Opens Find; in the top bar of every screen. */
export const FindButton = () => (
  <button type="button" className="screen-find" aria-label="Find or do" onClick={openFind}>
    <Icon icon={Search} />
    <span>Find or do</span>
    <kbd>{IS_MAC ? '⌘ K' : 'Ctrl K'}</kbd>
  </button>
);
