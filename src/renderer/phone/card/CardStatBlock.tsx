import { StatBlockView } from '@renderer/stats/StatBlockView';
import type { SheetView } from '@shared/cards/sheet';
import { statBlockOf } from '@shared/store/statBlock';

export function CardStatBlock({ sheet: { entity, abilities } }: { sheet: SheetView }) {
  const statBlock = statBlockOf(entity);
  return (
    statBlock && <StatBlockView name={entity.name} statBlock={statBlock} abilities={abilities} />
  );
}
