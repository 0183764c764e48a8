import { LOGGER } from '#core/log/logger';
import { joinAddress } from '#core/paths/join';
import { leaveSession } from '#core/server/page';
import { usualTimeout } from '#core/server/platformRequest';
import { webAddress } from '#device/facades/browser/leaveApp';
import { appFolder } from '#device/files/appFiles';
import { showDocument } from '#device/files/showDocument';
import { $ } from '#kit/document/jquery';
import { fileKind } from './fileKind';
import { showLoading } from './loadingBar';
import { getParameterByName } from './parameters';

export interface DocumentKind {
  /** This query field identifies the document, and its value names the file. */
  key: string;
  method: 'GET' | 'POST';
  /** True if the address is complete. Otherwise it is a path on the app's server. */
  isWholeAddress?: boolean;
}

/** The value comes from outside, and must not lead out of the folder. */
const fileName = (id: string, ending: string) =>
  `${id.replace(/[^\p{L}\d_.-]/gu, '_')}_receipt.${ending}`;

interface Received {
  bytes: ArrayBuffer;
  type?: string;
  /** Only documents have this header. */
  disposition?: string;
}

/**
 * Recognises the sign-on page, which the server sends in place of a document without a session. A document can hold
 * markup, too.
 */
function isSignOnPage({ bytes, disposition }: Received): boolean {
  if (disposition) return false;
  const start = new TextDecoder().decode(bytes.slice(0, 4096)).replace(/<!--.*?-->/gs, '');
  return /^\s*<(!doctype html|html)[\s>]/i.test(start);
}

/**
 * A stalled request would block one of the few connections to the server for good. The time limit counts from the
 * last bytes, because a long document may take minutes on a slow network.
 */
function createLimitedRequest(): XMLHttpRequest {
  const request = new XMLHttpRequest();
  const limit = usualTimeout();
  let timer: ReturnType<typeof setTimeout> | undefined;
  const restart = () => {
    clearTimeout(timer);
    if (limit > 0) timer = setTimeout(() => request.abort(), limit);
  };
  request.addEventListener('loadstart', restart);
  request.addEventListener('progress', restart);
  request.addEventListener('loadend', () => clearTimeout(timer));
  return request;
}

/** The app's own server call is of no use here, because it adds fields and reads answers as text. */
const requestBytes = (method: string, url: string) =>
  new Promise<Received>((resolve, reject) => {
    $.ajax({
      method,
      url,
      contentType: 'application/json; charset=utf-8',
      dataType: 'binary',
      xhr: createLimitedRequest,
      xhrFields: { responseType: 'arraybuffer' },
      success: (bytes, _status, request) => {
        const header = (name: string) => request.getResponseHeader(name) ?? undefined;
        resolve({
          bytes,
          type: header('Content-Type'),
          disposition: header('Content-Disposition'),
        });
      },
      error: ({ status }) => reject(new Error(`The request ended with the status ${status}.`)),
    });
  });

/** The addresses of the documents that are loading. */
const awaited = new Set<string>();

/** Resolves without bytes while an earlier tap still waits for the same document. */
async function requestOnce(method: string, address: string) {
  if (awaited.has(address)) return undefined;
  awaited.add(address);
  try {
    return await showLoading(requestBytes(method, address));
  } finally {
    awaited.delete(address);
  }
}

/** Fetches a document, saves it on the phone and opens it. Rejects when the request fails. */
export async function fetchDocument(kind: DocumentKind, given: string): Promise<void> {
  const address = webAddress(
    kind.isWholeAddress ? given : joinAddress(localStorage.getItem('appServer'), given),
  );
  if (!address) return;
  const id = getParameterByName(kind.key, address);
  if (!id) {
    LOGGER.error(`The address of a document lacks its field "${kind.key}".`);
    return;
  }
  const answer = await requestOnce(kind.method, address);
  if (!answer) return;
  const { bytes } = answer;
  if (!bytes?.byteLength) throw new Error('The answer is empty.');
  if (isSignOnPage(answer)) {
    leaveSession();
    return;
  }
  const { type, ending } = fileKind(answer.type);
  await showDocument(appFolder(), fileName(id, ending), new Blob([bytes], { type }));
}
