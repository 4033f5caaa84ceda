import { Dialog, NameInput, SettingsForm } from '@renderer/kit';
import { IS_WEB } from '@renderer/store/site';
import { query } from '@renderer/store/useWindow';
import type { RecentCampaign } from '@shared/shell/platformRequests';
import { useState } from 'react';

interface RenameCampaignDialogProps {
  campaign: RecentCampaign;
  onClose: () => void;
  onRenamed: () => Promise<void>;
}

export function RenameCampaignDialog({ campaign, onClose, onRenamed }: RenameCampaignDialogProps) {
  const [name, setName] = useState(campaign.name);
  const rename = async () => {
    const { folder } = campaign;
    const renamed = await query('campaign:rename', { folder, name: name.trim() });
    if (renamed !== undefined) await onRenamed();
    return renamed;
  };
  return (
    <Dialog open title="Rename campaign" onClose={onClose}>
      <SettingsForm
        canSave={name.trim() !== ''}
        saveLabel="Rename"
        needsButton
        onSave={rename}
        onClose={onClose}
      >
        <NameInput
          id="rename-campaign"
          label="Campaign name"
          hint={
            IS_WEB
              ? undefined
              : 'The campaign folder takes the new campaign name, in the same place.'
          }
          value={name}
          onChange={setName}
        />
      </SettingsForm>
    </Dialog>
  );
}
