import { Button } from '@renderer/kit/buttons/Button';
import { useCost } from './useCost';

interface DrawButtonProps {
  children: string;
  isMain?: boolean;
  disabled: boolean;
  onDraw: () => Promise<void>;
}

/** Has a picture drawn or changed, and says what that costs: "Draw US$0.04". */
export function DrawButton({ children, isMain, disabled, onDraw }: DrawButtonProps) {
  const cost = useCost('picture');
  return (
    <Button
      look={isMain ? 'main' : undefined}
      className="cost-button"
      disabled={disabled}
      onClick={() => void onDraw()}
    >
      <b>{children}</b>
      {cost && <span className="price">{cost}</span>}
    </Button>
  );
}
