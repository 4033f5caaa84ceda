import { foldQuery } from '@shared/reference/foldQuery';
import { formerNames } from '@shared/reference/formerNames';
import { useMemo } from 'react';

interface Named {
  name: string;
}

/** Finds entries of a long list by their names, older ones too. The names are prepared once. */
export function useNameSearch<E extends Named>(all: readonly E[], search: string) {
  const texts = useMemo(
    () => new Map(all.map(({ name }) => [name, foldQuery(`${name}\n${formerNames(name)}`)])),
    [all],
  );
  const wanted = foldQuery(search);
  return ({ name }: E): boolean => texts.get(name)!.includes(wanted);
}
