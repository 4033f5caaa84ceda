import { LayerHome, OpenedDialogs } from '@renderer/kit';
import { LinkedCardNote } from '@renderer/shell/frame/LinkedCardNote';
import { ToastView } from '@renderer/shell/frame/ToastView';
import { useState } from 'react';
import { ButtonSamples } from './ButtonSamples';
import { FieldSamples } from './FieldSamples';
import { LayerSamples } from './LayerSamples';
import { MenuSamples } from './MenuSamples';
import { MoonSamples } from './MoonSamples';
import { PanelSamples } from './PanelSamples';
import { PickerSamples } from './PickerSamples';
import { SecretSamples } from './SecretSamples';
import { isShown, isWholePage } from './Section';
import { SheetSamples } from './SheetSamples';
import { CardTypeSamples, StateSamples, TableSample, WorkSamples } from './SignSamples';
import { BarSamples, BoardSamples, DeskSamples, ToastSamples } from './TableSamples';
import { StorylineSamples, TextSamples } from './TextSamples';
import { TimeSamples } from './TimeSamples';

/** Every widget in every state, in both skins. It needs no core: `npm run dev`, then `/kit`. */
export function KitPage() {
  return (
    <main className="w-page">
      <Column skin="adventure" name="Adventure" about="Dark frame, aged paper, sealing wax" />
      <Column
        skin="desk"
        name="Desk"
        about="Walnut, green leather, brass, cards with a gilt line"
      />
      {isShown('Card sheets') && <SheetSamples />}
      <OpenedDialogs />
      <LinkedCardNote />
      <ToastView />
    </main>
  );
}

function Column({ skin, name, about }: { skin: string; name: string; about: string }) {
  const [column, setColumn] = useState<HTMLElement | null>(null);
  return (
    <div ref={setColumn} className="w-col" data-skin={skin}>
      <LayerHome value={column}>
        <header className="w-head">
          <h2>{name}</h2>
          <p>{about}</p>
        </header>
        <div className="w-paper on-paper">
          <ButtonSamples />
          <FieldSamples skin={skin} />
          <StateSamples />
          <MenuSamples />
          <TableSample />
          <WorkSamples />
          <CardTypeSamples />
        </div>
        {isWholePage && (
          <>
            <BarSamples />
            <DeskSamples />
            <BoardSamples />
            <ToastSamples />
          </>
        )}
        <div className="w-paper on-paper">
          <LayerSamples />
          <PickerSamples skin={skin} />
          <TextSamples skin={skin} />
          <TimeSamples skin={skin} />
          <MoonSamples />
          <PanelSamples skin={skin} />
          <StorylineSamples />
          <SecretSamples skin={skin} />
        </div>
      </LayerHome>
    </div>
  );
}
