import { ByAi } from '@renderer/ai/ByAi';
import { ReviewFoot } from '@renderer/ai/ReviewFoot';
import type { Asking } from '@renderer/ai/useAsking';
import { Field, Select, useOnce, WebAddressWarning } from '@renderer/kit';
import { useAnswer } from '@renderer/store/useAnswer';
import { act, say, useWindow } from '@renderer/store/useWindow';
import type { AiAnswer } from '@shared/ai/question';
import type { CharacterFound } from '@shared/stats/aiRequests';
import { useId, useState } from 'react';
import { KeptField } from './KeptField';
import { type SheetPart, sheetPartsOf, toKeep } from './sheetParts';
import { useCardNow } from './useCardNow';
import { useReview } from './useReview';

interface CharSheetReviewProps {
  entityId: string | null;
  asking: Asking<AiAnswer<CharacterFound>>;
  onClose: () => void;
}

const NEW_CARD = '';
const NAME = 'name';
const LONGEST_NOW = 160;

/** What was read from a character sheet, beside what the card says now. */
export function CharSheetReview({ entityId, asking, onClose }: CharSheetReviewProps) {
  const id = useId();
  const answer = asking.answer!;
  const targets = useAnswer('charsheet:targets') ?? [];
  const { texts, isKept, tick, type } = useReview(answer);
  const [chosen, setChosen] = useState<string>();
  const wanted = chosen ?? entityId ?? answer.match ?? NEW_CARD;
  // It may have gone to History meanwhile.
  const target = targets.some(({ id }) => id === wanted) ? wanted : NEW_CARD;
  const now = useCardNow(target || null);
  const name = texts[NAME] ?? answer.name;

  const parts = sheetPartsOf(answer, now);
  const kept = parts.filter(({ key }) => isKept(key)).map(({ key }) => key);
  const [use, isUsing] = useOnce(async () => {
    const { openSheet } = useWindow.getState();
    const written = await act('entity:applyCharSheet', {
      ...toKeep(answer, kept, texts),
      entityId: target || null,
      name: name.trim() || 'New character',
    });
    if (written === undefined) return;
    say(`${name.trim() || 'New character'} filled from the character sheet.`);
    onClose();
    await asking.discard();
    await openSheet(written);
  });
  const isNameless = !target && !name.trim();
  return (
    <>
      <ByAi source={answer.source}>Tick what you keep, and change any word.</ByAi>
      <WebAddressWarning of={answer} />
      <div className="sheet-target">
        <Select
          id={`${id}-target`}
          label="Put it on"
          value={target}
          options={[
            { value: NEW_CARD, label: 'A new PC card' },
            ...targets.map(({ id, name, type }) => ({ value: id, label: `${name} (${type})` })),
          ]}
          onChange={setChosen}
        />
        {!target && (
          <Field id={`${id}-name`} label="Name">
            <input
              id={`${id}-name`}
              className="input"
              maxLength={200}
              value={name}
              onChange={({ target }) => type(NAME, target.value)}
            />
          </Field>
        )}
      </div>
      <div className="kept-fields">
        {parts.map((part) => (
          <KeptField
            key={part.key}
            label={part.label}
            isKept={isKept(part.key)}
            onTick={(isKept) => tick(part.key, isKept)}
            text={texts[part.key] ?? part.text}
            maxLength={part.maxLength}
            onText={part.maxLength ? (text) => type(part.key, text) : undefined}
          >
            {!part.maxLength && <p>{part.text}</p>}
            {now && <NowLine {...part} />}
          </KeptField>
        ))}
      </div>
      <ReviewFoot
        asking={asking}
        label="Use selected"
        canUse={kept.length > 0 && !isNameless}
        isUsing={isUsing}
        onUse={use}
      />
    </>
  );
}

function NowLine({ now, nowNote = '' }: SheetPart) {
  const text = now.trim();
  return (
    <span className="hint">
      Now: {text.length > LONGEST_NOW ? `${text.slice(0, LONGEST_NOW)}…` : text || 'empty'}
      {text && nowNote}
    </span>
  );
}
