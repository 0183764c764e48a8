import { LOGGER } from '../log/logger';
import { needs } from '../needs';
import { vq } from '../root';

declare global {
  interface VqJsutil {
    encryptionModuleFailed: typeof encryptionModuleFailed;
  }
}

export interface HeldRequest {
  send(): void;
  fail(): void;
}

let held: HeldRequest[] = [];
let loadModuleAgain: (() => void) | undefined;

/** Requests must not be sent unencrypted, so they wait here until there is a session key. */
export function sendWhenSealable(request: HeldRequest): void {
  if (!needs.systemPreferences.isNeedEncryption() || vq.encryptHandler?.isInitialized()) {
    request.send();
    return;
  }
  held.push(request);
  if (held.length === 1) askForKey();
}

/** The first waiting request starts the key exchange for all, unless it is already running. */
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

/** Runs at each end of a key exchange. The requests continue asynchronously, as callers expect. */
export function releaseHeldRequests(hasKey: boolean): void {
  for (const { send, fail } of held) setTimeout(hasKey ? send : fail);
  held = [];
}

/**
 * The module loader calls this if the encryption module has not loaded. The waiting requests then
 * fail, and the next request calls `loadAgain`.
 */
export function encryptionModuleFailed(loadAgain: () => void): void {
  loadModuleAgain = loadAgain;
  releaseHeldRequests(false);
}

vq.jsutil.encryptionModuleFailed = encryptionModuleFailed;
