import { hosts } from '@renderer/hosts';
import { useBoard } from '../useBoard';

/** Everything that can appear over the screen of this window. */
export function Hosts() {
  const isLoaded = useBoard((s) => s.view !== null);
  const shown = isLoaded ? [...hosts.always, ...hosts.inCampaign] : hosts.always;
  return shown.map((Host) => <Host key={Host.name} />);
}
