import { Icon, type IconSource } from '@renderer/kit';
import { Minus, Plus, Scan } from 'lucide-react';

interface ZoomButtonsProps {
  zoomIn: () => void;
  zoomOut: () => void;
  fitAll: () => void;
}

export function ZoomButtons({ zoomIn, zoomOut, fitAll }: ZoomButtonsProps) {
  return (
    <div className="zoom">
      <ZoomButton icon={Plus} label="Zoom in" onClick={zoomIn} />
      <ZoomButton icon={Minus} label="Zoom out" onClick={zoomOut} />
      <ZoomButton icon={Scan} label="Fit the whole board" onClick={fitAll} />
    </div>
  );
}

interface ZoomButtonProps {
  icon: IconSource;
  label: string;
  onClick: () => void;
}

const ZoomButton = ({ icon, label, onClick }: ZoomButtonProps) => (
  <button type="button" title={label} aria-label={label} onClick={onClick}>
    <Icon icon={icon} />
  </button>
);
