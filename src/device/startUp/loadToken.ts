import { vq } from '#core/root';
import { page } from '#core/server/page';
import { askSecureServer } from '../requests/serverScript';
import { isLatestSignOn, joinLatestSignOn } from '../signOn/signOnAnswer';
import { metadataLayer } from './metadataLayer';
import { readPreferences, takeToken } from './presentSession';

let loading: Promise<string | undefined> | undefined;

/** A user who had only just signed on before the start has no name on the page yet. */
function isOwn(userName: string | null): boolean {
  const ownName = metadataLayer.preferences.getLoggedInUserName();
  return ownName ? userName === ownName : isLatestSignOn();
}

/**
 * Returns the token from the server's preferences, or nothing if the user has no session any more. After a start without a
 * network, the page is still that of its last user, in whose place another one may have signed on.
 */
async function loadToken(): Promise<string | undefined> {
  const script = await askSecureServer('PREFERENCES');
  if (script === undefined) return undefined;
  const { token, userName } = readPreferences(script);
  if (!isOwn(userName)) {
    page.isTakenOver = true;
    return undefined;
  }
  takeToken(token);
  joinLatestSignOn();
  return token;
}

/** Several requests may need the token at once. */
vq.env.loadToken = () => {
  loading ??= loadToken().finally(() => {
    loading = undefined;
  });
  return loading;
};
