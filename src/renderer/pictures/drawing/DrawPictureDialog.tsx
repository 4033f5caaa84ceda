import { openAiServices } from '@renderer/ai/openAiServices';
import type { useImageService } from '@renderer/ai/useImageService';
import { Button, Field } from '@renderer/kit';
import { StoredFold } from '@renderer/kit/panels/StoredFold';
import { useAnswer } from '@renderer/store/useAnswer';
import type { EntityView } from '@shared/cards/cards';
import { HOUSE_STYLES } from '@shared/pictures/styles';
import { CompositionChoice } from './CompositionChoice';
import { COMPOSITIONS, FROM_EXAMPLES } from './compositions';
import { DrawingDialog } from './DrawingDialog';
import { keepPicture } from './keepPicture';
import { LayoutChoice } from './LayoutChoice';
import { MoreWords, PromptFieldRow } from './MoreWords';
import { StudioSheet } from './StudioSheet';
import { StyleExamples } from './StyleExamples';
import { outlineForRequest } from './strokes';
import { type Look, useLook } from './useLook';
import { useStudio } from './useStudio';

interface DrawPictureDialogProps {
  entityId: string;
  onClose: () => void;
}

/** Has a card's picture drawn to the game master's words, and changed until it is right. */
export function DrawPictureDialog({ entityId, onClose }: DrawPictureDialogProps) {
  const sheet = useAnswer('sheet:view', { entityId });
  return sheet ? <DrawPicture card={sheet.entity} onClose={onClose} /> : null;
}

function DrawPicture({ card, onClose }: { card: EntityView; onClose: () => void }) {
  const studio = useStudio('entity:drawPicture', card.id);
  const { service, answer } = studio;
  const look = useLook(card, service);
  const { form, set, prompt, sentOutline } = look;

  const draw = () =>
    studio.ask({
      entityId: card.id,
      prompt,
      styleIds: look.styleIds,
      smaller: form.smaller,
      outline: outlineForRequest(sentOutline, 1),
    });

  const own = (
    <>
      <PromptFieldRow field="description" look={look} />
      <Field id="draw-include" label="Include in the picture">
        <input
          id="draw-include"
          className="input"
          data-nothing-lost
          maxLength={2000}
          placeholder="ducks, a boat, a fisherman in the boat"
          value={form.include}
          onChange={({ target }) => set({ include: target.value })}
        />
      </Field>
    </>
  );
  const looks = (
    <>
      {service.examples > 0 && <StyleExamples look={look} />}
      <CompositionChoice look={look} type={card.type} />
      {service.plan && <LayoutChoice look={look} />}
    </>
  );
  const more = <MoreWords look={look} service={service} />;

  return (
    <DrawingDialog
      studio={studio}
      title={`Draw ${card.name}`}
      label="Draw"
      what={whatGoes(look, service.examples)}
      prompt={prompt}
      onDraw={draw}
      onKeep={(drawn) => keepPicture(card.id, drawn)}
      onDecided={look.clear}
      onClose={onClose}
      easel={<StudioSheet look={look} studio={studio} />}
      told={
        <>
          {own}
          {looks}
          <HiddenParts {...service} />
          <StoredFold
            title="More"
            of="drawing"
            brief="medium, palette, light, template, words being sent"
          >
            {more}
          </StoredFold>
        </>
      }
      retold={
        answer && (
          <>
            {own}
            <StoredFold title="Look" of="drawing" brief={lookWords(look)}>
              {looks}
              {more}
            </StoredFold>
          </>
        )
      }
    />
  );
}

/** What a service can't do isn't shown, but told. */
function HiddenParts({ asked, examples, change }: ReturnType<typeof useImageService>) {
  if (!asked || change === 'marks') return null;
  return (
    <p className="hint">
      {examples === 0
        ? `${asked.name} takes words only, so example pictures, the layout and changes to a picture are hidden.`
        : `${asked.name} takes only one picture with the words, so marks on a picture are hidden.`}{' '}
      <Button look="link" onClick={() => openAiServices('image')}>
        Choose another service…
      </Button>
    </p>
  );
}

/** "your words, 1 example, your sketch" */
function whatGoes({ styleIds, sentOutline }: Look, takes: number): string {
  const sent = Math.min(styleIds.length, takes - (sentOutline ? 1 : 0));
  return [
    'your words',
    sent > 0 && (sent === 1 ? '1 example' : `${sent} examples`),
    sentOutline && (sentOutline.use === 'picture' ? 'your layout picture' : 'your sketch'),
  ]
    .filter(Boolean)
    .join(', ');
}

/** "Corvane watercolour, pyramid, your sketch" */
function lookWords({ ticked, examples = [], composition, sentOutline }: Look): string {
  const styles = [...HOUSE_STYLES, ...examples].filter(({ id }) => ticked.includes(id));
  return [
    ...styles.map(({ name }) => name),
    composition !== FROM_EXAMPLES && COMPOSITIONS[composition].name.toLowerCase(),
    sentOutline && 'your layout',
  ]
    .filter(Boolean)
    .join(', ');
}
