import { windowStore } from '@renderer/store/stores';
import type { AiKind } from '@shared/ai/services';

/** Which part of the AI services dialog is open; null: the dialog is closed. */
export const useAiServices = windowStore<{ part: AiKind | null }>(() => ({ part: null }));

/** Opens "AI services" over whatever is there. `part` is what the game master wants to choose. */
export const openAiServices = (part: AiKind = 'text'): void => useAiServices.setState({ part });

export const closeAiServices = (): void => useAiServices.setState({ part: null });
