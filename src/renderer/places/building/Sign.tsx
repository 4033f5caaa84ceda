import { TitleField } from '@renderer/kit';
import { counted } from '@shared/basics/counted';
import { textOf } from '@shared/cards/cards';
import { KIND_LABELS } from '@shared/places/building';
import { bannerFor } from '@shared/places/buildingBanner';
import { type ReactNode, useState } from 'react';
import { signStyle } from '../placeBannerUrl';
import { useBuilding, withoutRemoved } from './openBuilding';

/** So few lines leave the sign the room to show its whole picture. */
const FEW_LINES = 6;

interface SignProps {
  onRename: (name: string) => unknown;
  /** What has become of the card. */
  marks: ReactNode;
}

/** The painted sign above a building's sheet, with its name and what to know at the door. */
export function Sign({ onRename, marks }: SignProps) {
  const { card, building, floors, multiplier, fieldId } = useBuilding();
  const { kind, rooms, patrons, secrets, stock } = building;
  // While the sheet is open it keeps its height, whatever is added below.
  const [isTall] = useState(
    () => withoutRemoved([...patrons, ...secrets, ...stock, ...rooms]).length < FEW_LINES,
  );
  const shopType = kind === 'shop' ? textOf(card.attributes, 'shop_type').trim() : '';
  const free = withoutRemoved(rooms).filter(({ status }) => status === 'free').length;
  const banner = bannerFor(kind, shopType, card.name, card.id);
  const facts = [
    shopType || KIND_LABELS[kind],
    counted(floors.length, 'floor'),
    (kind === 'tavern' || free > 0) && `${counted(free, 'room')} free`,
    `prices ×${multiplier}`,
  ];
  return (
    <header className="sign" style={signStyle(banner)} data-tall={isTall || undefined}>
      <TitleField
        id={fieldId('name')}
        className="sign-name"
        label="Building name"
        value={card.name}
        onCommit={onRename}
      />
      <p>
        {facts.filter(Boolean).join(' · ')} {marks}
      </p>
    </header>
  );
}
