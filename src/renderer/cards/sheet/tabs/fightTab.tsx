import { Button } from '@renderer/kit';
import { CreatureSheet } from '@renderer/stats/sheet/CreatureSheet';
import { HAS_STATBLOCK } from '@shared/store/cardTypes';
import { type ReactNode, useState } from 'react';
import { FightSummary } from '../FightSummary';
import { useSheet } from '../useSheet';
import { BesideDetails } from './layouts';
import type { SheetTab } from './sheetTabs';

/** What a fight needs of the card. Every number of it is edited here, too; a PC has a sheet for that. */
export const fightTab: SheetTab = {
  label: ({ entity }) => (HAS_STATBLOCK.includes(entity.type) ? 'Stat block' : null),
  Body({ picture, openTab }) {
    const { sheet, card } = useSheet();
    const [isEditing, setEditing] = useState(false);
    if (!isEditing) {
      const edit = () => (card.type === 'PC' ? openTab('character') : setEditing(true));
      return <FightSummary sheet={sheet} onEdit={edit} />;
    }
    return (
      <>
        <div className="editing">
          <span>Editing the stat block</span>
          <Button look="main" onClick={() => setEditing(false)}>
            Done
          </Button>
        </div>
        <CreatureTab picture={picture} />
      </>
    );
  },
};

/** The sheet that players ask about all evening. */
export const characterTab: SheetTab = {
  label: ({ entity }) => (entity.type === 'PC' ? 'Character sheet' : null),
  Body: CreatureTab,
};

function CreatureTab({ picture }: { picture: ReactNode }) {
  const { sheet, fieldId, updateFromNewest } = useSheet();
  return (
    <BesideDetails picture={picture} slim>
      <CreatureSheet sheet={sheet} fieldId={fieldId} updateFromNewest={updateFromNewest} />
    </BesideDetails>
  );
}
