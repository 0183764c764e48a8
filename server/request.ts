import type { IncomingHttpHeaders, IncomingMessage } from 'node:http';
import { text } from 'node:stream/consumers';

export type Fields = Record<string, string>;

export interface SampleRequest {
  method: string;
  /** Decoded, with single slashes. */
  path: string;
  /** As it came, without the "?". */
  query: string;
  /** Those of the query and of a form-encoded body. */
  fields: Fields;
  headers: IncomingHttpHeaders;
  /** The server's own address, by the name that the request used for it. */
  origin: string;
}

const ownHost = /^(localhost|127\.0\.0\.1|\[::1\])(:\d+)?$/i;

function originOf(message: IncomingMessage): string {
  const { host = '' } = message.headers;
  const scheme = 'encrypted' in message.socket ? 'https' : 'http';
  return `${scheme}://${ownHost.test(host) ? host : `localhost:${message.socket.localPort}`}`;
}

export const fieldsOf = (encoded: string) => Object.fromEntries(new URLSearchParams(encoded));

const isForm = ({ headers }: IncomingMessage) =>
  headers['content-type']?.startsWith('application/x-www-form-urlencoded');

/** A path that cannot be decoded stays as it is; nothing lies there. */
function decodePath(path: string): string {
  try {
    return decodeURIComponent(path).replace(/\/+/g, '/');
  } catch {
    return path;
  }
}

export async function readRequest(message: IncomingMessage): Promise<SampleRequest> {
  const [, path = '/', query = ''] = /^([^?]*)\??(.*)$/s.exec(message.url ?? '') ?? [];
  const body = await text(message);
  return {
    method: message.method ?? 'GET',
    path: decodePath(path),
    query,
    fields: { ...fieldsOf(query), ...(isForm(message) ? fieldsOf(body) : {}) },
    headers: message.headers,
    origin: originOf(message),
  };
}

/** An address that a request names, if it lies on this server. */
export function ownAddress(address: string | undefined, { origin }: SampleRequest) {
  const url = address && URL.canParse(address) ? new URL(address) : undefined;
  return url?.origin === origin ? url : undefined;
}
