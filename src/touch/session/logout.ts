import { showDialog } from '#core/dialogs/dialog';
import { needs } from '#core/needs';
import { joinAddress } from '#core/paths/join';
import { vq } from '#core/root';
import { openAfterSession } from '#core/server/sessionEnd';
import { bundleText } from '#core/texts/bundleText';
import { frameworkText } from '#core/texts/frameworkText';
import { VRB } from '#core/texts/resourceBundle';
import { forgetEndedSession, forgetSession } from '#device/login/forgetSession';
import { logoutQuestion } from '#device/login/logoutQuestion';
import { isLatestSignOn } from '#device/signOn/signOnAnswer';
import { logOutWithPage } from '#kit/document/session/logoutWithPage';
import { requestLogout } from '#kit/session/requests';
import { workspaceMetadata } from '#metadata/holders/workspaceMetadata';
import { systemPreferences } from '#metadata/preferences/preferences';
import { utility } from '../page/utility';

declare global {
  interface TouchUtility {
    /** Ends the session without asking. */
    logoutUser(): void;
    /** Asks the user first. */
    logoutUserWithPrompt(): void;
    /** Asks first, and opens the first workspace if the user stays. */
    promptUserLogOut(): void;
    /** Opens the first workspace if the id is missing or unknown. */
    loadInitialWorkspace(workspaceId?: string): void;
  }
  interface VqLib {
    logoutInProgress?: boolean;
    workspacehandler: { activateWorkspace: typeof activateWorkspace };
  }
}

/** In milliseconds. Dialogs and menus need this long to close, and the next step would interrupt them. */
export const timeToClose = 100;

/** Returns the page that follows a logout, by the setting for hybrid apps. */
const landingPages: Record<string, () => string> = {
  true: () => 'index.html',
  false: () => joinAddress(workspaceMetadata.getContextRoot(), 'm_index.jsp'),
};

function leave(): void {
  const landingPage = landingPages[String(systemPreferences.isHybrid())];
  if (landingPage) setTimeout(() => openAfterSession(landingPage()), timeToClose);
}

/** Without the server's word, only the device ends the session, unless another one has begun in this browser. */
function leaveAnyway(): void {
  if (isLatestSignOn()) forgetSession();
  else forgetEndedSession();
  leave();
}

/** The user may think that the session is over, so the app closes in any case. */
function showFailure(): void {
  const failure = {
    dialogType: 'ERROR',
    title: bundleText('common', 'LBL_ERROR', VRB.getFWBundleKey()),
    message: VRB.getFWBundleValue('LBL_EXIT_FAILURE'),
  };
  showDialog(failure, leaveAnyway);
}

function logoutUser(): void {
  vq.lib.logoutInProgress = true;
  if (needs.networkState !== 'ACTIVE') leaveAnyway();
  else requestLogout((ending) => (ending ? leave() : showFailure()));
}

/** A second question uses the same element, and so replaces the first. */
const question = (title: string, message: string) => ({
  dialogId: 'LOGOUT_QUESTION',
  dialogType: 'WARNING',
  dialogStyle: 'OK_CANCEL',
  title: frameworkText(title),
  message: logoutQuestion(VRB.getFWBundleValue(message)),
});

/** Screens keep their state there, and not in cookies. */
const deleteState = () => localStorage.removeItem('stateData');

function logoutUserWithPrompt(): void {
  showDialog(question('LBL_LOGOUT', 'LOGOUT_CONFIRM_MESSAGE'), () => {
    deleteState();
    setTimeout(utility.logoutUser, timeToClose);
  });
}

/** Whether the user has already agreed to the logout that is starting. */
let hasAgreed = false;

/** Goes through the operation that all bindings share, since scripts may have replaced it. */
function logOutAsAgreed(): void {
  hasAgreed = true;
  try {
    vq.jsutil.logoutUser();
  } finally {
    hasAgreed = false;
  }
}

function promptUserLogOut(): void {
  const stay = () => {
    if (systemPreferences.isNavigationEnabled()) utility.loadInitialWorkspace();
  };
  showDialog(question('LBL_CONFIRMATION', 'LBL_SIGNOUT_CONFIRM'), logOutAsAgreed, stay);
}

/** Opens the workspace with this id, or else the one at the index. */
function activateWorkspace(workspaceId?: string, index = 0): void {
  const workspace =
    workspaceMetadata.getWorkSpaceById(workspaceId ?? null) ??
    workspaceMetadata.getWorkspaces()[index];
  if (workspace) vq.HashManager?.setHash({ WORKSPACE_ID: workspace.WORKSPACE_ID });
}

logOutWithPage(deleteState);

Object.assign(utility, {
  logoutUser,
  logoutUserWithPrompt,
  promptUserLogOut,
  loadInitialWorkspace: (workspaceId?: string) => activateWorkspace(workspaceId),
});
vq.lib.workspacehandler = { activateWorkspace };
Object.assign(vq, {
  logoutUser: () => (hasAgreed ? utility.logoutUser() : logoutUserWithPrompt()),
  logoutSuccess: logoutUser,
});
