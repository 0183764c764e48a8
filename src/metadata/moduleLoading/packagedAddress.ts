import { needs } from '#core/needs';

const piecesOf = (path: string): string[] => path.split('/').filter(Boolean);

/** The app on the phone carries the server's files in its package, in a folder named like the context root's. */
export function packagedAddress(address: string): string {
  const folder = piecesOf(needs.workspace.getContextRoot() ?? '').at(-1);
  if (!needs.isHybrid || !folder) return address;
  const [, path = '', query = ''] =
    /^(?:[\w+.-]+:)?(?:\/\/[^/]*)?([^?#]*)(.*)$/.exec(address) ?? [];
  const pieces = piecesOf(path);
  const start = pieces.indexOf(folder);
  return start < 0 ? address : pieces.slice(start).join('/') + query;
}
