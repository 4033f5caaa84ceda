import { readStored, writeStored } from '@renderer/store/preferences/storage';
import { create } from 'zustand';

/** Whose sheets a box moves on: those of one card, or of every card of its type. */
export type OrderScope = 'card' | 'type';

const KEY = 'cv-order-scope';

interface OrderScopeState {
  /** Null asks each time. */
  scope: OrderScope | null;
  /** Takes the answer while the game master is asked. */
  asking: ((answer: OrderScope | null) => void) | null;
  set(scope: OrderScope | null): void;
}

export const useOrderScope = create<OrderScopeState>()((set) => ({
  scope: readStored<OrderScope | null>(KEY, null),
  asking: null,
  set(scope) {
    writeStored(KEY, scope);
    set({ scope });
  },
}));

/** Null when the question is dismissed. */
export function askOrderScope(): Promise<OrderScope | null> {
  return new Promise((done) => {
    const asking = (answer: OrderScope | null) => {
      useOrderScope.setState({ asking: null });
      done(answer);
    };
    useOrderScope.setState({ asking });
  });
}
