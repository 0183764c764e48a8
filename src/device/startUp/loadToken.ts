import { vq } from '#core/root';
import { page } from '#core/server/page';
import { leaveSession } from '#core/server/sessionEnd';
import { fetchServerScript } from '../requests/serverScript';
import { metadataLayer } from './metadataLayer';
import { readPreferences, takeToken } from './presentSession';

let loading: Promise<string> | undefined;

/**
 * Returns the token from the server's preferences. After a start without a network, the page is still that of its last
 * user, in whose place another one may have signed on.
 */
async function loadToken(): Promise<string> {
  const { token, userName } = readPreferences(await fetchServerScript('PREFERENCES'));
  const ownName = metadataLayer.preferences.getLoggedInUserName();
  if (ownName && userName !== ownName) {
    page.isTakenOver = true;
    leaveSession();
    throw new Error('Another user has signed on.');
  }
  takeToken(token);
  return token;
}

/** Several requests may need the token at once. */
vq.env.loadToken = () => {
  loading ??= loadToken().finally(() => {
    loading = undefined;
  });
  return loading;
};
