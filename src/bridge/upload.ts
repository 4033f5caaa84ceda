/** Hands a file to the core, and answers where it now lies on this computer's disk. */
export async function upload(file: File): Promise<string> {
  const address = `upload?name=${encodeURIComponent(file.name)}`;
  const answer = await fetch(address, { method: 'POST', body: file });
  const { path, error } = (await answer.json()) as { path?: string; error?: string };
  if (!path) throw new Error(error);
  return path;
}
