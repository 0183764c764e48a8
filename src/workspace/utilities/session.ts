import { vq } from '#core/root';
import { workspaceMetadata } from '#metadata/holders/workspaceMetadata';

declare global {
  interface VqRoot {
    /** Each binding asks in its own way before it ends the session. */
    logoutUser?: () => void;
  }
}

export const { getController } = workspaceMetadata;

/**
 * Decides whether other requests may still carry some along; a shell forbids it once the user is
 * out.
 */
let isPiggybackAllowed = true;

export const getLogoutPiggybackFlag = (): boolean => isPiggybackAllowed;
export function setLogoutPiggybackFlag(isAllowed: boolean): void {
  isPiggybackAllowed = isAllowed;
}

export const logoutUser = (): void => vq.logoutUser?.();
