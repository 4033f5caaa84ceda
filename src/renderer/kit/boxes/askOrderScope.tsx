import type { CardRef } from '@shared/cards/cards';
import { TYPE_LABELS } from '@shared/cards/typeLooks';
import { useState } from 'react';
import { ask, Button, CheckBox, Dialog, DialogFoot } from '..';
import { type OrderScope, useOrderScope } from './orderScope';

/** Asks on whose sheets a box moves that was moved on this card's; null when that is dismissed. */
export const askOrderScope = ({ name, type }: CardRef): Promise<OrderScope | null> =>
  ask<OrderScope>((answer) => <OrderScopeDialog name={name} type={type} onAnswer={answer} />);

interface OrderScopeDialogProps extends Pick<CardRef, 'name' | 'type'> {
  onAnswer: (scope: OrderScope | null) => void;
}

function OrderScopeDialog({ name, type, onAnswer }: OrderScopeDialogProps) {
  const [remember, setRemember] = useState(false);
  const answer = (scope: OrderScope) => {
    if (remember) useOrderScope.getState().set(scope);
    onAnswer(scope);
  };
  return (
    <Dialog open title="Move this box where?" kind="ask-box" onClose={() => onAnswer(null)}>
      <p>
        Only on the sheet of <b>{name}</b>, or on every card of the type {TYPE_LABELS[type]}?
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
