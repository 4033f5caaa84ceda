import type { useImageService } from '@renderer/ai/useImageService';
import { useStyle } from '@renderer/pictures/drawing/useStyle';
import { useAnswer } from '@renderer/store/useAnswer';
import { blueprintText } from '@shared/battleMaps/blueprint';
import { defaultFeatures, guessTerrain, settingForTerrain } from '@shared/battleMaps/options';
import {
  type BattleMapWords,
  battleMapPrompt,
  followPicturePrompt,
} from '@shared/battleMaps/words';
import { fieldLines, type PromptFields, styleFields } from '@shared/pictures/promptFields';
import { GRID_MIN } from '@shared/places/maps';
import { emptySketch, isBlankSketch, resizeSketch } from '@shared/places/sketch';
import { useMapForm } from './mapForms';
import type { Subject } from './subjects';

export type MapWords = ReturnType<typeof useMapWords>;

/** All that the drawing of a battle map is told: what was chosen, and the words that come of it. */
export function useMapWords(
  key: string,
  subject: Subject,
  service: ReturnType<typeof useImageService>,
) {
  const { form, setForm, clearForm } = useMapForm(key);
  const style = useStyle({ key: `map ${key}`, use: 'battle', usual: [], service });
  const { artStyle, styleIds } = style;
  const context = useAnswer('battlemap:context');

  const follow = service.plan ? subject.follow : null;
  // The smallest plan is smaller than the smallest map.
  const drawnPlan = subject.sketch ?? emptySketch(...subject.size);
  const plan = resizeSketch(
    drawnPlan,
    Math.max(drawnPlan.cols, GRID_MIN),
    Math.max(drawnPlan.rows, GRID_MIN),
  );
  const cols = follow?.cols ?? plan.cols;
  const rows = follow?.rows ?? plan.rows;

  const description = subject.description || context?.description || '';
  const terrain = guessTerrain(`${subject.mapName} ${form.description ?? description}`);
  const auto = {
    description,
    terrain,
    setting: subject.isIndoors ? ('indoors' as const) : settingForTerrain(form.terrain ?? terrain),
    time: context?.time ?? ('day' as const),
  };
  const setting = form.setting ?? auto.setting;
  const words: BattleMapWords = {
    weather: 'clear',
    season: 'any',
    mood: 'neutral',
    style: 'painted',
    extra: '',
    ...auto,
    features: defaultFeatures(setting),
    ...form,
    cols,
    rows,
    buildings: follow?.buildings ?? 'inside',
  };

  const fields: PromptFields = {
    description: '',
    // The style of the map is told beside them.
    ...styleFields(style.tags, '', words.style),
    ...style.form.fields,
  };
  const hasPlan = !follow && form.usesPlan && !isBlankSketch(plan);
  const room = service.examples - (follow || (hasPlan && service.plan) ? 1 : 0);
  const examplesSent = Math.max(0, Math.min(styleIds.length, room));
  const built = [
    (follow ? followPicturePrompt : battleMapPrompt)(words, examplesSent > 0),
    ...fieldLines(fields, artStyle),
  ].join('\n');

  return {
    form,
    setForm,
    clear: () => {
      clearForm();
      style.clear();
    },
    auto,
    words,
    follow,
    plan,
    hasPlan,
    blueprint: hasPlan
      ? blueprintText(plan, { labels: form.writesLabels, markers: form.showsStarts })
      : null,
    styleIds,
    examplesSent,
    /** What the style examples and the words of a drawing need. */
    look: {
      ...style,
      fields,
      prompt: style.form.prompt ?? built,
    },
  };
}
