import { readStored, writeStored } from '@renderer/store/preferences/storage';
import { windowStore } from '@renderer/store/stores';

/** Whose sheets a box moves on: those of one card, or of every card of its type. */
export type OrderScope = 'card' | 'type';

const KEY = 'cv-order-scope';

interface OrderScopeState {
  /** Null asks each time. */
  scope: OrderScope | null;
  set(scope: OrderScope | null): void;
}

export const useOrderScope = windowStore<OrderScopeState>()((set) => ({
  scope: readStored<OrderScope | null>(KEY, null),
  set(scope) {
    writeStored(KEY, scope);
    set({ scope });
  },
}));
