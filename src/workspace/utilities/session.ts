import { vq } from '#core/root';
import { workspaceMetadata } from '#metadata/holders/workspaceMetadata';

declare global {
  interface VqRoot {
    /** Each binding has its own question before it ends the session. */
    logoutUser?: () => void;
  }
}

export const { getController } = workspaceMetadata;

/**
 * Whether requests may include others. The shell sets this to false once the user has logged out.
 */
let isPiggybackAllowed = true;

export const getLogoutPiggybackFlag = (): boolean => isPiggybackAllowed;
export function setLogoutPiggybackFlag(isAllowed: boolean): void {
  isPiggybackAllowed = isAllowed;
}

export const logoutUser = (): void => vq.logoutUser?.();
