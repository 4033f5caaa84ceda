import { Button, ShortField } from '@renderer/kit';
import { typeIntoNew } from '@renderer/kit/fields/typeIntoNew';
import { useNewest } from '@renderer/store/useNewest';
import {
  type BuildingRoom,
  newItemId,
  ROOM_STATUS_LABELS,
  ROOM_STATUSES,
  type RoomStatus,
} from '@shared/places/building';
import { FromHistory } from './FromHistory';
import { HouseSection } from './HouseSection';
import { useAtHand, useBuilding, useBuildingList, withoutRemoved } from './openBuilding';
import { BasePrice, RemoveCell } from './tradeCells';

function useRooms() {
  const { floor, fieldId } = useBuilding();
  const { all, changeList, set } = useBuildingList('rooms');
  const kept = withoutRemoved(all);
  const here = kept.filter((room) => room.floor === floor.id);
  const toRent = here.filter(({ status }) => status !== 'closed');
  const free = toRent.filter(({ status }) => status === 'free').length;

  const addRoom = () =>
    typeIntoNew(async () => {
      const id = newItemId();
      const stored = await changeList((newest) => [
        ...newest,
        {
          id,
          no: String(withoutRemoved(newest).length + 1),
          name: 'Private room',
          price: 80,
          status: 'free',
          who: '',
          floor: floor.id,
        },
      ]);
      return stored === undefined ? undefined : fieldId(`room-${id}`);
    });
  return {
    all,
    set,
    here,
    hasAny: kept.length > 0,
    free: `${free} free of ${toRent.length} to rent`,
    add: <Button onClick={({ detail }) => detail < 2 && void addRoom()}>+ Room</Button>,
  };
}

/** The rooms of this floor, free to rent or not. */
export function Rooms() {
  const { building } = useBuilding();
  const { all, set, here, hasAny, free, add } = useRooms();
  if (building.kind !== 'tavern' && !hasAny) return null;
  return (
    <HouseSection title="Rooms" hint={free} brief={free} action={add}>
      {here.length === 0 ? (
        <p className="hint">No rooms on this floor.</p>
      ) : (
        <table className="table rooms">
          <thead>
            <tr>
              <th>No.</th>
              <th>Name</th>
              <th className="r">Base</th>
              <th className="r">Here</th>
              <th>Status</th>
              <th>Who / notes</th>
              <th className="remove" aria-label="Remove" />
            </tr>
          </thead>
          <tbody>
            {here.map((room) => (
              <RoomRow key={room.id} room={room} />
            ))}
          </tbody>
        </table>
      )}
      <FromHistory
        items={all}
        name={({ no, name }) => `${no} ${name}`.trim()}
        onRestore={(id) => set(id, { removed: false })}
      />
    </HouseSection>
  );
}

function RoomRow({ room }: { room: BuildingRoom }) {
  const { priceHere, atHand, fieldId } = useBuilding();
  const { set } = useBuildingList('rooms');
  const { id, no, name, price, who } = room;
  const isLit = useAtHand((now) => no !== '' && now.room === no);
  const change = (patch: Partial<BuildingRoom>) => set(id, patch);
  const [status, choose] = useNewest(room.status, (status) => change({ status }));
  return (
    <tr
      className={`pointable is-${status}${isLit ? ' over' : ''}`}
      onPointerEnter={() => atHand.setState({ room: no })}
      onPointerLeave={() => atHand.setState({ room: null })}
    >
      <td className="no">
        <ShortField
          label="Room number"
          maxLength={10}
          value={no}
          onCommit={(no) => change({ no })}
        />
      </td>
      <td>
        <ShortField
          id={fieldId(`room-${id}`)}
          className="short-field is-name"
          label="Room name"
          title={name}
          maxLength={200}
          value={name}
          onCommit={(name) => change({ name })}
        />
      </td>
      <BasePrice price={price} onCommit={(price) => change({ price })} />
      <td className="r here-price">{status === 'closed' ? '—' : priceHere(price)}</td>
      <td>
        <select
          className={`room-status mark${status === 'free' ? ' good' : ''}`}
          aria-label="Status"
          value={status}
          onChange={({ target }) => void choose(() => target.value as RoomStatus)}
        >
          {ROOM_STATUSES.map((status) => (
            <option key={status} value={status}>
              {ROOM_STATUS_LABELS[status]}
            </option>
          ))}
        </select>
      </td>
      <td className="room-who">
        <ShortField
          label="Who or notes"
          title={who}
          maxLength={500}
          value={who}
          onCommit={(who) => change({ who })}
        />
      </td>
      <RemoveCell
        label={`Move room ${no} to History`}
        onClick={() => void change({ removed: true })}
      />
    </tr>
  );
}

/** The rooms in short, beside the plan on which they are drawn. */
export function RoomList() {
  const { building } = useBuilding();
  const { here, hasAny, free, add } = useRooms();
  if (building.kind !== 'tavern' && !hasAny) return null;
  return (
    <HouseSection title="Rooms" hint={free} brief={free} action={add}>
      <ul className="room-list">
        {here.map((room) => (
          <RoomInShort key={room.id} room={room} />
        ))}
      </ul>
      {here.length === 0 && <p className="hint">No rooms on this floor.</p>}
    </HouseSection>
  );
}

function RoomInShort({ room: { no, name, status, who, price } }: { room: BuildingRoom }) {
  const { priceHere, atHand } = useBuilding();
  const isLit = useAtHand((now) => no !== '' && now.room === no);
  return (
    <li
      className={isLit ? 'over' : undefined}
      onPointerEnter={() => atHand.setState({ room: no })}
      onPointerLeave={() => atHand.setState({ room: null })}
    >
      <b className="num">{no}</b>
      <span>
        <b>{name}</b>
        {[ROOM_STATUS_LABELS[status], who].filter(Boolean).join(', ')}
      </span>
      <b className="num">{status === 'closed' ? '—' : priceHere(price)}</b>
    </li>
  );
}
