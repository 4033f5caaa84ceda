import type { MenuItem } from '@renderer/kit';
import { useBoardPrefs } from '@renderer/store/preferences/useBoardPrefs';
import { toggle } from '../preferences/displayMenu';

/** What stays lit on the board while the Links panel is open. */
export function shownMenu(): MenuItem[] {
  return [
    shownUnlessGreyed('greyCards', 'Show cards'),
    shownUnlessGreyed('greyNotes', 'Show notes'),
    toggle('showKnown', 'Show links'),
    toggle('showSecret', 'Show secrets and clues'),
    toggle('showHidden', 'Show hidden links', 'Links you hid, greyed'),
  ];
}

function shownUnlessGreyed(pref: 'greyCards' | 'greyNotes', label: string): MenuItem {
  const { [pref]: isGreyed, set } = useBoardPrefs.getState();
  return { label, checked: !isGreyed, onClick: () => set({ [pref]: !isGreyed }) };
}
