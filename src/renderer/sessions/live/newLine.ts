import { readStored, writeStored } from '@renderer/store/preferences/storage';
import { windowStore } from '@renderer/store/stores';
import { useBoard } from '@renderer/store/useBoard';

interface NewLine {
  text: string;
  /** How long what happened took. */
  minutes: number;
}

const EMPTY: NewLine = { text: '', minutes: 0 };

const useTyped = windowStore<{ campaign: string; line: NewLine }>(() => ({
  campaign: '',
  line: EMPTY,
}));

const storageKey = (campaign: string) => `cv.liveLine.${campaign}`;

/** The campaign's folder, which tells it apart on this computer. */
const campaignNow = (): string => useBoard.getState().info?.folder ?? '';

/** Kept while the game master looks something up, also when the session or the program ends meanwhile. */
function lineNow(): NewLine {
  const campaign = campaignNow();
  const typed = useTyped.getState();
  if (typed.campaign === campaign) return typed.line;
  return { ...EMPTY, ...readStored<Partial<NewLine> | null>(storageKey(campaign), null) };
}

/** The line that is being written for the session log. */
export function useNewLine(): NewLine {
  useTyped();
  return lineNow();
}

export function changeLine(patch: Partial<NewLine>): void {
  const campaign = campaignNow();
  const line = { ...lineNow(), ...patch };
  useTyped.setState({ campaign, line });
  writeStored(storageKey(campaign), line.text ? line : null);
}

export const typedLine = (): string => lineNow().text.trim();

/** Logs what is written, and answers whether nothing is left to log. */
export async function logNewLine(): Promise<boolean> {
  const { text, minutes } = lineNow();
  if (!text.trim()) return true;
  // Emptied at once: what is typed on from here is the next line.
  changeLine(EMPTY);
  const entry = { kind: 'note', text: text.trim(), minutesTaken: minutes } as const;
  if ((await useBoard.getState().act('log:add', entry)) !== undefined) return true;
  const since = lineNow().text;
  changeLine({ text: since ? `${text}\n${since}` : text, minutes });
  return false;
}
