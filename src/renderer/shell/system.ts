const { platform } = navigator;

/** Where this system keeps what was thrown away, in its own words. */
export const TRASH = platform.startsWith('Win')
  ? 'the Windows Recycle Bin'
  : platform.startsWith('Mac')
    ? 'the Trash'
    : 'the trash';
