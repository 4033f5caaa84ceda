import { lazy, Suspense } from 'react';

/** The words of all tables come with it, so a desk without this window never reads them. */
const RollTablesWindow = lazy(async () => {
  const file = await import('@renderer/combat/rollTables/GeneratorsScreen');
  return { default: file.RollTablesWindow };
});

export function RollTablesBody() {
  return (
    <Suspense>
      <RollTablesWindow />
    </Suspense>
  );
}
