import type { MapFor } from '@shared/places/mapFor';
import { DrawMap } from './DrawMap';
import { type Subject, useEncounterMap, useFloorMap, useTableMap } from './subjects';

interface BattleMapDialogProps {
  whom: MapFor;
  onClose: () => void;
}

/** Has a battle map drawn from words, a plan or a part of a picture. */
export function BattleMapDialog({ whom, onClose }: BattleMapDialogProps) {
  const shown = { whom, onClose };
  if (whom.kind === 'encounter') return <OfEncounter id={whom.id} {...shown} />;
  if (whom.kind === 'floor') return <OfFloor {...whom} {...shown} />;
  return <OfTable {...shown} />;
}

const OfEncounter = ({ id, ...shown }: BattleMapDialogProps & { id: string }) =>
  draw(useEncounterMap(id), shown);

const OfFloor = ({
  id,
  floorId,
  whom,
  onClose,
}: BattleMapDialogProps & { id: string; floorId: string }) =>
  draw(useFloorMap(id, floorId), { whom, onClose });

const OfTable = (shown: BattleMapDialogProps) => draw(useTableMap(), shown);

/** When it is gone, its map can still be kept for itself. */
const draw = (subject: Subject | null | undefined, shown: BattleMapDialogProps) => {
  if (subject === null) return <OfTable {...shown} />;
  return subject && <DrawMap subject={subject} {...shown} />;
};
