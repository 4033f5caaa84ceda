import { SideMenu, useSidePanel } from '@renderer/kit';
import { StatBlockView } from '@renderer/stats/StatBlockView';
import { HAS_STATBLOCK } from '@shared/store/cardTypes';
import { statBlockOf } from '@shared/store/statBlock';
import type { ReactNode } from 'react';
import { SheetLinksPanel } from './links/SheetLinksPanel';
import { AtAGlance } from './panels/AtAGlance';
import { BuildingBasics } from './panels/BuildingBasics';
import { NotesSections, PlayerTexts } from './panels/NotesSections';
import { OtherDetails } from './panels/OtherDetails';
import { OwnFields } from './panels/OwnFields';
import { PartyKnowsList } from './panels/PartyKnowsList';
import { PicturePanel } from './panels/PicturePanel';
import { TraitsPanel } from './panels/TraitsPanel';
import { hasNotesTab, type SheetTab } from './tabs';
import { useSheet } from './useSheet';

interface SheetBodyProps {
  tab: SheetTab;
  /** The picture stands above the tabs, and nowhere else. */
  isCompact: boolean;
}

/** The open part of a sheet. */
export function SheetBody({ tab, isCompact }: SheetBodyProps) {
  const { type } = useSheet().card;
  const picture = !isCompact && <PicturePanel />;
  switch (tab) {
    case 'fight':
      return <StatBlock />;
    case 'building':
      return (
        <BesideDetails picture={picture}>
          <TraitsPanel basics={<BuildingBasics />} />
        </BesideDetails>
      );
    case 'traits':
      return HAS_STATBLOCK.includes(type) ? (
        <BesideDetails picture={picture}>
          <TraitsPanel />
        </BesideDetails>
      ) : (
        <div className="sheet-layout">
          <div className="sheet-rail">
            {picture}
            <PartyKnowsList />
            <OwnFields />
          </div>
          <div className="sheet-main">
            <AtAGlance />
            <TraitsPanel />
            <OtherDetails />
          </div>
        </div>
      );
    case 'links':
      return (
        <Column>
          <SheetLinksPanel />
          {!hasNotesTab(type) && <NotesSections />}
        </Column>
      );
    case 'notes':
      return (
        <Column>
          <PlayerTexts />
          <NotesSections />
        </Column>
      );
  }
}

function StatBlock() {
  const { sheet, card } = useSheet();
  return (
    <div className="fight">
      <StatBlockView name={card.name} statBlock={statBlockOf(card)!} abilities={sheet.abilities} />
    </div>
  );
}

/** A wide column, and at its side the card's picture and everything short about it. */
function BesideDetails({ picture, children }: { picture: ReactNode; children: ReactNode }) {
  const { style, grip } = useSidePanel('sheet-side', 'right', 340);
  return (
    <div className="sheet-layout">
      <div className="sheet-main">{children}</div>
      <SideMenu label="Picture and details" className="sheet-side" style={style} grip={grip}>
        {picture}
        <AtAGlance />
        <OtherDetails />
        <OwnFields />
        <PartyKnowsList />
      </SideMenu>
    </div>
  );
}

const Column = ({ children }: { children: ReactNode }) => (
  <div className="sheet-layout">
    <div className="sheet-main sheet-column">{children}</div>
  </div>
);
