import {
  Button,
  CheckBox,
  ColourInput,
  Dialog,
  DialogFoot,
  Field,
  Icon,
  Select,
} from '@renderer/kit';
import type { StorylinePatch } from '@shared/board/boardRequests';
import type { BoardSummary } from '@shared/board/boards';
import {
  STORYLINE_EMBLEMS,
  STORYLINE_STATUS_LABELS,
  storylineEmblem,
} from '@shared/board/storylineLooks';
import { StorylineStatus } from '@shared/store/story';
import { type FormEvent, useState } from 'react';
import { useBoard } from '../useBoard';

interface StorylineFormProps {
  storylineId: string;
  /** The storyline as it is now. */
  detail: NonNullable<BoardSummary['storyline']>;
  onClose: () => void;
}

export function StorylineDialog({ open, ...form }: StorylineFormProps & { open: boolean }) {
  return (
    <Dialog title="Storyline" open={open} onClose={form.onClose}>
      <StorylineSettingsForm {...form} />
    </Dialog>
  );
}

const STATUSES = StorylineStatus.options.map((value) => ({
  value,
  label: STORYLINE_STATUS_LABELS[value],
}));
/** What the colour window starts with for a storyline that has none. */
const FIRST_COLOUR = '#c08a1e';

export function StorylineSettingsForm({ storylineId, detail, onClose }: StorylineFormProps) {
  const [patch, setPatch] = useState<StorylinePatch>({});
  const { title, status, isMajor, emblem, colour } = { ...detail, ...patch };
  const change = (part: StorylinePatch) => setPatch({ ...patch, ...part });
  const { act } = useBoard.getState();

  const save = async (event: FormEvent) => {
    event.preventDefault();
    const isSaved =
      Object.keys(patch).length === 0 || (await act('storyline:update', { storylineId, patch }));
    if (isSaved !== undefined) onClose();
  };
  const remove = async () => {
    const removed = await act('storyline:setRemoved', { storylineId, removed: true });
    if (removed !== undefined) onClose();
  };

  const shownEmblem = storylineEmblem(storylineId, emblem);
  return (
    <form className="settings-form" onSubmit={save}>
      <Field id="storyline-title" label="Title">
        <input
          id="storyline-title"
          className="input"
          maxLength={200}
          value={title}
          onChange={(event) => change({ title: event.target.value })}
        />
      </Field>
      <Select
        id="storyline-status"
        label="Status"
        value={status}
        options={STATUSES}
        onChange={(status) => change({ status })}
      />
      <CheckBox checked={isMajor} onChange={(isMajor) => change({ isMajor })}>
        A major storyline
      </CheckBox>
      <fieldset className="emblem-choice">
        <legend className="field-label">Emblem</legend>
        {STORYLINE_EMBLEMS.map((key) => (
          <button
            key={key}
            type="button"
            aria-label={key}
            aria-pressed={key === shownEmblem}
            onClick={() => change({ emblem: key })}
          >
            <Icon icon={`story-${key}`} size={34} />
          </button>
        ))}
      </fieldset>
      <Field id="storyline-colour" label="Colour">
        <div className="btn-row">
          <ColourInput
            id="storyline-colour"
            value={colour ?? FIRST_COLOUR}
            onCommit={(colour) => change({ colour })}
          />
          {colour && (
            <Button look="link" onClick={() => change({ colour: null })}>
              No colour
            </Button>
          )}
        </div>
      </Field>
      <DialogFoot
        left={
          <Button look="danger" onClick={() => void remove()}>
            Move to History
          </Button>
        }
      >
        <Button onClick={onClose}>Cancel</Button>
        <Button look="main" submit disabled={!title.trim()}>
          Save
        </Button>
      </DialogFoot>
    </form>
  );
}
