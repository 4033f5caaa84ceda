import { campaignStore } from '@renderer/store/stores';
import type { TokenSpec } from '@shared/store/tokens';

/** Looks that are changed and not saved yet, by card: who looks at another token meanwhile loses none. */
export const useTokenDrafts = campaignStore<Record<string, TokenSpec | undefined>>(() => ({}));

export const setTokenDraft = (cardId: string, look: TokenSpec | undefined): void =>
  useTokenDrafts.setState({ [cardId]: look });
