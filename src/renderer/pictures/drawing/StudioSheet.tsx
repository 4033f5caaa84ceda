import { assetUrl } from '@renderer/store/assetUrl';
import { Easel } from './Easel';
import { ratioOf } from './useChange';
import type { Look } from './useLook';
import type { Studio } from './useStudio';

interface StudioSheetProps {
  look: Pick<Look, 'form' | 'outline' | 'changeOutline'>;
  studio: Studio;
  /** Of the sheet while nothing is drawn: width over height. */
  ratio?: number;
}

/** One sheet for both: it takes the sketch of the layout, and later the marks on the picture. */
export function StudioSheet({
  look: { form, outline, changeOutline },
  studio: { answer, change, service, isBusy },
  ratio = 1,
}: StudioSheetProps) {
  if (answer) {
    return (
      <Easel
        label="Marks on the picture"
        drawn={{ strokes: change.form.marks, labels: [] }}
        onChange={({ strokes }) => strokes && change.set({ marks: strokes })}
        tools={service.change === 'marks' ? ['pen'] : []}
        picture={assetUrl(answer.url)}
        ratio={ratioOf(answer)}
        asMarks
        isDrawing={isBusy}
      />
    );
  }
  const takesLayout = service.plan && form.usesOutline;
  const isPicture = outline.use === 'picture';
  const isBlank = outline.strokes.length + outline.labels.length === 0;
  const hint = takesLayout
    ? !isPicture &&
      isBlank &&
      'Sketch where things go, if you like: rough shapes, and labels that say what they are.'
    : 'The drawing appears here.';
  return (
    <Easel
      label="Sketch of the layout"
      drawn={takesLayout ? outline : NOTHING_DRAWN}
      onChange={changeOutline}
      // Lines go along only with a sketch: over a picture nobody would see them.
      tools={takesLayout ? (isPicture ? ['label'] : ['pen', 'label']) : []}
      picture={takesLayout && isPicture && outline.picture ? assetUrl(outline.picture, 1024) : null}
      ratio={ratio}
      isDrawing={isBusy}
      hint={isBusy ? undefined : hint || undefined}
    />
  );
}

const NOTHING_DRAWN = { strokes: [], labels: [] };
