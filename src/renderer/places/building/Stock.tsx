import { GroupedPicker, ShortField } from '@renderer/kit';
import { typeIntoNew } from '@renderer/kit/fields/typeIntoNew';
import { useNewest } from '@renderer/store/useNewest';
import { counted } from '@shared/basics/counted';
import { groupBy } from '@shared/basics/groupBy';
import { replaceById } from '@shared/basics/replaceById';
import { newItemId, type StockItem } from '@shared/places/building';
import { PRICE_LIST } from '@shared/places/priceList';
import { formatPrice } from '@shared/places/prices';
import { useMemo, useState } from 'react';
import { FromHistory } from './FromHistory';
import { HouseSection } from './HouseSection';
import { useBuilding, useBuildingList, withoutRemoved } from './openBuilding';
import { BasePrice, RemoveCell } from './tradeCells';

const HEADINGS = { tavern: 'Menu & stock', shop: 'Inventory', other: 'For sale' };

/** What is sold on this floor, with the price to say aloud. */
export function Stock() {
  const { building, floor, multiplier } = useBuilding();
  const { all, set } = useBuildingList('stock');
  const here = withoutRemoved(all).filter((item) => item.floor === floor.id);
  const heading = HEADINGS[building.kind];
  const soldOut = here.filter(({ qty }) => qty === 0).length;
  const items = counted(here.length, 'item');
  const brief = soldOut > 0 ? `${items}, ${soldOut} sold out` : items;
  return (
    <HouseSection title={heading} brief={brief} action={<AddItem />}>
      {here.length === 0 ? (
        <p className="hint">
          Nothing here yet. Add items from the list (standard 5e prices) or your own.
        </p>
      ) : (
        <table className="table stock">
          <thead>
            <tr>
              <th>Item</th>
              <th className="qty">Qty</th>
              <th className="r">Base</th>
              <th className="r">Here ×{multiplier}</th>
              <th className="remove" aria-label="Remove" />
            </tr>
          </thead>
          <tbody>
            {here.map((item) => (
              <StockRow key={item.id} item={item} />
            ))}
          </tbody>
        </table>
      )}
      <FromHistory
        items={all}
        name={({ name }) => name}
        onRestore={(id) => set(id, { removed: false })}
      />
    </HouseSection>
  );
}

const OWN = 'own';
const LISTED = [...groupBy(PRICE_LIST, ({ group }) => group)].map(([title, rows]) => ({
  title,
  items: rows.map(({ name, cp }) => ({ value: name, label: name, hint: formatPrice(cp) })),
}));

/** From the usual prices, or the game master's own: what is searched for in vain becomes its name. */
function AddItem() {
  const { floor, fieldId } = useBuilding();
  const { add, changeList } = useBuildingList('stock');
  const [searched, setSearched] = useState('');
  const groups = useMemo(() => {
    const name = searched.trim();
    const label = name ? `Your own: ${name}` : 'Your own item…';
    const own = { items: [{ value: OWN, label }] };
    return name ? [...LISTED, own] : [own, ...LISTED];
  }, [searched]);

  const addOwn = () =>
    typeIntoNew(async () => {
      const id = newItemId();
      const name = searched.trim() || 'New item';
      const stored = await add({ id, name, notes: '', qty: 1, price: 100, floor: floor.id });
      return stored === undefined ? undefined : fieldId(`stock-${id}`);
    });
  const pick = (name: string) => {
    if (name === OWN) void addOwn();
    else void changeList((newest) => withListed(newest, name, floor.id));
  };
  return (
    <GroupedPicker
      id={fieldId('add-item')}
      button="+ Add item"
      label="Search the price list"
      groups={groups}
      onSearch={setSearched}
      onPick={pick}
    />
  );
}

/** One more of it where it is on the floor already. */
function withListed(stock: StockItem[], name: string, floor: string): StockItem[] {
  const there = withoutRemoved(stock).find((item) => item.name === name && item.floor === floor);
  if (there)
    return replaceById(stock, there.id, { qty: there.qty === null ? null : there.qty + 1 });
  const { cp, notes } = PRICE_LIST.find((entry) => entry.name === name)!;
  return [...stock, { id: newItemId(), name, notes, qty: 1, price: cp, floor }];
}

function StockRow({ item }: { item: StockItem }) {
  const { priceHere, fieldId } = useBuilding();
  const { set } = useBuildingList('stock');
  const { id, name, notes, price } = item;
  const change = (patch: Partial<StockItem>) => set(id, patch);
  const [qty, count] = useNewest(item.qty, (qty) => change({ qty }));
  return (
    <tr className={qty === 0 ? 'pointable is-out' : 'pointable'}>
      <td className="item">
        <ShortField
          id={fieldId(`stock-${id}`)}
          className="short-field is-name"
          label="Item"
          title={name}
          maxLength={200}
          value={name}
          accept={(typed) => typed || null}
          onCommit={(name) => change({ name })}
        />
        <ShortField
          className={notes ? 'short-field notes' : 'short-field notes when-pointed'}
          label="Notes"
          title={notes}
          placeholder="notes"
          maxLength={500}
          value={notes}
          onCommit={(notes) => change({ notes })}
        />
      </td>
      <td className="qty">
        <button
          type="button"
          aria-label={`One fewer ${name}`}
          disabled={qty === 0}
          onClick={() => void count((qty) => (qty === null ? 0 : Math.max(0, qty - 1)))}
        >
          −
        </button>
        <button
          type="button"
          title="Click: always in stock / a number"
          onClick={() => void count((qty) => (qty === null ? 1 : null))}
        >
          {qty ?? '∞'}
        </button>
        <button
          type="button"
          aria-label={`One more ${name}`}
          onClick={() => void count((qty) => (qty === null ? null : qty + 1))}
        >
          +
        </button>
      </td>
      <BasePrice price={price} onCommit={(price) => change({ price })} />
      <td className="r here-price">{qty === 0 ? <span>sold out</span> : priceHere(price)}</td>
      <RemoveCell
        label={`Move ${name} to History`}
        onClick={() => void change({ removed: true })}
      />
    </tr>
  );
}
