import { KIND_LABELS, readBuilding } from '@shared/places/building';
import { BuildingBasics } from '../panels/BuildingBasics';
import { TraitsPanel } from '../panels/TraitsPanel';
import { BesideDetails } from './layouts';
import type { SheetTab } from './sheetTabs';

/** What a building is, and how it stands in its town. */
export const buildingTab: SheetTab = {
  label: ({ entity: { type, attributes } }) =>
    type === 'BUILDING' ? KIND_LABELS[readBuilding(attributes).kind] : null,
  Body: ({ picture }) => (
    <BesideDetails picture={picture}>
      <TraitsPanel basics={<BuildingBasics />} />
    </BesideDetails>
  ),
};
