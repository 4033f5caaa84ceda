import { assetUrl } from '@renderer/store/assetUrl';
import { callChannel } from '@renderer/store/callChannel';
import { IS_LINUX } from '@renderer/store/system';
import { query, say } from '@renderer/store/useWindow';
import { ASSET_URL_PREFIX } from '@shared/store/assets';

/** What the pressed picture gives when it is dragged out: a card's picture can give its token. */
let standsFor = { picture: '', file: '' };

/** To be called as a picture is pressed: once it is dragged, there is no time to ask. */
export async function prepareDragOut(picture: string): Promise<void> {
  if (standsFor.picture !== picture) standsFor = { picture, file: picture };
  const path = picture.slice(ASSET_URL_PREFIX.length);
  const token = await callChannel('token:forPicture', { picture: path }).catch(() => null);
  if (standsFor.picture !== picture) return;
  standsFor = { picture, file: token ? ASSET_URL_PREFIX + token : picture };
}

/**
 * Lets the campaign file behind a dragged picture be dropped into another program or a folder.
 * `name` is what the picture shows. On Linux no file can leave a browser that way, so a picture that
 * is dropped outside is offered as a copy.
 */
export function dragOut(drag: DragEvent, picture: string, name: string): void {
  const asset = standsFor.picture === picture ? standsFor.file : picture;
  const data = drag.dataTransfer!;
  if (IS_LINUX) {
    // Other programs would take the address, and then be refused.
    data.clearData('text/uri-list');
    offerCopyWhenOutside(asset, name);
    return;
  }
  const extension = asset.slice(asset.lastIndexOf('.'));
  const address = new URL(assetUrl(asset), location.href);
  data.setData('DownloadURL', `application/octet-stream:${name}${extension}:${address}`);
}

function offerCopyWhenOutside(asset: string, name: string): void {
  let isOutside = false;
  const follow = ({ type, relatedTarget }: DragEvent) => {
    isOutside = type === 'dragleave' && relatedTarget === null;
  };
  addEventListener('dragenter', follow);
  addEventListener('dragleave', follow);
  addEventListener(
    'dragend',
    () => {
      removeEventListener('dragenter', follow);
      removeEventListener('dragleave', follow);
      if (isOutside) offerCopy(asset, name);
    },
    { once: true },
  );
}

function offerCopy(asset: string, name: string): void {
  const save = () => void query('file:saveCopy', { asset, name });
  const text = 'Pictures can’t be dragged into other programs here.';
  say(text, false, { label: 'Save a copy…', run: save });
}
