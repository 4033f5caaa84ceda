import { CardPicture, pictureOf } from '@renderer/kit/cards/CardPicture';
import { TypeEmblem } from '@renderer/kit/cards/Emblem';
import { Icon } from '@renderer/kit/icons/Icon';
import type { Attributes } from '@shared/cards/cards';
import type { GuideEntry } from '@shared/places/locationGuide';
import { EyeOff } from 'lucide-react';
import type { ReactNode } from 'react';
import { placeBannerUrl } from '../placeBannerUrl';

/** The party doesn't know the card's name yet. */
export function Unfound({ entry: { known } }: { entry: GuideEntry }) {
  if (known) return null;
  return (
    <span className="unfound" title="Not found yet">
      <Icon icon={EyeOff} size={15} />
      <span className="sr">Not found yet</span>
    </span>
  );
}

/** A face; whoever has no picture has their initials. */
export function PersonFace({ name, picture }: { name: string; picture: Attributes }) {
  if (pictureOf({ attributes: picture })) {
    return <CardPicture card={{ attributes: picture }} width={96} className="face" />;
  }
  const initials = name
    .split(/\s+/)
    .map((word) => word[0])
    .join('')
    .slice(0, 2);
  return (
    <span className="face is-new" aria-hidden="true">
      {initials}
    </span>
  );
}

/** The card's own picture, else the painted sign of its kind, else its emblem. */
export function View({ entry, width }: { entry: GuideEntry; width: number }) {
  const { picture, banner, cat } = entry;
  if (pictureOf({ attributes: picture })) {
    return <CardPicture card={{ attributes: picture }} width={width} className="view" />;
  }
  const sign = banner && placeBannerUrl(banner);
  if (sign) return <img className="view" src={sign} alt="" draggable={false} />;
  return (
    <span className="view">
      <TypeEmblem type={cat === 'sight' ? 'LOCATION' : 'BUILDING'} size={30} />
    </span>
  );
}

interface SectionProps {
  title: string;
  beside?: ReactNode;
  children: ReactNode;
}

export function Section({ title, beside, children }: SectionProps) {
  return (
    <section aria-label={title}>
      <h2 className="section">
        {title}
        {beside}
      </h2>
      {children}
    </section>
  );
}
