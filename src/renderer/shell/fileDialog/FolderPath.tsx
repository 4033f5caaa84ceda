import type { FolderListing } from '@shared/shell/fileDialog';
import { Fragment } from 'react';

interface FolderPathProps {
  path: FolderListing['path'];
  onGo: (folder: string) => void;
}

/** The way from the top of the disk to the folder that is shown; each step leads there. */
export function FolderPath({ path, onGo }: FolderPathProps) {
  return (
    <nav className="file-path" aria-label="Folders above">
      {path.map(({ name, folder }, i) => (
        <Fragment key={folder}>
          {i > 1 && <span aria-hidden="true">›</span>}
          <button
            type="button"
            aria-current={i === path.length - 1 ? 'page' : undefined}
            onClick={() => onGo(folder)}
          >
            {name}
          </button>
        </Fragment>
      ))}
    </nav>
  );
}
