import { updateFromNewest } from '@renderer/store/editCard';
import { changeSketch, editEncounter } from '@renderer/store/editEncounter';
import { campaignStore } from '@renderer/store/stores';
import { useAnswer } from '@renderer/store/useAnswer';
import { useWindow } from '@renderer/store/useWindow';
import { findById } from '@shared/basics/findById';
import { replaceById } from '@shared/basics/replaceById';
import { type Attributes, textOf } from '@shared/cards/cards';
import { type BuildingFloor, buildingAttrs, readBuilding } from '@shared/places/building';
import type { Follow } from '@shared/places/follow';
import { readSketch, type Sketch } from '@shared/places/sketch';
import { BATTLE_SKETCH_TOOLS, BUILDING_SKETCH_TOOLS, type SketchTools } from './sketch/tools';

/** What a battle map is drawn for: it has the plan, and gets the map. */
export interface Subject {
  /** "Draw a map: The ninth rope" */
  title: string;
  /** Suggested for the map. */
  mapName: string;
  /** What is known to be there, and who says so. */
  description: string;
  from: string;
  isIndoors: boolean;
  sketch: Sketch | null;
  tools: SketchTools;
  size: readonly [cols: number, rows: number];
  /** Answers `undefined` when it could not be stored. */
  changeSketch: (change: (newest: Sketch | null) => Sketch) => Promise<unknown>;
  /** Where the plan isn't stored in the campaign. */
  undoSketch?: () => unknown;
  /** The part of a picture to draw after, in place of the plan. */
  follow: Follow | null;
  changeFollow: (follow: Follow | null) => unknown;
  /** Once a map was kept for it. */
  afterKeeping?: () => Promise<unknown>;
  /** "The ninth rope and the Map screen" */
  goesTo: string;
}

/** What isn't stored with a card. */
const useLoose = campaignStore<{
  /** The plan as it was after each stroke, the newest first. */
  sketches: readonly Sketch[];
  /** By what they are for. */
  follows: Record<string, Follow | null>;
}>(() => ({ sketches: [], follows: {} }));
const followLoosely = (key: string) => (follow: Follow | null) =>
  useLoose.setState(({ follows }) => ({ follows: { ...follows, [key]: follow } }));

/* Each is `undefined` until it is there, and null when it is gone. */

export function useEncounterMap(id: string): Subject | null | undefined {
  const view = useAnswer('encounters:view');
  if (!view) return undefined;
  const encounter = findById(view.encounters, id);
  if (!encounter) return null;
  const { name, scene, sketch, follow } = encounter;
  return {
    title: `Draw a map: ${name}`,
    mapName: `${name} battle map`,
    description: scene.trim(),
    from: 'From the scene text',
    isIndoors: false,
    sketch,
    tools: BATTLE_SKETCH_TOOLS,
    size: [20, 20],
    changeSketch: (change) => changeSketch(id, change),
    follow,
    changeFollow: (follow) => editEncounter(id, { follow }),
    goesTo: `${name} and the Map screen`,
  };
}

export function useFloorMap(id: string, floorId: string): Subject | null | undefined {
  const sheet = useAnswer('sheet:view', { entityId: id });
  // Floors of different buildings can have the same id.
  const followKey = `${id} ${floorId}`;
  const follow = useLoose(({ follows }) => follows[followKey] ?? null);
  if (!sheet) return undefined;
  const { name, attributes } = sheet.entity;
  const floor = findById(readBuilding(attributes).floors, floorId);
  if (!floor) return null;
  const change = (patch: (newest: BuildingFloor) => Partial<BuildingFloor>) =>
    updateFromNewest(id, ({ attributes }) => {
      const building = readBuilding(attributes);
      const newest = findById(building.floors, floorId);
      if (!newest) return null;
      const floors = replaceById(building.floors, floorId, patch(newest));
      return { attributes: buildingAttrs({ ...building, floors }) as Attributes };
    });
  return {
    title: `Draw a map: ${name} · ${floor.name}`,
    mapName: `${name} · ${floor.name}`,
    description: textOf(attributes, 'description').trim(),
    from: 'From the description of the building',
    isIndoors: true,
    sketch: readSketch(floor.layout),
    tools: BUILDING_SKETCH_TOOLS,
    size: [20, 12],
    changeSketch: (next) => change(({ layout }) => ({ layout: next(readSketch(layout)) })),
    follow,
    changeFollow: followLoosely(followKey),
    goesTo: `${name} and the Map screen`,
  };
}

export function useTableMap(): Subject | undefined {
  const context = useAnswer('battlemap:context');
  const { sketches, follows } = useLoose();
  if (!context) return undefined;
  return {
    title: 'Draw a battle map',
    mapName: context.placeName ? `${context.placeName} battle map` : 'Battle map',
    description: context.description,
    from: 'From where the party is',
    isIndoors: false,
    sketch: sketches[0] ?? null,
    tools: BATTLE_SKETCH_TOOLS,
    size: [20, 20],
    changeSketch: async (change) => {
      useLoose.setState(({ sketches }) => ({
        sketches: [change(sketches[0] ?? null), ...sketches],
      }));
      return null;
    },
    undoSketch: () => useLoose.setState(({ sketches }) => ({ sketches: sketches.slice(1) })),
    follow: follows[''] ?? null,
    changeFollow: followLoosely(''),
    afterKeeping: () => {
      // The next fight has a plan of its own.
      useLoose.setState({ sketches: [] });
      followLoosely('')(null);
      return useWindow.getState().goTo('map');
    },
    goesTo: 'the Map screen',
  };
}
