import { BANNERS, type BannerKey } from '../../src/shared/board/storylineBanners';
import { Painting } from './Painting';
import { places } from './places';
import { rooms } from './rooms';
import { wilderness } from './wilderness';
import { wonders } from './wonders';

const scenes: Record<BannerKey, (p: Painting) => void> = {
  ...wilderness,
  ...places,
  ...wonders,
  ...rooms,
};

const only = new URLSearchParams(location.search).get('only');
BANNERS.forEach(({ key }, seed) => {
  if (only && !only.split(',').includes(key)) return;
  const painting = new Painting(seed * 97 + 11);
  scenes[key](painting);
  painting.finish();
  painting.canvas.id = key;
  document.body.append(key, painting.canvas);
});
document.body.dataset.drawn = 'true';
