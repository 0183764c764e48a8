import { once } from 'node:events';
import type { IncomingMessage } from 'node:http';
import * as https from 'node:https';
import { text } from 'node:stream/consumers';
import type { Answer } from '../../core/transport/answer';
import type { SampleRequest } from '../../core/transport/request';
import { connectPinned } from './pinnedConnection';

/** The form in which the phone's pinned client takes a request. */
interface PinnedRequest {
  method: string;
  host: string;
  port: number;
  path: string;
  headers?: Record<string, string>;
  body: string;
  userAgent: string;
}

/** The page gets `{"answer": …}` or `{"error": "…"}`. */
const toPage = (outcome: object): Answer => ({
  type: 'application/json',
  body: JSON.stringify(outcome),
});

const errorToPage = ({ message }: Error) => toPage({ error: message });

/** The phone's pinned client and its web view share their cookies. */
async function send({ fields, headers }: SampleRequest): Promise<Answer> {
  const pinned: PinnedRequest = JSON.parse(fields.request ?? '');
  const { method, path, host, port } = pinned;
  const expected = (fields.fingerprints ?? '').split(',');
  const socket = await connectPinned(host, port, (fingerprint) =>
    expected.includes(fingerprint.replaceAll(':', '').toLowerCase()),
  );
  try {
    const own = { 'User-Agent': pinned.userAgent, Cookie: headers.cookie ?? '' };
    const options = { method, path, host, port, headers: { ...pinned.headers, ...own } };
    const request = https.request({ ...options, createConnection: () => socket });
    request.end(pinned.body);
    const [response] = (await once(request, 'response')) as [IncomingMessage];
    const answer = { statusCode: response.statusCode, body: await text(response) };
    return {
      ...toPage({ answer }),
      headers: { 'Set-Cookie': response.headers['set-cookie'] ?? [] },
    };
  } finally {
    socket.destroy();
  }
}

async function validate({ fields }: SampleRequest): Promise<Answer> {
  const { hostname, port } = new URL(fields.address ?? '');
  const socket = await connectPinned(
    hostname,
    Number(port || 443),
    (fingerprint) => fingerprint.replaceAll(':', ' ') === fields.fingerprint,
  );
  socket.destroy();
  return toPage({ answer: 'CONNECTION_SECURE' });
}

/** Sends a request only to a server whose certificate has one of the fingerprints, such as `a1b2…`. */
export const sendPinned = (request: SampleRequest) => send(request).catch(errorToPage);

/** Compares the server's certificate with one fingerprint, such as `A1 B2 …`. */
export const validateServer = (request: SampleRequest) => validate(request).catch(errorToPage);
