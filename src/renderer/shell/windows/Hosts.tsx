import { useWindow } from '@renderer/store/useWindow';
import type { ComponentType } from 'react';
import { hosts } from '../hosts';
import { WordLinksProvider } from './WordLinksProvider';

/** Everything that can appear over the screen of this window. */
export function Hosts() {
  const isLoaded = useWindow((s) => s.isReady);
  return (
    <WordLinksProvider>
      {hosts.always.map(mount)}
      {isLoaded && hosts.inCampaign.map(mount)}
    </WordLinksProvider>
  );
}

// The lists never change, so a place in them is as good as a name.
const mount = (Host: ComponentType, place: number) => <Host key={place} />;
