import { MB } from '@shared/basics/bytes';
import type { UploadProgress } from '@shared/shell/site';

/** "Uploading map.png: 0.5 of 2.0 MB" */
export const uploadText = ({ name, loaded, total }: UploadProgress): string =>
  `Uploading ${name}: ${inMb(loaded)} of ${inMb(total)} MB`;

const inMb = (bytes: number) => (bytes / MB).toFixed(bytes < 10 * MB ? 1 : 0);

/** "500 MB", "2 GB" */
export const limitText = (limitMb: number): string =>
  limitMb >= 1024 ? `${limitMb / 1024} GB` : `${limitMb} MB`;
