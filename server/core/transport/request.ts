import type { IncomingHttpHeaders, IncomingMessage } from 'node:http';
import { arrayBuffer } from 'node:stream/consumers';

export type Fields = Record<string, string>;

export interface SampleRequest {
  method: string;
  /** Decoded, and with single slashes. */
  path: string;
  /** The query as it was sent, without the "?". */
  query: string;
  /** The fields of the query and of a form in the body. */
  fields: Fields;
  /** The files of a form in the body, by field name. A field may have several. */
  files: Record<string, File[]>;
  headers: IncomingHttpHeaders;
  /** The key with which the page has sealed the request. The answer is for the same page. */
  sealingKey?: Buffer;
  /** The server's own address, with the host name of the request. */
  origin: string;
}

const ownHost = /^(localhost|127\.0\.0\.1|\[::1\])(:\d+)?$/i;

function originOf(message: IncomingMessage): string {
  const { host = '' } = message.headers;
  const scheme = 'encrypted' in message.socket ? 'https' : 'http';
  return `${scheme}://${ownHost.test(host) ? host : `localhost:${message.socket.localPort}`}`;
}

export const fieldsOf = (encoded: string) => Object.fromEntries(new URLSearchParams(encoded));

/** Returns an empty form when the body is not a form. */
async function readForm(message: IncomingMessage): Promise<FormData> {
  const headers = { 'Content-Type': message.headers['content-type'] ?? '' };
  const body = new Response(await arrayBuffer(message), { headers });
  return body.formData().catch(() => new FormData());
}

/** A path that cannot be decoded stays as it is. No file has such a path. */
function decodePath(path: string): string {
  try {
    return decodeURIComponent(path).replace(/\/+/g, '/');
  } catch {
    return path;
  }
}

export async function readRequest(message: IncomingMessage): Promise<SampleRequest> {
  const [, path = '/', query = ''] = /^([^?]*)\??(.*)$/s.exec(message.url ?? '') ?? [];
  const fields: Fields = fieldsOf(query);
  // A field may have the name of something that all other records inherit, such as "constructor".
  const files: SampleRequest['files'] = Object.create(null);
  for (const [name, value] of await readForm(message)) {
    if (typeof value === 'string') fields[name] = value;
    else files[name] = [...(files[name] ?? []), value];
  }
  return {
    method: message.method ?? 'GET',
    path: decodePath(path),
    query,
    fields,
    files,
    headers: message.headers,
    origin: originOf(message),
  };
}

/**
 * Returns true if a page loads the answer as one of its parts, such as a picture, a film or a script. Pages of other
 * sites do so, too, and the browser sends the user's cookies with it.
 */
export const isForPartOfPage = ({ headers }: SampleRequest): boolean =>
  !['document', 'iframe', 'empty'].includes(String(headers['sec-fetch-dest'] ?? 'empty'));

/**
 * Returns true if a page of another site has sent the request, unless the user has followed a link there. The browser
 * may send the user's cookies with it. Safari takes a form that opens its answer in a new window for one of another site,
 * but names the right origin.
 */
export function isFromOtherSite({ method, headers, origin }: SampleRequest): boolean {
  const site = String(headers['sec-fetch-site'] ?? 'none');
  const isOwn = ['same-origin', 'none'].includes(site) || headers.origin === origin;
  const isLink = method === 'GET' && headers['sec-fetch-dest'] === 'document';
  return !(isOwn || isLink);
}

/** Returns an address that a request names, if it belongs to this server. */
export function ownAddress(address: string | undefined, { origin }: SampleRequest) {
  const url = address && URL.canParse(address) ? new URL(address) : undefined;
  return url?.origin === origin ? url : undefined;
}
