import { request } from '@shared/basics/contract';
import { z } from 'zod';
import type { ExchangeRates, ModelPrice } from './prices';
import type { AiKind } from './services';

const Kind = z.enum(['text', 'image']);
const ServiceId = z.string().max(60);
const Model = z.string().trim().max(200);
const Address = z.string().trim().max(500);

const Price = z.union([
  z.object({ in: z.number().min(0).max(10_000), out: z.number().min(0).max(10_000) }),
  z.object({ picture: z.number().min(0).max(1000) }),
]);

export interface AiChoice {
  /** The id of the chosen service; null: none. */
  provider: string | null;
  model: string;
  baseUrl: string;
}

export interface AiPriceView {
  value: ModelPrice | null;
  /** Typed by the game master, not from the list. */
  own: boolean;
  /** The service runs on this computer: free. */
  local: boolean;
}

export interface AiSettingsView {
  /** Whether this computer can keep keys. */
  encryption: boolean;
  text: AiChoice;
  image: AiChoice;
  providers: {
    id: string;
    hasKey: boolean;
    model: string;
    baseUrl: string;
    /** Of its model, the game master's own first; null while none is known. */
    price: ModelPrice | null;
  }[];
  prices: Record<AiKind, AiPriceView>;
  rates: ExchangeRates;
}

/** What the line beside a question says: who gets it, and for what price. */
export interface AiAskedView {
  /** Its id. */
  service: string;
  name: string;
  model: string;
  price: AiPriceView;
  rates: ExchangeRates;
}

export const aiRequests = {
  'ai:settings': request().answers<AiSettingsView>(),
  /** The service that a question of this kind goes to, or null while none can be asked. */
  'ai:asked': request(z.object({ kind: Kind })).answers<AiAskedView | null>(),
  'ai:choose': request(
    z.object({
      kind: Kind,
      provider: ServiceId.nullable(),
      model: Model.optional(),
      baseUrl: Address.optional(),
    }),
  ),
  'ai:setPrice': request(z.object({ kind: Kind, price: Price.nullable() })),
  'ai:setRates': request(
    z
      .object({ cad: z.number().positive().max(100), eur: z.number().positive().max(100) })
      .partial(),
  ),
  'ai:setKey': request(
    z.object({
      provider: ServiceId,
      key: z.string().trim().min(8, 'That is only a part of a key: paste all of it').max(500),
    }),
  ),
  'ai:removeKey': request(z.object({ provider: ServiceId })),
  'ai:models': request(z.object({ provider: ServiceId, baseUrl: Address.optional() })).answers<
    string[]
  >(),
  'ai:test': request(
    z.object({ provider: ServiceId, model: Model, baseUrl: Address }),
  ).answers<string>(),
};
