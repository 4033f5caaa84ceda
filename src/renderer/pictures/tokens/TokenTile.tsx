import { ContextMenu } from '@renderer/kit';
import { assetUrl } from '@renderer/store/assetUrl';
import { IS_LINUX } from '@renderer/store/system';
import type { TokenEntry } from '@shared/pictures/tokens';
import { type ReactNode, useState } from 'react';
import { editToken, tokenMenuItems } from './tokenMenu';

interface TokenTileProps {
  token: TokenEntry;
  /** In CSS pixels. */
  size: number;
  pressed?: boolean;
  /** What stands below it. */
  children?: ReactNode;
}

/** On Linux no file can leave a browser by dragging. */
const WAYS_OUT = IS_LINUX
  ? 'right-click to copy, save and more'
  : 'right-click for more, drag to Roll20';

/** A token as a coin that is edited, copied and dragged into other programs. */
export function TokenTile({ token, size, pressed, children }: TokenTileProps) {
  const { entityId, name } = token;
  const [menuAt, setMenuAt] = useState<{ x: number; y: number } | null>(null);
  return (
    <>
      <button
        type="button"
        className="coin"
        title={`Token of ${name}: click to edit, ${WAYS_OUT}`}
        aria-pressed={pressed}
        onClick={() => editToken(entityId)}
        onContextMenu={(event) => {
          event.preventDefault();
          setMenuAt({ x: event.clientX, y: event.clientY });
        }}
      >
        <Coin key={token.key} token={token} size={size} />
        {children}
      </button>
      {menuAt && (
        <ContextMenu
          {...menuAt}
          label={`Token of ${name}`}
          items={tokenMenuItems(token)}
          onClose={() => setMenuAt(null)}
        />
      )}
    </>
  );
}

/** While the token is being drawn, the picture it is made from stands there. */
function Coin({ token, size }: Pick<TokenTileProps, 'token' | 'size'>) {
  const { name, picture, file, exists, unreadable } = token;
  const box = { width: size, height: size };
  if (exists) {
    return (
      <img
        src={assetUrl(file, size * 2)}
        alt={`Token of ${name}`}
        style={box}
        loading="lazy"
        draggable
      />
    );
  }
  return (
    <span className="coin-blank" style={box}>
      {!unreadable && <img src={assetUrl(picture, 512)} alt="" loading="lazy" draggable={false} />}
      <i>{unreadable ? 'Its picture can’t be read' : 'Drawing…'}</i>
    </span>
  );
}
