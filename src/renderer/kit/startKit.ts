import { tellOfCutPastes } from './fields/cutPastes';
import { selectKeys } from './fields/selectKeys';
import { startTypingOn } from './fields/typeOn';
import { handOnFocus } from './handOnFocus';
import { keepPresses } from './keepPress';
import { nameRow } from './nameRow';
import { partKeys, rememberPart } from './partKeys';
import { rowKeys } from './rowKeys';
import { startSpeaking } from './speak';
import { textareaKeys, workWherePressed } from './text/textareaKeys';

/** What the widgets need of the page they stand on. */
export function startKit(): void {
  startSpeaking();
  handOnFocus();
  keepPresses();
  document.addEventListener('focusin', nameRow);
  document.addEventListener('focusin', rememberPart);
  document.addEventListener('pointerdown', rememberPart, true);
  document.addEventListener('keydown', partKeys);
  document.addEventListener('keydown', rowKeys);
  document.addEventListener('keydown', textareaKeys);
  document.addEventListener('pointerdown', workWherePressed, true);
  document.addEventListener('keydown', selectKeys);
  startTypingOn();
  tellOfCutPastes();
}
