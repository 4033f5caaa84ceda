import { askConfirm, Button, Dialog, DialogFoot, Field, Select } from '@renderer/kit';
import { callChannel } from '@renderer/store/callChannel';
import {
  type FileChoice,
  type FileEntry,
  type FileQuestion,
  matchesFilter,
  withExtension,
} from '@shared/shell/fileDialog';
import { type FormEvent, useState } from 'react';
import { FileList, isPicture, pictureToChoose } from './FileList';
import { FolderPath } from './FolderPath';
import { NewFolder } from './NewFolder';
import { nextStep } from './nextStep';
import { Places } from './Places';
import { inOrder, type Order, useFolder } from './useFolder';

interface FileDialogProps {
  question: FileQuestion;
  onAnswer: (choice: FileChoice | null) => void;
}

/** Corvane's own dialog for opening files, choosing a folder and saving. */
export function FileDialog({ question, onAnswer }: FileDialogProps) {
  const { kind, title, buttonLabel, several, filters } = question;
  const { listing, coming, problem, setProblem, go } = useFolder(question.folder);
  const [chosen, setChosen] = useState<FileEntry[]>([]);
  const [typed, setTyped] = useState(question.name);
  const [filterAt, setFilterAt] = useState('0');
  const [order, setOrder] = useState<Order>('name');
  const filter = filters[Number(filterAt)];

  const isShown = ({ name, isFolder }: FileEntry) =>
    isFolder || (kind !== 'folder' && matchesFilter(name, filter));
  const entries = inOrder(listing?.entries.filter(isShown) ?? [], order);

  const goTo = (folder: string) => {
    setChosen([]);
    if (kind !== 'save') setTyped('');
    go(folder);
  };
  const choose = (next: FileEntry[]) => {
    setChosen(next);
    setProblem(null);
    const [only, second] = next;
    // A folder on the way must not take the name away that a new file is to have.
    if (only && !second && !(kind === 'save' && only.isFolder)) setTyped(only.name);
    else if (kind !== 'save') setTyped('');
  };

  const confirmChoice = async () => {
    // Enter can be quicker than the list of the folder it is about.
    const folder = (await coming.current)?.folder;
    if (folder === undefined) return;
    const finish = (...paths: string[]) => onAnswer({ folder, paths });
    const find = (name: string) => callChannel('files:find', { folder, typed: name });
    if (chosen.length > 1) return finish(...chosen.map(({ path }) => path));
    if (!typed.trim()) return kind === 'folder' && finish(folder);

    let found = await find(typed);
    if (kind === 'save' && found.is !== 'folder') found = await find(withExtension(typed, filter));
    const step = nextStep(kind, found);
    if ('problem' in step) setProblem(step.problem);
    else if (step.do === 'go in') goTo(found.path);
    else if (step.do === 'choose' || (await askToReplace(found.path))) finish(found.path);
  };
  const confirm = () => {
    confirmChoice().catch((failure: Error) => setProblem(failure.message));
  };
  const submit = (event: FormEvent) => {
    event.preventDefault();
    confirm();
  };

  const open = (entry: FileEntry) => {
    if (entry.isFolder) goTo(entry.path);
    else if (kind === 'open') onAnswer({ folder: listing!.folder, paths: [entry.path] });
    else confirm();
  };
  const goUp = () => {
    const above = listing?.path.at(-2);
    if (above) goTo(above.folder);
  };

  const [only] = chosen;
  return (
    <Dialog open wide kind="files" title={title} onClose={() => onAnswer(null)}>
      <form className="file-dialog" data-nothing-lost onSubmit={submit}>
        <div className="file-bar">
          <FolderPath path={listing?.path ?? []} onGo={goTo} />
        </div>
        <div className="file-panes">
          <Places folder={listing?.folder} onGo={goTo} />
          <FileList
            folder={listing?.folder ?? ''}
            empty={kind === 'folder' ? 'No folders in here.' : 'No such files in here.'}
            entries={entries}
            chosen={chosen}
            several={several}
            autoFocus={kind !== 'save'}
            order={order}
            onOrder={setOrder}
            onChoose={choose}
            onOpen={open}
            onGoUp={goUp}
          />
          {chosen.length === 1 && isPicture(only!) && (
            <img
              key={only!.path} // else the one before is shown until this one is there
              className="file-picture"
              src={pictureToChoose(only!)}
              alt=""
            />
          )}
        </div>
        <div className="file-fields">
          <Field id="file-name" label={kind === 'folder' ? 'Folder' : 'Name'} problem={problem}>
            <input
              id="file-name"
              className="input"
              autoComplete="off"
              spellCheck={false}
              value={typed}
              placeholder={placeholder(kind, chosen.length, listing?.folder)}
              onFocus={(event) => selectStem(event.target)}
              onChange={(event) => {
                setChosen([]);
                setProblem(null);
                setTyped(event.target.value);
              }}
            />
          </Field>
          {filters.length > 0 && (
            <Select
              id="file-kind"
              label="Kind"
              value={filterAt}
              options={filters.map(({ name }, i) => ({ value: String(i), label: name }))}
              onChange={setFilterAt}
            />
          )}
        </div>
        <DialogFoot
          left={kind !== 'open' && listing && <NewFolder in={listing.folder} onMade={goTo} />}
        >
          <Button onClick={() => onAnswer(null)}>Cancel</Button>
          <Button look="main" submit disabled={kind !== 'folder' && !typed && chosen.length === 0}>
            {buttonLabel}
          </Button>
        </DialogFoot>
      </form>
    </Dialog>
  );
}

function askToReplace(path: string): Promise<boolean> {
  const name = path.split(/[\\/]/).at(-1)!;
  const text = `There is already a file named ${name} in this folder.`;
  return askConfirm('Replace this file?', text, 'Replace', true);
}

function placeholder(kind: FileQuestion['kind'], count: number, folder = ''): string {
  if (count > 1) return `${count} files`;
  return kind === 'folder' ? folder : '';
}

/** The name without its extension, which mostly stays as it is. */
function selectStem(field: HTMLInputElement): void {
  const dot = field.value.lastIndexOf('.');
  field.setSelectionRange(0, dot > 0 ? dot : field.value.length);
}
