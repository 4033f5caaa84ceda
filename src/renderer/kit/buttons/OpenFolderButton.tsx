import { IS_WEB } from '@renderer/store/site';
import { query } from '@renderer/store/useWindow';
import type { CampaignFolder } from '@shared/shell/platformRequests';
import { FolderOpen } from 'lucide-react';
import { Button, type ButtonLook } from './Button';

interface OpenFolderButtonProps {
  /** The folder inside the campaign's. */
  sub: CampaignFolder;
  label?: string;
  look?: ButtonLook;
}

/** Shows a folder of the campaign in the system's file manager, where there is one. */
export function OpenFolderButton({ sub, label = 'Open folder', look }: OpenFolderButtonProps) {
  if (IS_WEB) return null;
  return (
    <Button
      look={look}
      icon={FolderOpen}
      title="Open the folder in your file manager"
      onClick={() => void query('campaign:openFolder', { sub })}
    >
      {label}
    </Button>
  );
}
