import { onStoredElsewhere, readStored, writeStored } from '@renderer/store/preferences/storage';
import { windowStore } from '@renderer/store/stores';
import { useWindow } from '@renderer/store/useWindow';
import { askOrderScope } from './askOrderScope';
import { useOrderScope } from './orderScope';

/* How the boxes of the screens are arranged on this computer. */

const ORDERS_KEY = 'cv-box-orders';
const FOLDS_KEY = 'cv-box-folds';

/** Titles of boxes, top first, by the key of what they stand in. */
type Orders = Record<string, string[]>;

const readBoxes = () => ({
  orders: readStored<Orders>(ORDERS_KEY, {}),
  /** As "screen|title". */
  folds: readStored<string[]>(FOLDS_KEY, []),
});
export const useBoxes = windowStore(readBoxes);

onStoredElsewhere([ORDERS_KEY, FOLDS_KEY], () => useBoxes.setState(readBoxes()));

/** A box keeps its place whatever number or window mark its heading carries. */
export const plainBoxTitle = (title: string): string =>
  title.replace(/^\d+ (?=\D)/, '').replace(/ ?⧉(?: Window)?$/, '');

/** The order saved for what is called `key`: "screen|class names". */
const savedBoxOrder = (key: string): string[] | undefined => useBoxes.getState().orders[key];

const foldKey = (title: string): string => `${useWindow.getState().screen}|${title}`;

export const useFolded = (title: string): boolean =>
  useBoxes((s) => s.folds.includes(foldKey(title)));

export function toggleFold(title: string): void {
  const key = foldKey(title);
  const { folds } = readBoxes();
  const others = folds.filter((fold) => fold !== key);
  const next = others.length < folds.length ? others : [...folds, key];
  writeStored(FOLDS_KEY, next);
  useBoxes.setState({ folds: next });
}

/** On a card's sheet an order belongs to that card, or to every card of its type. */
function sheetOrderKeys(key: string) {
  const { screen, sheet } = useWindow.getState();
  if (screen !== 'sheet' || !sheet) return null;
  const { entity } = sheet;
  return { entity, card: `${key}|card:${entity.id}`, type: `${key}|type:${entity.type}` };
}

export function orderFor(key: string): string[] | undefined {
  const sheet = sheetOrderKeys(key);
  if (!sheet) return savedBoxOrder(key);
  return savedBoxOrder(sheet.card) ?? savedBoxOrder(sheet.type);
}

/** Saves the order of the boxes that are shown; on a sheet the game master may be asked for whom. */
export async function saveOrder(key: string, titles: string[]): Promise<void> {
  // The sheet's other tabs have their boxes in the same place.
  const elsewhere = orderFor(key)?.filter((title) => !titles.includes(title)) ?? [];
  const order = [...titles, ...elsewhere];
  const sheet = sheetOrderKeys(key);
  const scope = sheet && (useOrderScope.getState().scope ?? (await askOrderScope(sheet.entity)));
  if (sheet && !scope) return;
  const { orders } = readBoxes();
  if (sheet && scope === 'type') delete orders[sheet.card];
  orders[sheet && scope ? sheet[scope] : key] = order;
  writeStored(ORDERS_KEY, orders);
  useBoxes.setState({ orders });
}
