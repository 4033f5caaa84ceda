import { Button, ColourInput, Dialog, Field, NameInput, Select, SettingsForm } from '@renderer/kit';
import { TokenSettingsDialog } from '@renderer/pictures/tokens/TokenSettingsDialog';
import { act, useWindow } from '@renderer/store/useWindow';
import type { CampaignPatch } from '@shared/store/requests';
import { useState } from 'react';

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

function CampaignSettingsForm({ onClose }: { onClose: () => void }) {
  const info = useWindow((s) => s.info)!;
  const [patch, setPatch] = useState<CampaignPatch>({});
  const [showsTokens, setShowsTokens] = useState(false);
  const { name, units, rulesEdition, partyName, partyColour, priceScale } = { ...info, ...patch };
  const change = (part: CampaignPatch) => setPatch({ ...patch, ...part });
  const isPrice = Number.isInteger(priceScale) && priceScale >= 1 && priceScale <= 10_000;
  const isChanged = Object.keys(patch).length > 0;
  return (
    <>
      <SettingsForm
        canSave={name.trim() !== '' && partyName.trim() !== '' && isPrice}
        onSave={async () => (isChanged ? act('campaign:update', patch) : null)}
        onClose={onClose}
      >
        <NameInput
          id="campaign-name"
          label="Campaign name"
          value={name}
          onChange={(name) => change({ name })}
        />
        <div className="field-pair">
          <NameInput
            id="party-name"
            label="Name of the party"
            value={partyName}
            onChange={(partyName) => change({ partyName })}
          />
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
            value={Number.isNaN(priceScale) ? '' : priceScale}
            onChange={(event) => change({ priceScale: event.target.valueAsNumber })}
          />
        </Field>
        <Field
          id="campaign-tokens"
          label="Tokens for Roll20"
          hint="What dragging a portrait gives, token size, border per card type."
        >
          <Button id="campaign-tokens" onClick={() => setShowsTokens(true)}>
            Token settings…
          </Button>
        </Field>
      </SettingsForm>
      {showsTokens && <TokenSettingsDialog onClose={() => setShowsTokens(false)} />}
    </>
  );
}
