import { vq } from '#core/root';
import { leaveApp, replaceApp } from '#device/facades/browser/leaveApp';
import { whenLoaded } from '#kit/windows/failedModule';
import { leavePage, openInPlace } from './leavePage';
import { getValueForKey } from './settings';

declare global {
  interface VqZav {
    redirectToPartner: typeof redirectToPartner;
    redirectToHost: typeof redirectToHost;
    launchBidsPage: typeof launchBidsPage;
  }
}

/** Marks the session as ended for the partners' pages, which read these storages in the same browser. */
function invalidateSession(): void {
  for (const storage of [sessionStorage, localStorage])
    storage.setItem('invalidateSession', 'true');
}

/** Opens a page of the marketplace's other applications, by its address or by the key of a setting that holds it. */
function redirectToPartner(keyOrAddress: string, isWanted = true, opensWindow = false): void {
  if (!isWanted) return;
  const address = String(getValueForKey(keyOrAddress) || keyOrAddress);
  const open = (openPage: typeof leaveApp) => {
    if (getValueForKey('GLOBAL_INVALIDATE_SESSION') === 'Y') invalidateSession();
    openPage(address);
  };
  if (opensWindow) open(leaveApp);
  else leavePage(() => open(replaceApp));
}

/** A form that is sent with GET would drop the query of the address. */
function redirectToHost(method: string, address: string): void {
  if (method.toUpperCase() !== 'POST') {
    openInPlace(address);
    return;
  }
  const loading = import('#device/facades/browser/postFields');
  void whenLoaded('The page of a partner', loading, ({ postFields }) =>
    leavePage(() => postFields(address, {})),
  );
}

const launchBidsPage = (address: string): void => leaveApp(address);

Object.assign(vq.zav, { redirectToPartner, redirectToHost, launchBidsPage });
