import { Button } from '@renderer/kit';
import { act } from '@renderer/store/useWindow';
import type { HiddenKind } from '@shared/board/boardItemRequests';

interface HideButtonProps {
  kind: HiddenKind;
  id: string;
  hidden: boolean;
  label?: string;
  title?: string;
}

export function HideButton({ kind, id, hidden, label = 'Hide', title }: HideButtonProps) {
  const toggle = () => void act('board:setHidden', { kind, id, hidden: !hidden });
  return (
    <Button title={title} onClick={toggle}>
      {hidden ? 'Unhide' : label}
    </Button>
  );
}
