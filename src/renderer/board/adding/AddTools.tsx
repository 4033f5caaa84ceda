import { Tool, useMenu } from '@renderer/kit';
import { IdCard, Image, StickyNote } from 'lucide-react';
import { useCanvasStore } from '../canvas/useCanvas';
import { backgroundMenu } from '../menus/canvasMenu';
import { newNote } from './adding';
import { newCardEntries } from './newCardEntries';

export function CardTool() {
  const canvas = useCanvasStore();
  const { button, menu } = useMenu('New card type', () => newCardEntries(canvas));
  return (
    <>
      <Tool icon={IdCard} {...button}>
        Card
      </Tool>
      {menu}
    </>
  );
}

export function NoteTool() {
  const canvas = useCanvasStore();
  return (
    <Tool icon={StickyNote} onClick={() => void newNote(canvas)}>
      Note
    </Tool>
  );
}

export function PictureTool() {
  const canvas = useCanvasStore();
  const { button, menu } = useMenu('Background', () => backgroundMenu(canvas));
  return (
    <>
      <Tool icon={Image} title="Put a map or a picture behind the cards" {...button}>
        Image/map
      </Tool>
      {menu}
    </>
  );
}
