import { vq } from '#core/root';
import { lock, unlock } from '#device/login/passphraseCipher';
import '#kit/layouts/addressCipher';
import { hashKey } from '#metadata/holders/hashKey';

/** The key comes with the start-up scripts, so it is asked for at each use. */
export function keyInUse(): string | undefined {
  const key = hashKey.getGeneratedPassword();
  return key && key !== 'null' ? key : undefined;
}

/** With a key from the server, nobody can read the pairs of an address or write others. */
export const secure = {
  encrypt(text: string): string {
    const key = keyInUse();
    return key ? lock(text, key) : text;
  },

  /** An address that was typed by hand counts as an empty one. */
  decrypt(text: string): string {
    const key = keyInUse();
    if (!key) return text;
    try {
      return unlock(text, key);
    } catch {
      return '';
    }
  },
};

vq.lib.secure = secure;
