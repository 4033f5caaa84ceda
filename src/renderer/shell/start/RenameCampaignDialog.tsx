import { Button, Dialog, DialogFoot, Field } from '@renderer/kit';
import type { RecentCampaign } from '@shared/shell/platformRequests';
import { type FormEvent, useState } from 'react';
import { useBoard } from '../useBoard';

interface RenameCampaignDialogProps {
  campaign: RecentCampaign;
  onClose: () => void;
  onRenamed: () => void;
}

export function RenameCampaignDialog({ campaign, onClose, onRenamed }: RenameCampaignDialogProps) {
  const [name, setName] = useState(campaign.name);
  const rename = async (event: FormEvent) => {
    event.preventDefault();
    const { query } = useBoard.getState();
    const renamed = await query('campaign:rename', { folder: campaign.folder, name: name.trim() });
    if (renamed === undefined) return;
    onClose();
    onRenamed();
  };
  return (
    <Dialog open title="Rename campaign" onClose={onClose}>
      <form onSubmit={rename}>
        <Field
          id="rename-campaign"
          label="Campaign name"
          hint="The campaign folder takes the new campaign name, in the same place."
        >
          <input
            id="rename-campaign"
            className="input"
            maxLength={200}
            value={name}
            onChange={(event) => setName(event.target.value)}
          />
        </Field>
        <DialogFoot>
          <Button onClick={onClose}>Cancel</Button>
          <Button look="main" submit disabled={!name.trim()}>
            Rename
          </Button>
        </DialogFoot>
      </form>
    </Dialog>
  );
}
