import { assetUrl } from '@renderer/store/assetUrl';
import { IS_LINUX } from '@renderer/store/system';
import { useBoard } from '@renderer/store/useBoard';

/**
 * Lets the campaign file behind a dragged picture be dropped into another program or a folder.
 * `name` is what the picture shows. On Linux no file can leave a browser that way, so a picture that
 * is dropped outside is offered as a copy.
 */
export function dragOut(drag: DragEvent, asset: string, name: string): void {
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
  const { say, query } = useBoard.getState();
  const save = () => void query('file:saveCopy', { asset, name });
  const text = 'Pictures can’t be dragged into other programs here.';
  say(text, false, { label: 'Save a copy…', run: save });
}
