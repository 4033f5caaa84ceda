import { Button, ColourInput, Dialog, DialogFoot, Field, Select } from '@renderer/kit';
import type { CampaignPatch } from '@shared/store/requests';
import { type FormEvent, useState } from 'react';
import { useBoard } from '../useBoard';

interface CampaignSettingsDialogProps {
  open: boolean;
  onClose: () => void;
}

export function CampaignSettingsDialog({ open, onClose }: CampaignSettingsDialogProps) {
  return (
    <Dialog title="Campaign settings" kind="settings" open={open} onClose={onClose}>
      <CampaignSettingsForm onClose={onClose} />
    </Dialog>
  );
}

const UNITS = [
  { value: 'imperial', label: 'Feet and miles' },
  { value: 'metric', label: 'Metres and kilometres' },
] as const;

const RULES = [
  { value: '2024', label: '2024' },
  { value: '2014', label: '2014' },
] as const;

export function CampaignSettingsForm({ onClose }: { onClose: () => void }) {
  const info = useBoard((s) => s.info)!;
  const [patch, setPatch] = useState<CampaignPatch>({});
  const { name, units, rulesEdition, partyName, partyColour, priceScale } = { ...info, ...patch };
  const change = (part: CampaignPatch) => setPatch({ ...patch, ...part });
  const isPrice = Number.isInteger(priceScale) && priceScale >= 1 && priceScale <= 10_000;

  const save = async (event: FormEvent) => {
    event.preventDefault();
    const isSaved =
      Object.keys(patch).length === 0 || (await useBoard.getState().act('campaign:update', patch));
    if (isSaved !== undefined) onClose();
  };

  return (
    <form className="settings-form" onSubmit={save}>
      <Field id="campaign-name" label="Campaign name">
        <input
          id="campaign-name"
          className="input"
          maxLength={200}
          value={name}
          onChange={(event) => change({ name: event.target.value })}
        />
      </Field>
      <div className="field-pair">
        <Field id="party-name" label="Name of the party">
          <input
            id="party-name"
            className="input"
            maxLength={200}
            value={partyName}
            onChange={(event) => change({ partyName: event.target.value })}
          />
        </Field>
        <Field id="party-colour" label="Its line on maps">
          <ColourInput
            id="party-colour"
            value={partyColour}
            onCommit={(partyColour) => change({ partyColour })}
          />
        </Field>
      </div>
      <div className="field-pair">
        <Select
          id="campaign-units"
          label="Distances"
          value={units}
          options={UNITS}
          onChange={(units) => change({ units })}
        />
        <Select
          id="campaign-rules"
          label="Rules edition"
          value={rulesEdition}
          options={RULES}
          onChange={(rulesEdition) => change({ rulesEdition })}
        />
      </div>
      <Field
        id="campaign-prices"
        label="Shop and tavern prices (%)"
        problem={!isPrice && 'A whole number from 1 to 10,000.'}
      >
        <input
          id="campaign-prices"
          className="input"
          type="number"
          min={1}
          max={10_000}
          value={Number.isNaN(priceScale) ? '' : priceScale}
          onChange={(event) => change({ priceScale: event.target.valueAsNumber })}
        />
      </Field>
      <DialogFoot>
        <Button onClick={onClose}>Cancel</Button>
        <Button look="main" submit disabled={!name.trim() || !partyName.trim() || !isPrice}>
          Save
        </Button>
      </DialogFoot>
    </form>
  );
}
