import {
  setTextSize,
  stepTextSize,
  TEXT_SIZES,
  useTextSize,
} from '@renderer/store/preferences/textSize';

/** Makes everything in the windows bigger or smaller. */
export function TextSizeControl() {
  const size = useTextSize();
  return (
    <fieldset className="seg" aria-label="Text size">
      <button
        type="button"
        aria-label="Smaller text"
        title="Smaller"
        disabled={size === TEXT_SIZES[0]}
        onClick={() => stepTextSize(size, -1)}
      >
        −
      </button>
      <button type="button" title="Back to 100%" onClick={() => setTextSize(100)}>
        {size}%
      </button>
      <button
        type="button"
        aria-label="Bigger text"
        title="Bigger"
        disabled={size === TEXT_SIZES.at(-1)}
        onClick={() => stepTextSize(size, 1)}
      >
        +
      </button>
    </fieldset>
  );
}
