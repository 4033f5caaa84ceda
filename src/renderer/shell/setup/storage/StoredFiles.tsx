import { Empty, Icon, OpenFolderButton, Segments } from '@renderer/kit';
import { assetUrl } from '@renderer/store/assetUrl';
import { useAnswer } from '@renderer/store/useAnswer';
import { comparable } from '@shared/basics/nameRank';
import type { StoredFile } from '@shared/store/storage';
import { FileText } from 'lucide-react';
import { useMemo, useState } from 'react';
import { StoredList } from './StoredList';
import { inUseWarning, PICTURE_EXTENSIONS, sizeText, storedFileName, usedBy } from './storageWords';

const FILTERS = {
  all: { label: 'All', holds: () => true },
  pictures: { label: 'Pictures', holds: ({ path }) => PICTURE_EXTENSIONS.test(path) },
  unused: { label: 'Not used', holds: ({ users }) => users.length === 0 },
} satisfies Record<string, { label: string; holds: (file: StoredFile) => boolean }>;
type Filter = keyof typeof FILTERS;

const CHOICES = (Object.keys(FILTERS) as Filter[]).map((value) => ({
  value,
  label: FILTERS[value].label,
}));

/** Pictures, maps and notes files, the largest first, each with who uses it. */
export function StoredFiles() {
  const files = useAnswer('storage:files');
  const [search, setSearch] = useState('');
  const [filter, setFilter] = useState<Filter>('all');
  const all = useMemo(
    () =>
      (files ?? [])
        .map((file) => ({
          ...file,
          key: file.path,
          name: storedFileName(file),
          usedBy: usedBy(file.users),
        }))
        .sort((a, b) => b.bytes - a.bytes),
    [files],
  );
  const rows = useMemo(() => {
    const words = comparable(search.trim());
    return all.filter(
      (file) =>
        FILTERS[filter].holds(file) &&
        comparable(`${file.name} ${file.path} ${file.usedBy}`).includes(words),
    );
  }, [all, search, filter]);

  if (!files) return null;
  if (files.length === 0) {
    return (
      <Empty emblem="emblem-handout" title="No files yet">
        Pictures, maps and notes files are kept here once the campaign has some.
      </Empty>
    );
  }
  return (
    <>
      <div className="storage-head">
        <input
          type="search"
          className="input"
          aria-label="Find a file"
          placeholder="Find by name or by who uses it…"
          // The dialog has just opened, and nobody has gone along its tabs yet.
          autoFocus={document.activeElement?.role === 'dialog'}
          value={search}
          onChange={(event) => setSearch(event.target.value)}
        />
        <Segments label="Show" value={filter} choices={CHOICES} onChange={setFilter} />
        <OpenFolderButton sub="assets" />
      </div>
      {rows.length === 0 && <p className="hint">No such file.</p>}
      <StoredList label="Files" place="assets" rows={rows} warning={inUseWarning}>
        {({ path, name, bytes, usedBy }) => (
          <>
            {PICTURE_EXTENSIONS.test(path) ? (
              <img className="thumb" src={assetUrl(path, 96)} alt="" loading="lazy" />
            ) : (
              <span className="thumb">
                <Icon icon={FileText} />
              </span>
            )}
            <div title={path}>
              <b>{name}</b>
              <span className="muted">{usedBy}</span>
            </div>
            <span className="muted">{sizeText(bytes)}</span>
          </>
        )}
      </StoredList>
    </>
  );
}
