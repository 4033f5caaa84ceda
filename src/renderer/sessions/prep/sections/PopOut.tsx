import { IconButton } from '@renderer/kit';
import { query } from '@renderer/store/useWindow';
import { SquareArrowOutUpRight } from 'lucide-react';
import { usePrep } from '../prepContext';

/** Shows a part of the sheet in a window of its own. */
export function PopOut({
  part,
  label = 'Open this section in a window of its own (drag it to another screen)',
}: {
  part: string;
  label?: string;
}) {
  const { number } = usePrep().prep;
  return (
    <IconButton
      className="pop-out when-pointed"
      icon={SquareArrowOutUpRight}
      label={label}
      onClick={() => void query('prep:popout', { number, part })}
    />
  );
}
