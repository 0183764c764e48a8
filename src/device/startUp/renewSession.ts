import { vq } from '#core/root';
import { sendForm } from '#core/server/platformRequest';
import { addEncryptionLayerToAjax } from '#core/server/sealing';
import type { Renewal } from '#core/server/sessionRenewal';
import { withinLoadLimit } from '#core/startup/loadLimit';
import { isEmpty } from '#core/values/kinds';
import { askForScript } from '../requests/serverScript';
import { joinLatestSignOn } from '../signOn/signOnAnswer';
import { detailsRequest } from './appDetails';
import { metadataLayer } from './metadataLayer';
import { readPreferences, takeToken } from './presentSession';

/** In milliseconds. After that, the user reads that the session has ended. */
const longestRenewal = 10_000;

/** The server keeps a key for a session, and the later one doesn't know that of this page. */
const exchangeKeys = () =>
  new Promise<void>((resolve, reject) => {
    const fail = (message: string) => reject(new Error(message));
    if (vq.encryptHandler) vq.encryptHandler.setup(resolve, fail);
    else fail('The code for encryption has not loaded.');
  });

/** Returns the id of the user to whom a token belongs. The page's own requests don't get this token yet. */
async function userOf(token: string): Promise<unknown> {
  const { url, params } = detailsRequest();
  const fields = { ...params, [metadataLayer.systemPreferences.getCSRFKeyName()]: token };
  const config = { url, method: 'POST', type: 'json', params: fields, data: fields };
  addEncryptionLayerToAjax(config);
  const answer = await new Promise<unknown>((resolve, reject) =>
    sendForm(new XMLHttpRequest(), config, resolve, () => reject(new Error('No user details.'))),
  );
  const { JSON_MAP } = answer as { JSON_MAP?: { userDetails?: { userId?: unknown } } };
  return JSON_MAP?.userDetails?.userId;
}

async function renewSession(): Promise<Renewal> {
  const ownId = vq.userDetails?.userId;
  const script = isEmpty(ownId) ? undefined : await askForScript('PREFERENCES');
  if (!script) return 'ended';
  const { token } = readPreferences(script);
  const { systemPreferences } = metadataLayer;
  const isSealed = systemPreferences.isNeedEncryption();
  // With the same token, the server can have missed nothing but the key.
  if (token === systemPreferences.getCSRFUniqueId() && !isSealed) return 'ended';
  if (isSealed) await exchangeKeys();
  const presentId = await userOf(token);
  if (isEmpty(presentId)) return 'ended';
  if (String(presentId) !== String(ownId)) return 'otherUser';
  takeToken(token);
  joinLatestSignOn();
  return 'renewed';
}

vq.env.renewSession = () => withinLoadLimit(renewSession(), longestRenewal);
