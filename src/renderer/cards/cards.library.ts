import type { LibraryTab } from '@renderer/rulebooks/libraryTabs';
import { CardsAndRules } from './library/CardsAndRules';

export const tab: LibraryTab = { order: 10, label: 'Cards and rules', Body: CardsAndRules };
