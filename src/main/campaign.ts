import { gather } from '@shared/basics/gather';
import { battleMapOperations } from './battleMaps/operations';
import { boardOperations } from './board/operations';
import { calendarOperations } from './calendar/operations';
import { cardsOperations } from './cards/operations';
import { combatOperations } from './combat/operations';
import { deskOperations } from './desk/operations';
import { foldersOperations } from './folders/operations';
import { notesOperations } from './notes/operations';
import { picturesOperations } from './pictures/operations';
import { placesOperations } from './places/operations';
import { rulebooksOperations } from './rulebooks/operations';
import { sessionsOperations } from './sessions/operations';
import { statsOperations } from './stats/operations';
import { CampaignStore } from './store/campaignStore';
import { storeOperations } from './store/operations';
import { timelineOperations } from './timeline/operations';
import { worldsOperations } from './worlds/operations';

const operations = gather(
  storeOperations,
  foldersOperations,
  picturesOperations,
  cardsOperations,
  boardOperations,
  timelineOperations,
  calendarOperations,
  sessionsOperations,
  placesOperations,
  worldsOperations,
  battleMapOperations,
  combatOperations,
  deskOperations,
  statsOperations,
  rulebooksOperations,
  notesOperations,
);
type Operations = typeof operations;

/**
 * The open campaign. `CampaignStore` holds its folder, its database and its command log;
 * each subsystem adds its operations here.
 */
// biome-ignore lint/suspicious/noUnsafeDeclarationMerging: below, every operation gets its place
export class Campaign extends CampaignStore {
  constructor(folder: string) {
    super(folder);
    this.log.follow = (write) => this.followPlan(write);
  }
}
export interface Campaign extends Operations {}

for (const [name, operation] of Object.entries(operations)) {
  if (name in Campaign.prototype) throw new Error(`A campaign has its own ${name} already`);
  Object.defineProperty(Campaign.prototype, name, { value: operation, writable: true });
}
