import type { useImageService } from '@renderer/ai/useImageService';
import { isBlankOutline, outlinePrompt } from '@renderer/pictures/drawing/outlineWords';
import { useOutline } from '@renderer/pictures/drawing/useOutline';
import { useStyle } from '@renderer/pictures/drawing/useStyle';
import { campaignStore } from '@renderer/store/stores';
import { act, useWindow } from '@renderer/store/useWindow';
import { fieldLines, type PromptFields, styleFields } from '@shared/pictures/promptFields';
import { type WorldStyle, worldMapPrompt } from '@shared/worlds/words';
import type { WorldClimate } from '@shared/worlds/world';

interface WorldForm {
  description: string;
  climate: WorldClimate;
  style: WorldStyle;
}

const EMPTY: WorldForm = { description: '', climate: 'temperate', style: 'painted' };

/** What was typed outlives the dialog, and the guide. */
const useWorld = campaignStore<WorldForm>(() => EMPTY);

/** All that the drawing of a world is told. Its sketch is kept with the campaign. */
export function useWorldWords(service: ReturnType<typeof useImageService>) {
  const world = useWorld();
  const style = useStyle({ key: 'world', use: 'maps', usual: [], service });
  const { form, artStyle } = style;
  const [outline, changeOutline] = useOutline(
    useWindow((s) => s.info?.worldOutline),
    (worldOutline) => act('campaign:update', { worldOutline }),
  );
  const sentOutline = service.plan && form.usesOutline && !isBlankOutline(outline) ? outline : null;
  const fields: PromptFields = {
    description: '',
    // The style of the map is told beside them.
    ...styleFields(style.tags, '', world.style),
    ...form.fields,
  };
  const writesLabels = !!sentOutline?.writeLabels && sentOutline.labels.length > 0;
  const built = [
    worldMapPrompt({ ...world, writesLabels }),
    sentOutline && outlinePrompt(sentOutline),
    ...fieldLines(fields, artStyle),
  ];
  return {
    ...style,
    clear: () => {
      style.clear();
      useWorld.setState(EMPTY);
    },
    world,
    setWorld: (patch: Partial<WorldForm>) => useWorld.setState(patch),
    outline,
    changeOutline,
    sentOutline,
    fields,
    prompt: form.prompt ?? built.filter(Boolean).join('\n'),
  };
}
