import type { useImageService } from '@renderer/ai/useImageService';
import { setAttributes } from '@renderer/store/editCard';
import { useAnswer } from '@renderer/store/useAnswer';
import type { EntityView } from '@shared/cards/cards';
import { type PromptFields, styleFields } from '@shared/pictures/promptFields';
import { DEFAULT_HOUSE_STYLE } from '@shared/pictures/styles';
import { COMPOSITION_OF, COMPOSITIONS, FROM_EXAMPLES } from './compositions';
import { drawingWords } from './drawingWords';
import { isBlankOutline } from './outlineWords';
import { useOutline } from './useOutline';
import { useStyle } from './useStyle';

export type Look = ReturnType<typeof useLook>;

/** All that a drawing of a card is told: what the game master chose, and the words that come of it. */
export function useLook(card: EntityView, service: ReturnType<typeof useImageService>) {
  const style = useStyle({
    key: card.id,
    use: 'portraits',
    usual: [DEFAULT_HOUSE_STYLE],
    service,
  });
  const { form, tags, artStyle } = style;
  const [outline, changeOutline] = useOutline(card.attributes.outline, (outline) =>
    setAttributes(card.id, { outline }),
  );
  const suggestion = useAnswer('entity:picturePrompt', { entityId: card.id });

  const chosen = form.composition ?? COMPOSITION_OF[card.type];
  const composition =
    chosen === FROM_EXAMPLES ? (tags.composition ?? '') : COMPOSITIONS[chosen].prompt;
  const fields: PromptFields = {
    description: suggestion?.description ?? '',
    ...styleFields(tags, composition, artStyle),
    ...form.fields,
  };
  const sentOutline = service.plan && form.usesOutline && !isBlankOutline(outline) ? outline : null;
  const built = suggestion
    ? drawingWords({ suggestion, include: form.include, fields, artStyle, outline: sentOutline })
    : '';
  return {
    ...style,
    outline,
    changeOutline,
    sentOutline,
    composition: chosen,
    fields,
    prompt: form.prompt ?? built,
  };
}
