import { once } from 'node:events';
import * as http from 'node:http';
import * as https from 'node:https';
import type { AddressInfo } from 'node:net';
import type { Certificate } from './certificate';

interface Service {
  listener: http.RequestListener;
  /** With a certificate the server speaks HTTPS. */
  certificate?: Certificate;
}

async function listenAt(host: string, port: number, { listener, certificate }: Service) {
  const server = certificate
    ? https.createServer(certificate, listener)
    : http.createServer(listener);
  // With a time limit, the server could close a connection just when a busy client sends its next request.
  server.keepAliveTimeout = 0;
  server.listen(port, host);
  await once(server, 'listening');
  return server;
}

async function closeAll(...servers: http.Server[]): Promise<void> {
  const closed = servers.map((server) => once(server, 'close'));
  for (const server of servers) {
    server.close();
    server.closeAllConnections();
  }
  await Promise.all(closed);
}

interface Listening {
  port: number;
  close: () => Promise<void>;
}

/** Browsers use either address for "localhost", so both get a server with the same port. */
export async function listen(port: number, service: Service): Promise<Listening> {
  const first = await listenAt('127.0.0.1', port, service);
  const chosen = (first.address() as AddressInfo).port;
  try {
    const second = await listenAt('::1', chosen, service);
    return { port: chosen, close: () => closeAll(first, second) };
  } catch (error) {
    // A machine without IPv6 has only the first address.
    const isTaken = (error as NodeJS.ErrnoException).code === 'EADDRINUSE';
    if (!isTaken) return { port: chosen, close: () => closeAll(first) };
    await closeAll(first);
    if (port === 0) return listen(port, service);
    throw error;
  }
}
