import { IconButton, ShortField } from '@renderer/kit';
import { formatPrice, parsePrice } from '@shared/places/prices';
import { X } from 'lucide-react';

interface BasePriceProps {
  price: number;
  onCommit: (price: number) => Promise<unknown>;
}

/** A price before any scale, typed like "15 gp" or "2 sp 5 cp"; no price puts the stored one back. */
export function BasePrice({ price, onCommit }: BasePriceProps) {
  const accept = (typed: string) => {
    const read = parsePrice(typed);
    return read === null ? null : formatPrice(read);
  };
  return (
    <td className="r base">
      <ShortField
        label="Base price"
        title="Like 15 gp, 2 sp 5 cp; a bare number is gold"
        maxLength={40}
        value={formatPrice(price)}
        accept={accept}
        onCommit={(typed) => onCommit(parsePrice(typed)!)}
      />
    </td>
  );
}

export const RemoveCell = ({ label, onClick }: { label: string; onClick: () => void }) => (
  <td className="remove">
    <IconButton icon={X} label={label} className="when-pointed" onClick={onClick} />
  </td>
);
