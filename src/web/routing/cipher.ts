import { vq } from '#core/root';
import { lock, unlock } from '#device/login/passphraseCipher';
import '#kit/layouts/addressCipher';
import { hashKey } from '#metadata/holders/hashKey';

/** The key comes with the start-up scripts, so each use reads it anew. */
export function keyInUse(): string | undefined {
  const key = hashKey.getGeneratedPassword();
  return key && key !== 'null' ? key : undefined;
}

/** With a key from the server, nobody can read or forge the pairs of an address. */
export const secure = {
  encrypt(text: string): string {
    const key = keyInUse();
    return key ? lock(text, key) : text;
  },

  /** An address that was typed by hand counts as empty. */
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
