import { useBoard } from '@renderer/store/useBoard';
import type { CampaignFolder } from '@shared/shell/platformRequests';
import { FolderOpen } from 'lucide-react';
import { Button } from './Button';

interface OpenFolderButtonProps {
  /** The folder inside the campaign's. */
  sub: CampaignFolder;
  label?: string;
}

/** Shows a folder of the campaign in the system's file manager. */
export function OpenFolderButton({ sub, label = 'Open folder' }: OpenFolderButtonProps) {
  return (
    <Button
      icon={FolderOpen}
      title="Open the folder in your file manager"
      onClick={() => void useBoard.getState().query('campaign:openFolder', { sub })}
    >
      {label}
    </Button>
  );
}
