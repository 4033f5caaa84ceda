import { SideMenu, useSidePanel } from '@renderer/kit';
import type { ReactNode } from 'react';
import { AtAGlance } from '../panels/AtAGlance';
import { CardDates } from '../panels/CardDates';
import { OtherDetails } from '../panels/OtherDetails';
import { OwnFields } from '../panels/OwnFields';
import { PartyKnowsList } from '../panels/PartyKnowsList';

interface BesideDetailsProps {
  picture: ReactNode;
  /** The wide column needs all the room it can get. */
  slim?: boolean;
  children: ReactNode;
}

/** A wide column, and at its side the card's picture and everything short about it. */
export function BesideDetails({ picture, slim = false, children }: BesideDetailsProps) {
  const [name, width] = slim ? (['sheet-slim', 240] as const) : (['sheet-side', 340] as const);
  const { style, grip } = useSidePanel(name, 'right', width);
  return (
    <div className="sheet-layout">
      <div className="sheet-main">{children}</div>
      <SideMenu label="Picture and details" className="sheet-side" style={style} grip={grip}>
        {picture}
        <AtAGlance />
        <OtherDetails />
        <OwnFields />
        <CardDates />
        <PartyKnowsList />
      </SideMenu>
    </div>
  );
}

export const Column = ({ children }: { children: ReactNode }) => (
  <div className="sheet-layout">
    <div className="sheet-main sheet-column">{children}</div>
  </div>
);
