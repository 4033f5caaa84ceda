import { traitsTabLabel } from '@shared/stats/cardFields';
import { HAS_STATBLOCK } from '@shared/store/cardTypes';
import { AtAGlance } from '../panels/AtAGlance';
import { CardDates } from '../panels/CardDates';
import { OtherDetails } from '../panels/OtherDetails';
import { OwnFields } from '../panels/OwnFields';
import { PartyKnowsList } from '../panels/PartyKnowsList';
import { TraitsPanel } from '../panels/TraitsPanel';
import { useSheet } from '../useSheet';
import { Abreast, BesideDetails } from './layouts';
import type { SheetTab } from './sheetTabs';

/** Who or what the card is. */
export const traitsTab: SheetTab = {
  label: ({ entity: { type } }) => (type === 'BUILDING' ? null : traitsTabLabel(type)),
  Body({ picture }) {
    if (HAS_STATBLOCK.includes(useSheet().card.type)) {
      return (
        <BesideDetails picture={picture}>
          <TraitsPanel />
        </BesideDetails>
      );
    }
    return (
      <div className="sheet-layout">
        <div className="sheet-rail">
          {picture}
          <PartyKnowsList />
        </div>
        <div className="sheet-main">
          <TraitsPanel />
          <AtAGlance />
          <OtherDetails />
          <Abreast>
            <CardDates />
            <OwnFields />
          </Abreast>
        </div>
      </div>
    );
  },
};
