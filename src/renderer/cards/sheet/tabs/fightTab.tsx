import { StatBlockView } from '@renderer/stats/StatBlockView';
import { statBlockOf } from '@shared/store/statBlock';
import { useSheet } from '../useSheet';
import type { SheetTab } from './sheetTabs';

/** What a fight needs of the card. */
export const fightTab: SheetTab = {
  label: ({ entity }) => (statBlockOf(entity) ? 'Stat block' : null),
  Body() {
    const { sheet, card } = useSheet();
    return (
      <div className="fight">
        <StatBlockView
          name={card.name}
          statBlock={statBlockOf(card)!}
          abilities={sheet.abilities}
        />
      </div>
    );
  },
};
