import { TitleField } from '@renderer/kit/fields/TitleField';
import { upperFirst } from '@shared/basics/upperFirst';
import { type EntityView, textOf } from '@shared/cards/cards';
import { placeBanner } from '@shared/places/buildingBanner';
import type { LocationGuide } from '@shared/places/locationGuide';
import { PLACE_KIND_LABELS, placeLook } from '@shared/places/places';
import { type ReactNode, useState } from 'react';
import { signStyle } from '../placeBannerUrl';
import { isQuiet } from './isQuiet';

interface PlaceSignProps {
  card: EntityView;
  guide: LocationGuide | undefined;
  id: string;
  onRename: (name: string) => unknown;
  /** What has become of the card. */
  marks: ReactNode;
}

/** The painted sign above a place's sheet, with its one name. */
export function PlaceSign({ card, guide, id, onRename, marks }: PlaceSignProps) {
  // While the sheet is open it keeps its height, whatever is added below.
  const [isTall] = useState(() => guide !== undefined && isQuiet(guide));
  const { kind, biome: land } = placeLook(card.attributes);
  const biome = textOf(card.attributes, 'biome').trim();
  const said = [kind ? PLACE_KIND_LABELS[kind] : '', upperFirst(biome), ...card.tags];
  const tags = said.filter(
    (tag, at) => tag && said.findIndex((other) => other.toLowerCase() === tag.toLowerCase()) === at,
  );
  return (
    <header
      className="sign"
      style={signStyle(placeBanner(kind, land))}
      data-tall={isTall || undefined}
    >
      <TitleField
        id={id}
        className="sign-name"
        label="Location name"
        value={card.name}
        onCommit={onRename}
      />
      <p>
        {tags.map((tag) => (
          <span key={tag} className="sign-tag">
            {tag}
          </span>
        ))}
        {textOf(card.attributes, 'summary')} {marks}
      </p>
    </header>
  );
}
