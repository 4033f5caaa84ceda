import { CheckBox, Icon, openDialog, Segments } from '@renderer/kit';
import { assetUrl } from '@renderer/store/assetUrl';
import { runJob } from '@renderer/store/jobs';
import { IS_WEB } from '@renderer/store/site';
import { useAnswer, useLastAnswer } from '@renderer/store/useAnswer';
import { counted } from '@shared/basics/counted';
import { PagesWish } from '@shared/exports/printing';
import {
  ALL_TABLETOPS,
  type PreviewedFile,
  TABLETOPS,
  type Tabletop,
  type TabletopPile,
  type TabletopWish,
} from '@shared/exports/tabletops';
import { FileText, Folder } from 'lucide-react';
import { useState } from 'react';
import { ExportDialog } from './ExportDialog';
import { PaperLeaf } from './PaperLeaf';
import { useExport } from './useExport';

/** Maps, characters and handouts for a game on a virtual tabletop. */
export const openVttExport = (): void =>
  openDialog((onClose) => <VttExportDialog onClose={onClose} />);

const TARGETS = ALL_TABLETOPS.map((value) => ({ value, label: TABLETOPS[value] }));

const ABOUT: Record<Tabletop, string> = {
  foundry:
    'Files for Foundry’s Import Data: scenes with the battle grid, actors for the dnd5e system, journal entries for handouts, and the pictures.',
  owlbear:
    'Owlbear Rodeo has no import file. You get everything ready to upload, and a README that says where it goes.',
};

const THINGS = [
  { key: 'maps', label: 'Maps and battle maps' },
  { key: 'sheets', label: 'Characters, NPCs and monsters' },
  { key: 'handouts', label: 'Handouts and letters' },
] as const;

function VttExportDialog({ onClose }: { onClose: () => void }) {
  const [wish, setWish] = useState<TabletopWish>({
    target: 'foundry',
    maps: true,
    sheets: true,
    handouts: true,
  });
  const preview = useLastAnswer(useAnswer('vtt:preview', wish));
  const [run, isBusy] = useExport(async () => {
    const made = await runJob('export:vtt', wish);
    if (!made) return;
    return `Exported ${counted(made.count, 'thing')} to ${IS_WEB ? 'your downloads' : made.folder}`;
  }, onClose);
  const ticked = THINGS.filter(({ key }) => wish[key]);
  const count = ticked.reduce((sum, { key }) => sum + (preview?.counts[key] ?? 0), 0);
  return (
    <ExportDialog
      title="Export to a virtual tabletop"
      job="export:vtt"
      tablePx={864}
      save={{
        label: 'Export',
        busyLabel: 'Exporting…',
        run: () => void run(),
        isBusy,
        disabled: count === 0,
      }}
      showsFolder={false}
      onClose={onClose}
      choices={
        <>
          <Segments
            label="Virtual tabletop"
            className="export-targets"
            value={wish.target}
            choices={TARGETS}
            onChange={(target) => setWish({ ...wish, target })}
          />
          <p className="export-lead">{ABOUT[wish.target]}</p>
          <section className="export-cards" aria-label="Take along">
            <header>
              <span className="field-label">Take along</span>
              <i>{counted(count, 'thing')}</i>
            </header>
            <div>
              {THINGS.map(({ key, label }) => (
                <CheckBox
                  key={key}
                  checked={wish[key]}
                  onChange={(isOn) => setWish({ ...wish, [key]: isOn })}
                >
                  {label}
                  <small>{preview?.counts[key]}</small>
                </CheckBox>
              ))}
            </div>
          </section>
          {preview && (
            <p className="hint export-where">
              {IS_WEB
                ? `Downloaded as “${preview.folder}.zip”.`
                : `Saved as “${preview.folder}” in the campaign’s exports folder.`}
            </p>
          )}
        </>
      }
    >
      {preview && (
        <div className="export-piles">
          {preview.piles.map((pile) => (
            <Pile key={pile.name} pile={pile} />
          ))}
          <section>
            <h3>
              <Icon icon={FileText} /> README
            </h3>
            <p className="export-readme">{preview.readme}</p>
          </section>
        </div>
      )}
    </ExportDialog>
  );
}

/** How many of a pile lie side by side, by what they are. */
const SHOWN: Record<string, number> = { maps: 3, pictures: 7, tokens: 7, handouts: 2, sheets: 1 };

function Pile({ pile: { name, count, files } }: { pile: TabletopPile }) {
  const shown = files.slice(0, SHOWN[name] ?? 5);
  const more = count - shown.length;
  const isData = shown.every(({ picture, cardId }) => !picture && !cardId);
  return (
    <section>
      <h3>
        <Icon icon={Folder} /> {name}
        <span>{more > 0 ? `${count}, these and ${more} more` : count}</span>
      </h3>
      {isData ? (
        <ul className="export-readme">
          {shown.map((file) => (
            <li key={file.name}>{file.name}</li>
          ))}
        </ul>
      ) : (
        <div className="export-things">
          {shown.map((file) => (
            <Thing
              key={file.name}
              file={file}
              isMap={name === 'maps'}
              isSheet={name === 'sheets'}
            />
          ))}
        </div>
      )}
    </section>
  );
}

interface ThingProps {
  file: PreviewedFile;
  isMap: boolean;
  isSheet: boolean;
}

function Thing({ file: { name, picture, cardId }, isMap, isSheet }: ThingProps) {
  const [, before, grid, after] = /^(.*)( \(\d+x\d+ grid\))(\.\w+)$/.exec(name) ?? [];
  return (
    <figure className={isMap ? 'is-map' : cardId ? 'is-page' : undefined}>
      {picture && <img src={assetUrl(picture, isMap ? 520 : 240)} alt="" />}
      {cardId && <SmallPage cardId={cardId} isSheet={isSheet} />}
      <figcaption>
        {grid ? (
          <>
            {before}
            <i>{grid}</i>
            {after}
          </>
        ) : (
          name
        )}
      </figcaption>
    </figure>
  );
}

function SmallPage({ cardId, isSheet }: { cardId: string; isSheet: boolean }) {
  const kind = isSheet ? 'sheets' : 'letters';
  const wish = PagesWish.parse({ kind, entityIds: [cardId], size: 'A4' });
  const html = useAnswer('export:preview', wish);
  return <PaperLeaf html={html} size="A4" heightPx={180} left={0} top={0} label="Preview" />;
}
