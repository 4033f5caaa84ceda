import { Icon } from '@renderer/kit';
import { conditionDrawing } from './conditions';

/** A small sign for a condition. What it says stands beside it, or in a tooltip. */
export function ConditionIcon({ name }: { name: string }) {
  const drawing = conditionDrawing(name);
  if (drawing) return <Icon icon={drawing} />;
  return (
    <span className="cond-letter" aria-hidden="true">
      {name.trim().charAt(0).toUpperCase()}
    </span>
  );
}
