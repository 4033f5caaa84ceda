import { extname } from 'node:path';
import type { Campaign } from '@main/campaign';
import { safeFolderName } from '@shared/basics/folderNames';
import { FreeNames } from '@shared/basics/freeNames';
import { type EntityView, textOf } from '@shared/cards/cards';
import type { SheetView } from '@shared/cards/sheet';
import type { PreviewedFile, Tabletop, TabletopWish } from '@shared/exports/tabletops';
import type { MapInfo } from '@shared/places/maps';
import { ASSET_URL_PREFIX } from '@shared/store/assets';
import { HAS_STATBLOCK } from '@shared/store/cardTypes';
import { foundryActor, foundryJournal, foundryPicture, foundryScene } from './foundry';

/** A file that the folder will hold, and how it comes to be. */
export interface PlannedFile extends PreviewedFile {
  /** The folder inside. */
  pile: string;
  make:
    | { copyOf: string }
    | { json: () => unknown }
    | { letterOf: EntityView }
    | { sheetsOf: SheetView[] };
}

export interface Plan {
  files: PlannedFile[];
  /** How many maps, creatures and handouts they are. */
  count: number;
}

/** What there is to take along. */
export function thingsToTake(campaign: Campaign) {
  const cards = campaign
    .search({ query: '' })
    .results.map(({ entity }) => entity)
    .filter(({ status }) => status === 'active' || status === 'resolved');
  return {
    maps: campaign.maps().filter(({ url }) => campaign.assetFile(pathOf(url))),
    sheets: cards.filter(({ type }) => HAS_STATBLOCK.includes(type)),
    handouts: cards.filter(({ type }) => type === 'HANDOUT'),
  };
}

const pathOf = (url: string) => url.slice(ASSET_URL_PREFIX.length);

/** The files of such a folder. Each has a name of its own in it. */
export function planFolder(campaign: Campaign, wish: TabletopWish): Plan {
  const all = thingsToTake(campaign);
  const things = {
    maps: wish.maps ? all.maps : [],
    sheets: wish.sheets ? all.sheets.map(({ id }) => campaign.sheet(id)) : [],
    handouts: wish.handouts ? all.handouts : [],
  };
  return {
    files: PLANS[wish.target](campaign, things),
    count: things.maps.length + things.sheets.length + things.handouts.length,
  };
}

interface Things {
  maps: MapInfo[];
  sheets: SheetView[];
  handouts: EntityView[];
}

const PLANS: Record<Tabletop, (campaign: Campaign, things: Things) => PlannedFile[]> = {
  foundry: planFoundry,
  owlbear: planOwlbear,
};

function planFoundry(campaign: Campaign, { maps, sheets, handouts }: Things): PlannedFile[] {
  const names = new FreeNames();
  const json = (pile: string, name: string, make: () => unknown): PlannedFile => ({
    pile,
    name: `${name}.json`,
    make: { json: make },
  });
  return [
    ...maps.flatMap((map) => {
      const name = names.take(safeFolderName(map.name, 'Map'));
      const picture = copy(campaign, 'pictures', name, pathOf(map.url))!;
      return [picture, json('scenes', name, () => foundryScene(map, foundryPicture(picture.name)))];
    }),
    ...sheets.flatMap(({ entity, abilities }) => {
      const face = faceOf(campaign, 'pictures', entity, names);
      const name = names.take(safeFolderName(`${entity.name} actor`));
      const picture = face && foundryPicture(face.name);
      const actor = json('actors', name, () => foundryActor(entity, abilities, picture));
      return face ? [face, actor] : [actor];
    }),
    ...handouts.map((card) => {
      const name = names.take(safeFolderName(`${card.name} journal`));
      return json('journal', name, () => foundryJournal(card));
    }),
  ];
}

function planOwlbear(campaign: Campaign, { maps, sheets, handouts }: Things): PlannedFile[] {
  const names = new FreeNames();
  const mapNames = new FreeNames();
  const tokens = sheets.flatMap(({ entity }) => faceOf(campaign, 'tokens', entity, names) ?? []);
  return [
    ...maps.map((map) => {
      const name = mapNames.take(safeFolderName(map.name, 'Map'));
      return copy(campaign, 'maps', owlbearMapName(map, name), pathOf(map.url))!;
    }),
    ...tokens,
    ...handouts.map((card) => ({
      pile: 'handouts',
      name: `${names.take(safeFolderName(card.name, 'Handout'))}.jpg`,
      cardId: card.id,
      make: { letterOf: card },
    })),
    ...(sheets.length > 0
      ? [
          {
            pile: 'sheets',
            name: 'Sheets.pdf',
            cardId: sheets[0]!.entity.id,
            make: { sheetsOf: sheets },
          },
        ]
      : []),
  ];
}

/** Its grid is set by hand there, so the name of the file tells it. */
const owlbearMapName = ({ gridCols, gridRows }: MapInfo, name: string): string =>
  gridCols && gridRows ? `${name} (${gridCols}x${gridRows} grid)` : name;

function faceOf(campaign: Campaign, pile: string, card: EntityView, names: FreeNames) {
  const picture = textOf(card.attributes, 'picture');
  if (!campaign.assetFile(picture)) return undefined;
  return copy(campaign, pile, names.take(safeFolderName(card.name, 'Card')), picture);
}

function copy(
  campaign: Campaign,
  pile: string,
  name: string,
  picture: string,
): PlannedFile | undefined {
  const file = campaign.assetFile(picture);
  return file ? { pile, name: name + extname(file), picture, make: { copyOf: file } } : undefined;
}

export const OWLBEAR_README = `Owlbear Rodeo, from Corvane

Owlbear Rodeo has no import file. This folder holds what you upload by hand.

- Maps: add each as a map. The file name tells its grid, for example 20x14: set that in the map’s settings.
- Tokens: upload them as characters or props.
- Sheets: one PDF to keep open. It holds your notes and every name, so it is for you alone.
- Handouts: JPG files to share with your players.
`;
