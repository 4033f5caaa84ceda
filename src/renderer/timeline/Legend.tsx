const SIGNS = [
  ['act-running', 'In progress with players'],
  ['act-default', 'Resolves by itself if ignored'],
  ['act-awaiting', 'Needs your outcome'],
  ['act-resolved', 'Over'],
  ['sw-trigger', 'Trigger'],
  ['sw-now', 'Now'],
] as const;

export function Legend() {
  return (
    <div className="tl-legend">
      {SIGNS.map(([look, meaning]) => (
        <span key={look}>
          <i className={`sw ${look}`} />
          {meaning}
        </span>
      ))}
    </div>
  );
}
