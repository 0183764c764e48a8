/*
 * Serves one request listener on both loopback addresses at a single port, and hands back that
 * port with a function that closes whatever was opened.
 */
import { once } from 'node:events';
import { createServer, type RequestListener, type Server } from 'node:http';
import type { AddressInfo } from 'node:net';

async function listenAt(host: string, port: number, listener: RequestListener): Promise<Server> {
  const server = createServer(listener);
  server.listen(port, host);
  // `once` rejects if the server emits an error first, so a taken port surfaces here as an
  // exception.
  await once(server, 'listening');
  return server;
}

async function closeAll(...servers: Server[]): Promise<void> {
  // The waiting starts before the closing, so no `close` event is missed.
  const closed = servers.map((server) => once(server, 'close'));
  for (const server of servers) {
    server.close();
    // Connections still open would otherwise hold back the `close` event.
    server.closeAllConnections();
  }
  await Promise.all(closed);
}

interface Listening {
  port: number;
  close: () => Promise<void>;
}

/** Browsers take either address for "localhost", so both get a server, at the same port. */
export async function listen(port: number, listener: RequestListener): Promise<Listening> {
  const first = await listenAt('127.0.0.1', port, listener);
  // For port 0 the system picks a free port, and the second server must use the same one.
  const chosen = (first.address() as AddressInfo).port;
  try {
    const second = await listenAt('::1', chosen, listener);
    return { port: chosen, close: () => closeAll(first, second) };
  } catch (error) {
    // A machine without IPv6 has only the first address.
    const isTaken = (error as NodeJS.ErrnoException).code === 'EADDRINUSE';
    if (!isTaken) return { port: chosen, close: () => closeAll(first) };
    await closeAll(first);
    // With port 0 another pick may be free at both addresses. A fixed port leaves no choice, so
    // the error goes to the caller.
    if (port === 0) return listen(port, listener);
    throw error;
  }
}
