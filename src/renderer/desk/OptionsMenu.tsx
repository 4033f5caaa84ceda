import { Button, useMenu, useTextSizeEntry } from '@renderer/kit';

/** How the desk shows things. What concerns the whole campaign is in Setup. */
export function OptionsMenu() {
  const textSize = useTextSizeEntry();
  const { button, menu } = useMenu('Options', () => [textSize]);
  if (textSize.hidden) return null; // and nothing else is in it
  return (
    <>
      <Button look="bar" {...button}>
        Options
      </Button>
      {menu}
    </>
  );
}
