import type { useImageService } from '@renderer/ai/useImageService';
import { Button, CheckBox, Field, PlainTextField } from '@renderer/kit';
import { act } from '@renderer/store/useWindow';
import { LONGEST_PROMPT } from '@shared/pictures/drawingRequests';
import {
  LONGEST_FIELD,
  PROMPT_FIELDS,
  type PromptField,
  TEMPLATE_FIELDS,
  type TemplateUse,
} from '@shared/pictures/promptFields';
import { PromptTemplates } from './PromptTemplates';
import type { Look } from './useLook';

/** Of a card, or of a map. */
export type WordedLook = Pick<Look, 'form' | 'set' | 'fields' | 'setField' | 'artStyle' | 'prompt'>;

interface MoreWordsProps {
  look: WordedLook;
  /** Whose templates are offered, if there are any. */
  use?: TemplateUse | null;
  service: ReturnType<typeof useImageService>;
}

/** Every word that goes along, to be changed one by one or as a whole. */
export function MoreWords({ look, use = 'portraits', service }: MoreWordsProps) {
  const { asked, examples: takes } = service;
  const name = asked?.name;
  const { form, set, artStyle, prompt } = look;
  const saveArtStyle = async (text: string) => {
    const saved = await act('campaign:update', { artStyle: text });
    if (saved !== undefined) set({ prompt: null });
    return saved;
  };
  return (
    <>
      {use && (
        <PromptTemplates
          use={use}
          fields={look.fields}
          onChoose={(fields) => set({ fields: { ...form.fields, ...fields }, prompt: null })}
        />
      )}
      {TEMPLATE_FIELDS.map((field) => (
        <PromptFieldRow key={field} field={field} look={look} />
      ))}
      <PlainTextField
        id="art-style"
        label="Art style of this campaign"
        value={artStyle}
        maxLength={500}
        placeholder="watercolour, muted earth colours, ink outlines"
        hint="Added to every drawing in this campaign."
        onCommit={saveArtStyle}
      />
      {takes > 0 && (
        <div>
          <CheckBox
            checked={form.sendsExamples}
            title="The words of the ticked examples are always sent. Send the pictures too, and the AI keeps closer to them."
            onChange={(sendsExamples) => set({ sendsExamples })}
          >
            Send the ticked pictures for reference
          </CheckBox>
          <p className="hint">
            {name} takes {takes === 1 ? 'one picture' : `up to ${takes} pictures`}, your layout
            included.
          </p>
          <CheckBox
            checked={form.smaller}
            title="Large pictures take longer to read; very large ones may time out."
            onChange={(smaller) => set({ smaller })}
          >
            Send smaller copies of the examples
          </CheckBox>
        </div>
      )}
      <Field
        id="words-sent"
        label="Words being sent"
        hint={`Exactly this text goes to ${name ?? 'the image service'}.`}
      >
        <textarea
          id="words-sent"
          className="area"
          data-nothing-lost
          rows={11}
          value={prompt}
          onChange={({ target }) => set({ prompt: target.value })}
        />
      </Field>
      {form.prompt !== null && (
        <p className="hint">
          Changed by hand: other fields no longer change it.{' '}
          <Button look="link" onClick={() => set({ prompt: null })}>
            Reset
          </Button>
        </p>
      )}
    </>
  );
}

/** Said before anything is sent. */
export const TooLong = ({ length }: { length: number }) => (
  <p className="problem" role="status">
    These are {length} characters, and {LONGEST_PROMPT} can be sent. Shorten the description or the
    style.
  </p>
);

interface PromptFieldRowProps {
  field: PromptField;
  look: WordedLook;
}

/** One field of the words. What was changed by hand can be put back. */
export function PromptFieldRow({ field, look }: PromptFieldRowProps) {
  const { label, example } = PROMPT_FIELDS[field];
  const { fields, form, setField } = look;
  const id = `draw-${field}`;
  return (
    <Field
      id={id}
      label={label}
      mark={
        form.fields[field] !== undefined && (
          <Button look="link" title="Back to the default" onClick={() => setField(field, null)}>
            ↺
          </Button>
        )
      }
    >
      <textarea
        id={id}
        className="area wraps"
        data-nothing-lost
        rows={1}
        maxLength={LONGEST_FIELD}
        placeholder={`e.g. ${example}`}
        value={fields[field]}
        onChange={({ target }) => setField(field, target.value)}
      />
    </Field>
  );
}
