import { say } from '@renderer/store/useWindow';

/** Where the core finds files that were dropped; what it can't have is told. */
export async function droppedPaths(files: readonly File[]): Promise<string[]> {
  const paths: string[] = [];
  for (const file of files) {
    try {
      paths.push(await window.corvane.pathForFile(file));
    } catch (failure) {
      say((failure as Error).message, true);
    }
  }
  return paths;
}
