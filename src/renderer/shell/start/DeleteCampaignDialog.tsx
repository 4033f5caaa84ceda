import { Button, Dialog, DialogFoot } from '@renderer/kit';
import { IS_WEB } from '@renderer/store/site';
import { TRASH } from '@renderer/store/system';
import { query, say, useWindow } from '@renderer/store/useWindow';
import type { RecentCampaign } from '@shared/shell/platformRequests';

interface DeleteCampaignDialogProps {
  campaign: Pick<RecentCampaign, 'folder' | 'name'>;
  onClose: () => void;
  onDeleted?: () => void;
}

/** Deletes a campaign, also the one that is open. */
export function DeleteCampaignDialog({ campaign, onClose, onDeleted }: DeleteCampaignDialogProps) {
  const { folder, name } = campaign;
  const remove = async () => {
    const { info, forgetCampaign } = useWindow.getState();
    const isOpen = info?.folder === folder;
    onClose();
    if (isOpen && (await query('campaign:close')) === undefined) return;
    const deleted = await query('campaign:trash', { folder });
    if (isOpen) forgetCampaign();
    if (deleted === undefined) return;
    say(
      IS_WEB
        ? `Deleted ${name}: kept 7 days under Deleted campaigns`
        : `Deleted: ${folder} is in ${TRASH}`,
    );
    onDeleted?.();
  };
  return (
    <Dialog open title="Delete this campaign?" onClose={onClose}>
      <p>
        Are you sure you want to delete <b>{name}</b>?
      </p>
      <p className="hint">
        This campaign (including cards, maps, pictures, notes) will be{' '}
        {IS_WEB
          ? 'kept for 7 days under Deleted campaigns on this page unless restored.'
          : `sent to ${TRASH}.`}
      </p>
      {!IS_WEB && <p className="hint folder-path">{folder}</p>}
      <DialogFoot>
        <Button autoFocus onClick={onClose}>
          Cancel
        </Button>
        <Button look="danger" onClick={() => void remove()}>
          Confirm delete
        </Button>
      </DialogFoot>
    </Dialog>
  );
}
