import {
  Button,
  CheckBox,
  ColourInput,
  Dialog,
  Field,
  Icon,
  NameInput,
  Select,
  SettingsForm,
  storylineBannerUrl,
} from '@renderer/kit';
import { act } from '@renderer/store/useWindow';
import type { StorylinePatch } from '@shared/board/boardItemRequests';
import type { StorylineSummary } from '@shared/board/boards';
import { BANNERS } from '@shared/board/storylineBanners';
import {
  STORYLINE_EMBLEMS,
  STORYLINE_STATUSES,
  storylineEmblem,
} from '@shared/board/storylineLooks';
import { useState } from 'react';

interface StorylineFormProps {
  storylineId: string;
  /** The storyline as it is now. */
  detail: StorylineSummary;
  onClose: () => void;
}

export function StorylineDialog({ open, ...form }: StorylineFormProps & { open: boolean }) {
  return (
    <Dialog title="Storyline" open={open} onClose={form.onClose}>
      <StorylineSettingsForm {...form} />
    </Dialog>
  );
}

/** What the colour window starts with for a storyline that has none. */
const FIRST_COLOUR = '#c08a1e';
const BANNER_CHOICES = [
  { value: '', label: 'Chosen by Corvane' },
  { value: 'none', label: 'None' },
  ...BANNERS.map(({ key, name }) => ({ value: key, label: name })),
];

function StorylineSettingsForm({ storylineId, detail, onClose }: StorylineFormProps) {
  const [patch, setPatch] = useState<StorylinePatch>({});
  const { title, status, isMajor, emblem, colour, banner } = { ...detail, ...patch };
  const change = (part: StorylinePatch) => setPatch({ ...patch, ...part });

  const isChanged = Object.keys(patch).length > 0;
  const shownEmblem = storylineEmblem(storylineId, emblem);
  const bannerUrl = banner && storylineBannerUrl(banner);
  return (
    <SettingsForm
      canSave={title.trim() !== ''}
      onSave={async () => (isChanged ? act('storyline:update', { storylineId, patch }) : null)}
      onRemove={() => act('storyline:setRemoved', { storylineId, removed: true })}
      onClose={onClose}
    >
      <NameInput
        id="storyline-title"
        label="Title"
        value={title}
        onChange={(title) => change({ title })}
      />
      <Select
        id="storyline-status"
        label="Status"
        value={status}
        options={STORYLINE_STATUSES}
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
      <div className="field-pair">
        <Select
          id="storyline-banner"
          label="Banner"
          value={banner ?? ''}
          options={BANNER_CHOICES}
          onChange={(banner) => change({ banner: banner || null })}
        />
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
      </div>
      {bannerUrl && <img className="banner-choice" src={bannerUrl} alt="" />}
    </SettingsForm>
  );
}
