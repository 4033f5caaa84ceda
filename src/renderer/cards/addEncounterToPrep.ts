import { act, say } from '@renderer/store/useWindow';

/** Puts an encounter on a prep sheet, else on the next session's. */
export async function addEncounterToPrep(
  { id, name }: { id: string; name: string },
  prepId?: string,
): Promise<void> {
  const answer = await act('encounter:toPrep', { id, prepId });
  if (!answer) return;
  const sheet = `the prep sheet for session ${answer.number}.`;
  say(answer.added ? `Added ${name} to ${sheet}` : `${name} is already on ${sheet}`);
}
