/*
 * Adds the sign-off to `vq.zav`: a request to the login servlet under the context root, whose
 * answer goes to an optional callback.
 */
import { joinAddress } from '#core/paths/join';
import { ajax } from '#core/server/ajax';
import { ns } from '#core/values/namespace';
import { whileSessionRuns } from '#device/login/runningSession';
import { workspaceMetadata } from '#metadata/holders/workspaceMetadata';
import { preferences } from '#metadata/preferences/preferences';

declare global {
  interface VqZav {
    logoutUser: typeof logoutUser;
  }
}

/** Ends the session on the server. The caller decides what the user sees next. */
function logoutUser(callback?: (answer: unknown) => void): void {
  whileSessionRuns(() =>
    ajax({
      url: joinAddress(workspaceMetadata.getContextRoot(), preferences.getloginServletPath()),
      params: { INVALIDATE_SESSION: 'Y' },
      keepsToken: true,
      // The callback hangs on the success handler alone, so a caller that continues from it moves
      // on only after the server has answered.
      success: (answer) => callback?.(answer),
    }),
  );
}

Object.assign(ns('vq.zav'), { logoutUser });
