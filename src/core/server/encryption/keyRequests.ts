import { deviceTime } from '../../dates/deviceTime';
import { needs, type PinnedRequests } from '../../needs';
import { attempt, type Fail } from '../attempt';

/** Where the two requests of a key exchange are sent. */
export interface KeyRoad {
  publicKeyAddress: string;
  handshakeAddress: string;
  /** With this, the requests use the phone's certificate check. */
  pinned?: PinnedRequests;
  /** Stores the server's public key on the device, for starts without a network. */
  storesPublicKey: boolean;
}

const recordName = 'PUBLIC_KEY';
const formType = 'application/x-www-form-urlencoded';

export function requestPublicKey(
  road: KeyRoad,
  fail: Fail,
  done: (publicKey: string) => void,
): void {
  if (needs.networkState !== 'ACTIVE') {
    needs.metadata.getMetaData(recordName, recordName, (publicKey) => {
      if (publicKey) done(publicKey);
      else fail('No public key is stored for a start without a network');
    });
  } else if (road.pinned) {
    road.pinned.getHybridPublicKey(fail, done);
  } else {
    const request = () => post(road.publicKeyAddress, 'generateKeyPair=true');
    attempt(request, fail, ({ text }) => {
      if (road.storesPublicKey) storePublicKey(text);
      done(text);
    });
  }
}

export function storePublicKey(publicKey: string): void {
  const record = { id: recordName, value: publicKey, serverdatetime: deviceTime() };
  needs.metadata.storeMetaData(recordName, record, () => {}, undefined, 'N');
}

export const handshakeBody = (key: string, checkValue: string): string =>
  `key=${encodeURIComponent(key)}&encMsg=${checkValue}`;

/**
 * Both texts are already encrypted. If the payload comes back, the server has been able to decrypt
 * them.
 */
export function requestHandshake(
  road: KeyRoad,
  key: string,
  checkValue: string,
  fail: Fail,
  done: (payload: string) => void,
): void {
  if (road.pinned) {
    road.pinned.hybridSetKey(key, checkValue, fail, done);
  } else {
    const request = () => post(road.handshakeAddress, handshakeBody(key, checkValue), formType);
    attempt(request, fail, ({ answer }) => done(answer?.payload ?? ''));
  }
}

const statusMessages: Record<number, string> = {
  404: 'Server not found',
  500: 'Internal server error',
};

interface Answer {
  text: string;
  answer: { payload?: string } | null;
}

/** The request is synchronous, because the page's next requests may need the key. */
function post(address: string, body: string, contentType?: string): Answer {
  const request = new XMLHttpRequest();
  request.open('POST', address, false);
  if (contentType) request.setRequestHeader('Content-type', contentType);
  request.send(body);
  const { status, responseText: text } = request;
  if (status !== 200) {
    throw new Error(statusMessages[status] ?? `The server answered with status ${status}`);
  }
  if (text === '') throw new Error(text);
  return { text, answer: JSON.parse(text) };
}
