const { platform } = navigator;
export const IS_MAC = platform.startsWith('Mac');
export const IS_LINUX = platform.startsWith('Linux');

/** Where this system keeps what was thrown away, in its own words. */
export const TRASH = platform.startsWith('Win')
  ? 'the Windows Recycle Bin'
  : IS_MAC
    ? 'the Trash'
    : 'the trash';
