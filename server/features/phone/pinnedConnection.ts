import { once } from 'node:events';
import { connect, type TLSSocket } from 'node:tls';

const ownHosts = ['localhost', '127.0.0.1'];

async function openConnection(host: string, port: number): Promise<TLSSocket> {
  if (!ownHosts.includes(host)) throw new Error(`${host} is not this machine.`);
  // Only the fingerprint counts, not the certificate's signature.
  const socket = connect({ host, port, rejectUnauthorized: false });
  await once(socket, 'secureConnect');
  return socket;
}

/** Returns a connection only when the server's certificate has an expected fingerprint. */
export async function connectPinned(
  host: string,
  port: number,
  isExpected: (fingerprint: string) => boolean,
): Promise<TLSSocket> {
  const socket = await openConnection(host, port).catch(({ message }) => {
    throw new Error(`CONNECTION_FAILED: ${message}`);
  });
  const { fingerprint, fingerprint256 } = socket.getPeerCertificate();
  if (isExpected(fingerprint) || isExpected(fingerprint256)) return socket;
  socket.destroy();
  throw new Error('CONNECTION_NOT_SECURE');
}
