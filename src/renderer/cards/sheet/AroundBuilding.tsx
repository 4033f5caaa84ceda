import { BuildingContext, useOpenBuilding } from '@renderer/places/building/openBuilding';
import { Sign } from '@renderer/places/building/Sign';
import { PlaceSign } from '@renderer/places/guide/PlaceSign';
import { useWindow } from '@renderer/store/useWindow';
import type { ReactNode } from 'react';
import { useSheet } from './useSheet';

/** Around a card's sheet: what its parts know of the building, if it is one. */
export function AroundBuilding({ children }: { children: ReactNode }) {
  const { sheet, card, fieldId, updateFromNewest } = useSheet();
  const campaignPct = useWindow((s) => s.info?.priceScale ?? 100);
  const building = useOpenBuilding({
    card,
    campaignPct,
    placePct: sheet.placePriceScale ?? 100,
    goneCards: sheet.goneCards,
    peopleInHistory: sheet.peopleInHistory,
    people: sheet.here?.people,
    fieldId,
    updateFromNewest,
  });
  return <BuildingContext value={building}>{children}</BuildingContext>;
}

export function BuildingSign({ marks }: { marks: ReactNode }) {
  const { update } = useSheet();
  return <Sign onRename={(name) => update({ name })} marks={marks} />;
}

export function LocationSign({ marks }: { marks: ReactNode }) {
  const { sheet, card, fieldId, update } = useSheet();
  const rename = (name: string) => update({ name });
  return (
    <PlaceSign
      card={card}
      guide={sheet.guide}
      id={fieldId('name')}
      onRename={rename}
      marks={marks}
    />
  );
}
