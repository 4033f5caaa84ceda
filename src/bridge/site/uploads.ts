import { MB } from '@shared/basics/bytes';
import { STOP_UPLOADS, UPLOAD_EVENT, type UploadProgress } from '@shared/shell/site';

const TIMED_OUT = [502, 503, 504, 520, 522, 524];

/** Sends the bytes of a file from where it lies: the page's memory never holds them. */
export async function uploadWithProgress(
  address: string,
  file: File,
  headers: Record<string, string>,
): Promise<{ status: number; text: string }> {
  const request = new XMLHttpRequest();
  const tell = (loaded: number) => {
    const detail: UploadProgress = { name: file.name, loaded, total: file.size };
    dispatchEvent(new CustomEvent(UPLOAD_EVENT, { detail }));
  };
  const stop = () => request.abort();
  addEventListener(STOP_UPLOADS, stop);
  tell(0);
  try {
    return await new Promise((resolve, reject) => {
      request.open('POST', address);
      for (const [name, value] of Object.entries(headers)) request.setRequestHeader(name, value);
      request.upload.onprogress = ({ loaded }) => tell(loaded);
      request.onload = () => resolve({ status: request.status, text: request.responseText });
      request.onabort = () => reject(new Error('Stopped: the file was not uploaded.'));
      request.onerror = () =>
        reject(new Error('The upload stopped: check the connection and try again.'));
      request.send(file);
    });
  } finally {
    removeEventListener(STOP_UPLOADS, stop);
    tell(-1);
  }
}

/** Why the site did not take a file, when it doesn't say so itself. */
export function refusal(name: string, status: number): string {
  if (status === 413) return `${name} is too big for the website to take in one go.`;
  if (TIMED_OUT.includes(status)) {
    return `The website took too long to take ${name} (error ${status}), so the upload stopped. Try again; a slow connection makes big files take longer.`;
  }
  if (status === 0) return `The upload of ${name} stopped: the connection dropped. Try again.`;
  return `The website could not take ${name} (error ${status}). Try again in a minute.`;
}

/** The sentence for files that don't fit into the account; null when they do. `free` is in bytes. */
export function tooLittleSpace(
  files: readonly { size: number }[],
  space: { free: number; limitMb: number },
): string | null {
  const size = files.reduce((sum, file) => sum + file.size, 0);
  if (size === 0 || size <= space.free) return null;
  const what = files.length === 1 ? 'That file is' : 'Those files are';
  return `${what} ${Math.ceil(size / MB)} MB; your account has ${Math.floor(space.free / MB)} MB free of ${space.limitMb} MB. Remove pictures or campaigns you no longer need (Setup › Storage).`;
}
