import type { SpriteIcon } from '@renderer/kit';
import { Icon } from '@renderer/kit';
import { type ScreenKey, screens } from '@renderer/store/screens';
import { useWindow } from '@renderer/store/useWindow';
import { Ellipsis, Search } from 'lucide-react';
import { openFind } from '../../shell/find/FindPalette';
import { closeMore, useMore } from './more';

const TABS: { screen: ScreenKey; icon: SpriteIcon; label: string }[] = [
  { screen: 'desk', icon: 'rail-desk', label: 'Desk' },
  { screen: 'live', icon: 'rail-live', label: 'Live' },
  { screen: 'map', icon: 'rail-map', label: 'Map' },
];

/** The ways that are needed at the table, under the thumb. */
export function PhoneTabs() {
  // A fight is a page of the live table.
  const current = useWindow((s) => (s.screen === 'combat' ? 'live' : s.screen));
  const isOpen = useMore((s) => s.isOpen);
  const [desk, live, map] = TABS.map(({ screen, icon, label }) => (
    <button
      key={screen}
      type="button"
      className="rail-btn"
      title={screens[screen].title}
      aria-current={current === screen && !isOpen ? 'page' : undefined}
      onClick={() => {
        closeMore();
        void useWindow.getState().goTo(screen);
      }}
    >
      <Icon icon={icon} size={24} />
      {label}
    </button>
  ));
  const isElsewhere = TABS.every(({ screen }) => screen !== current);
  return (
    <nav className="phone-tabs" aria-label="Screens">
      {desk}
      {live}
      <button
        type="button"
        className="rail-btn"
        onClick={() => {
          closeMore();
          openFind();
        }}
      >
        <Icon icon={Search} size={24} />
        Find
      </button>
      {map}
      <button
        type="button"
        className="rail-btn"
        aria-current={isElsewhere && !isOpen ? 'page' : undefined}
        aria-expanded={isOpen}
        onClick={({ currentTarget }) =>
          useMore.setState({ isOpen: !isOpen, opener: currentTarget })
        }
      >
        <Icon icon={Ellipsis} size={24} />
        More
      </button>
    </nav>
  );
}
