import { TitleField } from '@renderer/kit';
import { counted } from '@shared/basics/counted';
import { textOf } from '@shared/cards/cards';
import { KIND_LABELS } from '@shared/places/building';
import { bannerFor } from '@shared/places/buildingBanner';
import type { ReactNode } from 'react';
import { signStyle } from '../placeBannerUrl';
import { useBuilding, withoutRemoved } from './openBuilding';

interface SignProps {
  onRename: (name: string) => unknown;
  /** What has become of the card. */
  marks: ReactNode;
}

/** The painted sign above a building's sheet, with its name and what to know at the door. */
export function Sign({ onRename, marks }: SignProps) {
  const { card, building, floors, multiplier, fieldId } = useBuilding();
  const { kind, rooms } = building;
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
    <header className="sign" style={signStyle(banner)}>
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
