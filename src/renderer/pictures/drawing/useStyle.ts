import type { useImageService } from '@renderer/ai/useImageService';
import { useAnswer } from '@renderer/store/useAnswer';
import { useWindow } from '@renderer/store/useWindow';
import type { PromptField } from '@shared/pictures/promptFields';
import {
  HOUSE_STYLES,
  MOST_STYLES_SENT,
  mergeStyleTags,
  type StyleUse,
  styleIdsToSend,
} from '@shared/pictures/styles';
import { useDrawForm } from './drawForms';

interface StyleOptions {
  /** What is drawn: it keeps what is typed for it. */
  key: string;
  /** Whose examples are offered. */
  use: StyleUse;
  /** Ids of the examples that are ticked at first. */
  usual: readonly string[];
  service: ReturnType<typeof useImageService>;
}

/** The style examples of a drawing, and what was typed and chosen beside them. */
export function useStyle({ key, use, usual, service }: StyleOptions) {
  const { form, set, clear } = useDrawForm(key);
  const examples = useAnswer('style:list', { use });
  const artStyle = useWindow((s) => s.info?.artStyle ?? '');
  const ticked = service.examples > 0 ? (form.ticked ?? usual) : [];
  return {
    form,
    set,
    clear,
    /** Another value of a field; null puts the one back that comes by itself. */
    setField: (field: PromptField, value: string | null) => {
      const { [field]: _, ...others } = form.fields;
      set({ fields: value === null ? others : { ...others, [field]: value } });
    },
    examples,
    ticked,
    tags: mergeStyleTags(
      [...HOUSE_STYLES, ...(examples ?? [])]
        .filter(({ id }) => ticked.includes(id))
        .map(({ tags }) => tags),
    ),
    artStyle,
    styleIds: styleIdsToSend(ticked, form.sendsExamples).slice(0, MOST_STYLES_SENT),
  };
}
