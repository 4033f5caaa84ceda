/*
 * What a web site and its pages say to each other. The site runs a core for each account and serves the
 * page at "/app"; it is no part of this program. It starts each core with CV_FILES_IN, the folder that has
 * the account's campaigns and uploads: its pages reach no other file, and no AI service at an address that
 * somebody typed.
 */

/** Where the page lies on a site; any other address of ours is served by a core on this computer. */
export const SITE_PAGE = '/app';

/** Who is signed in. A guest tries the program out, and has nothing of their own yet. */
export interface Account {
  id: string;
  email: string;
  guest: boolean;
}

/** A file that a request needs: the page lets it be chosen, and sends the request again with it. */
export interface AskedFiles {
  multi: boolean;
  /** Without the dot; "*" is any file. */
  filters: { extensions: string[] }[];
}

/** How the site answers a request. */
export type SiteAnswer = ({ ok: true; value?: unknown } | { ok: false; error: string }) & {
  pick?: AskedFiles;
  /** Files for the browser to save. */
  downloads?: { url: string; name: string }[];
};

/** The window event that tells how far an upload is: `loaded` is -1 when it has ended, whatever came of it. */
export const UPLOAD_EVENT = 'cv-upload';
export interface UploadProgress {
  name: string;
  loaded: number;
  total: number;
}
/** The window event that stops all uploads. */
export const STOP_UPLOADS = 'cv-upload-abort';

/** The window event that says: the site doesn't know this page's account any more. */
export const SIGNED_OUT = 'cv-signed-out';
/** The window event that invites a guest to make an account. */
export const SIGN_UP = 'cv-sign-up';
