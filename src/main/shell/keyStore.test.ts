import { expect, test, vi } from 'vitest';
import { KeyStore } from './keyStore';

test.runIf(process.platform === 'linux')(
  'without a key store no key is saved anywhere',
  async () => {
    vi.stubEnv('DBUS_SESSION_BUS_ADDRESS', 'unix:path=/nowhere');
    const keys = new KeyStore('Corvane test');
    await expect(keys.set('writer', 'a key of some length')).rejects.toThrow(
      'This computer cannot encrypt the key, so it was not saved.',
    );
    expect(await keys.canSave()).toBe(false);
    expect(await keys.has('writer')).toBe(false);
  },
);
