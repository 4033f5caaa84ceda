import { runJob, useJob } from '@renderer/store/jobs';
import { useAnswer } from '@renderer/store/useAnswer';
import { useWindow } from '@renderer/store/useWindow';
import { CREATURE_PICTURE } from '@shared/rulebooks/readCosts';
import { PricedButton } from './PricedButton';

interface ReadPictureProps {
  /** The read of its book. */
  read: string;
  /** The entry's own. */
  pictureKey: string;
}

/** For a creature whose numbers still don't add up: an AI looks at the printed ones. */
export function ReadPicture({ read, pictureKey }: ReadPictureProps) {
  const asked = useAnswer('ai:asked', { kind: 'text' }) ?? null;
  const isBusy = useJob('homebrew:readPicture')?.state === 'running';
  const onClick = async () => {
    await runJob('homebrew:readPicture', { id: read, key: pictureKey });
    await useWindow.getState().refresh();
  };
  return (
    <PricedButton
      title="The page is drawn here and sent as a picture: the AI reads the printed numbers."
      size={CREATURE_PICTURE}
      asked={asked}
      disabled={isBusy}
      onClick={onClick}
    >
      Read from page picture
    </PricedButton>
  );
}
