import { Icon } from '@renderer/kit';
import { callChannel } from '@renderer/store/callChannel';
import type { FilePlace } from '@shared/shell/fileDialog';
import { BookOpen, Download, FileText, HardDrive, House, Image, Monitor } from 'lucide-react';
import { useEffect, useState } from 'react';

const ICONS = {
  campaign: BookOpen,
  home: House,
  desktop: Monitor,
  documents: FileText,
  downloads: Download,
  pictures: Image,
  drive: HardDrive,
} satisfies Record<FilePlace['kind'], unknown>;

interface PlacesProps {
  /** The folder that is shown. */
  folder: string | undefined;
  onGo: (folder: string) => void;
}

/** The campaign's folder, the user's own ones and the drives of this computer. */
export function Places({ folder, onGo }: PlacesProps) {
  const [places, setPlaces] = useState<FilePlace[]>([]);
  useEffect(() => {
    callChannel('files:places').then(setPlaces, () => {});
  }, []);

  return (
    <nav className="file-places" aria-label="Places">
      {places.map((place) => (
        <button
          key={place.folder}
          type="button"
          title={place.folder}
          aria-current={place.folder === folder ? 'page' : undefined}
          onClick={() => onGo(place.folder)}
        >
          <Icon icon={ICONS[place.kind]} />
          {place.name}
        </button>
      ))}
    </nav>
  );
}
