import { Button, CheckBox, Dialog, DialogFoot, Field, useOnce } from '@renderer/kit';
import { askToCopy } from '@renderer/kit/asks/askToCopy';
import { useBegunText } from '@renderer/kit/fields/useBegunText';
import { copy } from '@renderer/store/clipboard';
import { isRecording } from '@renderer/store/isRecording';
import { useAnswer } from '@renderer/store/useAnswer';
import { act, say, useWindow } from '@renderer/store/useWindow';
import { counted } from '@shared/basics/counted';
import { withCommas } from '@shared/basics/withCommas';
import { fightEnd } from '@shared/combat/fight/ending';
import type { CombatView } from '@shared/combat/fight/fightView';
import { useMemo, useState } from 'react';
import { useFightNow } from './changeFight';

const NO_LOG = 'Press Start in the top bar to add it to the session log.';
const PAUSED = 'The session log is paused: copy the summary if you want to keep it.';

interface EndFightDialogProps {
  fight: CombatView;
  onClose: () => void;
}

/** What the fight was worth, and who is over and done with. */
export function EndFightDialog({ fight: opened, onClose }: EndFightDialogProps) {
  // It may go on in another window.
  const fight = useFightNow(useAnswer('combat:view', { id: opened.id }) ?? opened);
  const end = useMemo(() => fightEnd(fight), [fight]);
  const { share, party, pcIds, staying, earned, defeated } = end;
  // As they were on opening: what is ticked here doesn't move.
  const [resolvable] = useState(end.resolvable);
  const [givesXp, setGivesXp] = useState(true);
  const [resolveIds, setResolveIds] = useState(() =>
    resolvable.filter(({ isNpc, isGone }) => isNpc && !isGone).map(({ id }) => id),
  );
  const { newest: summary, control } = useBegunText(end.summary);
  const canGiveXp = share > 0 && pcIds.length > 0;
  const recording = useWindow((s) => s.info?.recording);
  const isLogged = useWindow(isRecording);

  const [finish, isBusy] = useOnce(async () => {
    const answer = await act('combat:end', {
      id: fight.id,
      resolveIds,
      summary: isLogged ? summary : '',
      xp: givesXp && canGiveXp ? { each: share, pcIds } : undefined,
    });
    if (answer === undefined) return;
    // No log takes the summary now, and what somebody has typed into it is not thrown away.
    const own = !isLogged && summary.trim() !== end.summary.trim() && summary.trim();
    const isNoted = own && (await act('notes:append', { text: own })) !== undefined;
    if (own && !isNoted) askToCopy(own);
    if (isLogged) say('Fight over: logged in the session.');
    else say(isNoted ? 'Fight over. Your summary is in the Session Notes.' : 'Fight over.');
    onClose();
    // Who came from the live desk plays on there.
    const { backStack, goBack } = useWindow.getState();
    if (backStack.at(-1)?.screen === 'live') await goBack();
  });
  return (
    <Dialog title="End combat" kind="end-fight" open wide onClose={onClose}>
      {/* No form: ticks are made again at a glance, and only the summary is asked about. */}
      <div className="settings-form">
        <p>
          <b>XP earned: {withCommas(earned)}</b> from {defeated} defeated (down, fled or
          surrendered) · <b>{withCommas(share)} XP each</b> for{' '}
          {counted(party.length, 'player character')}.
        </p>
        {canGiveXp && (
          <CheckBox checked={givesXp} onChange={setGivesXp}>
            Add {withCommas(share)} XP to each character’s total ({party.join(', ')})
          </CheckBox>
        )}
        {staying.length > 0 && (
          <p>
            <b>Not over with the fight:</b> {staying.join(' · ')}
          </p>
        )}
        {resolvable.length > 0 && (
          <fieldset className="end-resolve">
            <legend className="field-label">
              Mark these cards resolved (greyed out on the board)
            </legend>
            {resolvable.map(({ id, name, isNpc }) => (
              <CheckBox
                key={id}
                checked={resolveIds.includes(id)}
                onChange={(on) =>
                  setResolveIds((ids) => (on ? [...ids, id] : ids.filter((one) => one !== id)))
                }
              >
                {name} {isNpc ? '(NPC)' : '(monster card: other encounters may use it)'}
              </CheckBox>
            ))}
          </fieldset>
        )}
        <Field
          id="fight-summary"
          label={isLogged ? 'Summary for the session log' : 'Summary'}
          hint={!isLogged && (recording ? PAUSED : NO_LOG)}
        >
          <textarea id="fight-summary" className="area" rows={4} maxLength={5_000} {...control} />
        </Field>
        <DialogFoot
          left={
            !isLogged && <Button onClick={() => void copySummary(summary)}>Copy summary</Button>
          }
        >
          <Button onClick={onClose}>Keep fighting</Button>
          <Button look="main" autoFocus disabled={isBusy} onClick={() => void finish()}>
            End combat
          </Button>
        </DialogFoot>
      </div>
    </Dialog>
  );
}

async function copySummary(text: string): Promise<void> {
  await copy({ text }).then(
    () => say('Copied'),
    () => say('Could not copy', true),
  );
}
