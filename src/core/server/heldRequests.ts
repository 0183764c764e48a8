import { LOGGER } from '../log/logger';
import { needs } from '../needs';
import { vq } from '../root';

declare global {
  interface VqJsutil {
    encryptionModuleFailed: typeof encryptionModuleFailed;
  }
}

interface HeldRequest {
  send(): void;
  fail(): void;
}

let held: HeldRequest[] = [];
let loadModuleAgain: (() => void) | undefined;

/** Nothing leaves unsealed: while there is no session key yet, requests wait for it here. */
export function sendWhenSealable(request: HeldRequest): void {
  if (!needs.systemPreferences.isNeedEncryption() || vq.encryptHandler?.isInitialized()) {
    request.send();
    return;
  }
  held.push(request);
  if (held.length === 1) askForKey();
}

/** The first waiting request starts what the others wait for, unless it is on its way already. */
function askForKey(): void {
  if (vq.encryptHandler) {
    vq.encryptHandler.setup(
      () => {},
      (message) => LOGGER.error('Key exchange failed', message),
    );
  } else {
    const load = loadModuleAgain;
    loadModuleAgain = undefined;
    load?.();
  }
}

/** Each end of a key exchange comes here. The requests go on in later turns, as callers expect. */
export function releaseHeldRequests(hasKey: boolean): void {
  for (const { send, fail } of held) setTimeout(hasKey ? send : fail);
  held = [];
}

/**
 * The module loader calls this when the encryption module did not load, which fails the waiting
 * requests. The next request calls `loadAgain`.
 */
export function encryptionModuleFailed(loadAgain: () => void): void {
  loadModuleAgain = loadAgain;
  releaseHeldRequests(false);
}

vq.jsutil.encryptionModuleFailed = encryptionModuleFailed;
