import { SideMenu, useSidePanel } from '@renderer/kit';
import type { ReactNode } from 'react';
import { AtAGlance } from '../panels/AtAGlance';
import { CardDates } from '../panels/CardDates';
import { OtherDetails } from '../panels/OtherDetails';
import { OwnFields } from '../panels/OwnFields';
import { PartyKnowsList } from '../panels/PartyKnowsList';

interface BesideDetailsProps {
  picture: ReactNode;
  /** The wide column is full, and needs all the room it can get. */
  slim?: boolean;
  children: ReactNode;
}

/** A wide column, and at its side the card's picture and everything short about it. */
export function BesideDetails({ picture, slim = false, children }: BesideDetailsProps) {
  const [name, width] = slim ? (['sheet-slim', 240] as const) : (['sheet-side', 340] as const);
  const { style, grip } = useSidePanel(name, 'right', width);
  const further = (
    <>
      <PartyKnowsList />
      <CardDates />
      <OwnFields />
    </>
  );
  return (
    <div className="sheet-layout">
      <div className="sheet-main">
        {children}
        {!slim && <Abreast>{further}</Abreast>}
      </div>
      <SideMenu label="Picture and details" className="sheet-side" style={style} grip={grip}>
        {picture}
        <AtAGlance />
        <OtherDetails />
        {slim && further}
      </SideMenu>
    </div>
  );
}

/** Small panels in one line, where there is room for it. */
export const Abreast = ({ children }: { children: ReactNode }) => (
  <div className="sheet-abreast">{children}</div>
);

export const Column = ({ children }: { children: ReactNode }) => (
  <div className="sheet-layout">
    <div className="sheet-main sheet-column">{children}</div>
  </div>
);
