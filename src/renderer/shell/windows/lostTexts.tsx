import { ask, Button, Dialog, DialogFoot, insertText } from '@renderer/kit';
import { askToCopy } from '@renderer/kit/asks/askToCopy';
import { fieldOf, isOfField, type LostFieldText, openerOf } from '@renderer/kit/fields/typedFields';
import type { TextControl } from '@renderer/kit/fields/typeOn';
import { whenDrawn } from '@renderer/kit/whenDrawn';
import { NEW_LINE_ID, typedLine } from '@renderer/sessions/live/newLine';
import { copy } from '@renderer/store/clipboard';
import { query, say } from '@renderer/store/useWindow';
import { showAsked } from './showAsked';

/** After a crash or a power cut: what was being typed then can go back to where it was typed. */
export async function offerLostTexts(): Promise<void> {
  for (const { id, text } of (await query('typed:lost'))?.filter(isOfField) ?? []) {
    const lost = text as LostFieldText;
    const isWanted = !isBack(lost) && (await askAbout(lost));
    const isSettled = isWanted ? await putBack(lost) : isWanted !== null;
    if (isSettled) await query('typed:forget', { id }); // else it is offered again at the next start
  }
}

/** The line for the session log mostly comes back by itself. */
const isBack = ({ field, text }: LostFieldText): boolean =>
  field.name === NEW_LINE_ID && typedLine() === text.trim();

/** Whether it is to stand in its field; `now` is what stands there by now. `null`: nothing is decided. */
const askAbout = (lost: LostFieldText, now?: string): Promise<boolean | null> =>
  ask<boolean>((answer) => <LostTextDialog lost={lost} now={now} onAnswer={answer} />);

/** Where another text stands by now, the game master sees both. Answers whether it is settled. */
async function putBack(lost: LostFieldText): Promise<boolean> {
  await showAsked(lost.whereabouts);
  const field = await fieldWithText(lost);
  if (!field) {
    say(`“${lost.label}” isn’t there any more`, true);
    askToCopy(lost.text);
    return true;
  }
  const isWanted = field.value === lost.stored || (await askAbout(lost, field.value));
  if (!isWanted) return isWanted !== null;
  await pause(0); // the dialog keeps the focus until it has gone
  insertText(field, 0, field.value.length, lost.text, lost.text.length);
  field.blur(); // which stores it
  field.focus();
  return true;
}

/** The field can be there a moment before what is stored in it. */
async function fieldWithText(lost: LostFieldText): Promise<TextControl | null> {
  const found = await whenDrawn(() => fieldOf(lost) ?? openerOf(lost));
  if (found && !fieldOf(lost)) found.click();
  await whenDrawn(() => fieldOf(lost));
  for (let tries = 0; tries < 10 && fieldOf(lost)?.value !== lost.stored; tries++) {
    await pause(100);
  }
  return fieldOf(lost);
}

const pause = (ms: number) => new Promise((done) => setTimeout(done, ms));

interface LostTextDialogProps {
  lost: LostFieldText;
  /** What stands there by now. */
  now?: string;
  onAnswer: (isWanted: boolean | null) => void;
}

function LostTextDialog({ lost: { text, label, stored }, now, onAnswer }: LostTextDialogProps) {
  const copyIt = () =>
    copy({ text }).then(
      () => onAnswer(false),
      (failure: Error) => say(failure.message, true),
    );
  const isChanged = now !== undefined;
  // A form is open no more.
  const isOfForm = stored === null;
  return (
    <Dialog
      open
      title={isChanged ? 'It says something else by now' : 'You were still typing'}
      kind="ask-box"
      onClose={() => onAnswer(null)}
    >
      {isChanged && (
        <section aria-label="There now">
          <h3 className="section">There now</h3>
          <p>{now || 'Nothing'}</p>
        </section>
      )}
      <section aria-label={label}>
        <h3 className="section">{isChanged ? 'What you were typing' : label}</h3>
        <p>{text}</p>
      </section>
      <DialogFoot>
        <Button onClick={() => onAnswer(false)}>{isChanged ? 'Leave it' : 'Throw away'}</Button>
        <Button
          look={isOfForm ? 'main' : 'plain'}
          autoFocus={isOfForm}
          onClick={() => void copyIt()}
        >
          Copy it
        </Button>
        {!isOfForm && (
          <Button look="main" autoFocus onClick={() => onAnswer(true)}>
            {isChanged ? 'Replace it' : 'Put it back'}
          </Button>
        )}
      </DialogFoot>
    </Dialog>
  );
}
