import type { FileQuestion, FoundPath } from '@shared/shell/fileDialog';

type Step = { do: 'choose' | 'go in' | 'ask to replace' } | { problem: string };

/** What the main button does with the name in the field. */
export function nextStep(kind: FileQuestion['kind'], { path, is }: FoundPath): Step {
  if (is === 'nowhere') return { problem: `There is no folder for ${path}` };
  if (is === 'folder') return { do: kind === 'folder' ? 'choose' : 'go in' };
  switch (kind) {
    case 'save':
      return { do: is === 'file' ? 'ask to replace' : 'choose' };
    case 'open':
      return is === 'file' ? { do: 'choose' } : { problem: `There is no file ${path}` };
    case 'folder':
      return { problem: `There is no folder ${path}` };
  }
}
