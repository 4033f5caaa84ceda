import { AiError } from '@main/ai/aiError';
import { extractJson, isReply, type Reply, repliesIn, textOf, wholeOf } from '@main/ai/readJson';
import {
  BUILDING_SECRET_KINDS,
  type BuildingFloor,
  MAIN_FLOOR,
  newItemId,
  type Patron,
  ROOM_STATUSES,
} from '@shared/places/building';
import type { BuildingDraft } from '@shared/places/buildingDraft';
import { PRICE_LIST } from '@shared/places/priceList';
import { parsePrice } from '@shared/places/prices';
import {
  emptySketch,
  isBlankSketch,
  paintSketch,
  roomCells,
  type Sketch,
} from '@shared/places/sketch';

const MOST_PEOPLE = 30;
const MOST_SECRETS = 120;
const MOST_ROOMS = 60;
const MOST_GOODS = 200;
const SCORE = { min: 1, max: 20, otherwise: 1 };

const isSame = (one: string, other: string) => one.toLowerCase() === other.toLowerCase();
const isMain = (name: string) => /^main/i.test(name);

/** A building in an answer. What has the wrong form is left out, or stands on the main floor. */
export function parseBuilding(reply: string): BuildingDraft {
  const said = extractJson(reply);
  const floors = floorsIn(said);
  const floorOf = (name: unknown) =>
    floors.find((floor) => isSame(floor.name, textOf(name, 60)))?.id ?? MAIN_FLOOR;
  const person = (one: Reply): Patron => ({
    id: newItemId(),
    name: textOf(one.name, 200) || 'Someone',
    role: textOf(one.role, 200),
    desc: textOf(one.desc, 600),
    knows: textOf(one.knows, 600),
    floor: floorOf(one.floor),
  });
  const patrons = [
    ...(isReply(said.keeper) ? [{ ...person(said.keeper), keeper: true }] : []),
    ...repliesIn(said.patrons).map(person),
  ].slice(0, MOST_PEOPLE);
  const draft: BuildingDraft = {
    description: textOf(said.description, 5000),
    history: textOf(said.history, 5000),
    floors,
    patrons,
    secrets: repliesIn(said.secrets)
      .map(({ who, kind, score, text }) => ({
        id: newItemId(),
        kind: BUILDING_SECRET_KINDS.find((one) => isSame(one, textOf(kind, 20))) ?? 'secret',
        score: wholeOf(score, SCORE),
        text: textOf(text, 2000),
        patronId: patrons.find(({ name }) => isSame(name, textOf(who, 200)))?.id,
      }))
      .filter(({ text }) => text)
      .slice(0, MOST_SECRETS),
    rooms: repliesIn(said.rooms, MOST_ROOMS).map((room, at) => ({
      id: newItemId(),
      no: textOf(room.no, 10) || String(at + 1),
      name: textOf(room.name, 200),
      price: parsePrice(textOf(room.price, 40)) ?? 0,
      status: ROOM_STATUSES.find((status) => status === room.status) ?? 'free',
      who: textOf(room.who, 300),
      floor: floorOf(room.floor),
    })),
    stock: repliesIn(said.stock)
      .map((item) => {
        const name = textOf(item.name, 200);
        const usual = PRICE_LIST.find((entry) => isSame(entry.name, name));
        const qty = wholeOf(item.qty, { min: 0, max: 1_000_000, otherwise: -1 });
        return {
          id: newItemId(),
          name,
          notes: textOf(item.notes, 300),
          qty: qty < 0 ? null : qty,
          price: parsePrice(textOf(item.price, 40)) ?? usual?.cp ?? 0,
          floor: MAIN_FLOOR,
        };
      })
      .filter(({ name }) => name)
      .slice(0, MOST_GOODS),
  };
  const { description, history, rooms, stock } = draft;
  if (description || history || [...patrons, ...rooms, ...stock].length > 0) return draft;
  throw new AiError(
    'broken',
    'The AI answer had no building in it. Try again, or a different model.',
  );
}

/** The main floor, and each other one once, with the plans that were drawn. */
function floorsIn(said: Reply): BuildingFloor[] {
  const floors: BuildingFloor[] = [{ id: MAIN_FLOOR, name: 'Main floor' }];
  for (const one of Array.isArray(said.floors) ? said.floors : []) {
    const name = textOf(isReply(one) ? one.name : one, 60);
    const isNew = name && !isMain(name) && !floors.some((floor) => isSame(floor.name, name));
    if (isNew) floors.push({ id: newItemId(), name });
  }
  const plans = Object.entries(isReply(said.layout) ? said.layout : {});
  return floors.map((floor) => {
    const isOf = (name: string) =>
      floor.id === MAIN_FLOOR ? isMain(name) : isSame(name.trim(), floor.name);
    const layout = planOf(plans.find(([name]) => isOf(name))?.[1]);
    return isBlankSketch(layout) ? floor : { ...floor, layout };
  });
}

function planOf(rooms: unknown): Sketch {
  let plan = emptySketch();
  const [right, bottom] = [plan.cols - 1, plan.rows - 1];
  for (const room of repliesIn(rooms)) {
    const [x, y, w, h] = [room.x, room.y, room.w, room.h].map(wholeIn) as [
      number,
      number,
      number,
      number,
    ];
    const fits = x >= 0 && y >= 0 && x < right && y < bottom && w >= 2 && h >= 2;
    if (!fits) continue;
    plan = paintSketch(
      plan,
      roomCells(x, y, Math.min(right, x + w - 1), Math.min(bottom, y + h - 1)),
    );
    const doors = (Array.isArray(room.doors) ? room.doors : []).flatMap((door) => {
      const [dx, dy] = Array.isArray(door) ? door.map(wholeIn) : [];
      return Number.isFinite(dx) && Number.isFinite(dy) ? [[dx, dy] as [number, number]] : [];
    });
    plan = paintSketch(
      plan,
      doors.map(([dx, dy]) => [dx, dy, 'D']),
    );
    const t = textOf(room.name, 40);
    if (t) plan = { ...plan, labels: [...plan.labels, { x: x + 1, y: y + 1, t }] };
  }
  return plan;
}

/** NaN for what is no number. */
const wholeIn = (value: unknown): number => Math.round(Number(textOf(value, 20) || Number.NaN));
