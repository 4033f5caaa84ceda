import { windowStore } from '@renderer/store/stores';

interface More {
  isOpen: boolean;
  /** What was touched for it; null until the first time. */
  opener: HTMLElement | null;
  /** Where a screen puts what it has in its top bar on a table. */
  actions: HTMLElement | null;
}

/** The sheet "More" of the window. */
export const useMore = windowStore<More>(() => ({ isOpen: false, opener: null, actions: null }));

export const closeMore = (): void => useMore.setState({ isOpen: false });
