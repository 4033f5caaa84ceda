import { useBoard } from '@renderer/store/useBoard';
import { TYPE_LABELS } from '@shared/cards/typeLooks';
import { useState } from 'react';
import { Button, CheckBox, Dialog, DialogFoot } from '..';
import { type OrderScope, useOrderScope } from './orderScope';

/** Asks on whose sheets a box moves. */
export function BoxOrderAsk() {
  const asking = useOrderScope((s) => s.asking);
  const card = useBoard((s) => s.sheet?.entity);
  return asking && card && <Question card={card} onAnswer={asking} />;
}

interface QuestionProps {
  card: { name: string; type: keyof typeof TYPE_LABELS };
  onAnswer: (scope: OrderScope | null) => void;
}

function Question({ card, onAnswer }: QuestionProps) {
  const [remember, setRemember] = useState(false);
  const answer = (scope: OrderScope) => {
    if (remember) useOrderScope.getState().set(scope);
    onAnswer(scope);
  };
  return (
    <Dialog open title="Move this box where?" kind="ask-box" onClose={() => onAnswer(null)}>
      <p>
        Only on the sheet of <b>{card.name}</b>, or on every card of the type{' '}
        {TYPE_LABELS[card.type]}?
      </p>
      <CheckBox
        checked={remember}
        onChange={setRemember}
        title="You can change this in Setup › Box order on card sheets."
      >
        Don’t ask me again
      </CheckBox>
      <DialogFoot>
        <Button onClick={() => answer('card')}>This card only</Button>
        <Button look="main" autoFocus onClick={() => answer('type')}>
          Every card of its type
        </Button>
      </DialogFoot>
    </Dialog>
  );
}
