import { campaignStore } from '@renderer/store/stores';
import type { TokenSpec } from '@shared/store/tokens';

/** What is changed of looks and not saved yet, by card: who looks at another token meanwhile loses none. */
export const useTokenDrafts = campaignStore<Record<string, Partial<TokenSpec> | undefined>>(
  () => ({}),
);

export const setTokenDraft = (cardId: string, look: Partial<TokenSpec> | undefined): void =>
  useTokenDrafts.setState({ [cardId]: look });
