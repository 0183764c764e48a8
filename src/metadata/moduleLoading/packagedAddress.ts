import { needs } from '#core/needs';

const piecesOf = (path: string): string[] => path.split('/').filter(Boolean);

/**
 * On the phone, the app's package contains the server's files, in a folder with the same name as
 * the context root.
 */
export function packagedAddress(address: string): string {
  const folder = piecesOf(needs.workspace.getContextRoot() ?? '').at(-1);
  if (!needs.isHybrid || !folder) return address;
  const [, path = '', query = ''] =
    /^(?:[\w+.-]+:)?(?:\/\/[^/]*)?([^?#]*)(.*)$/.exec(address) ?? [];
  const pieces = piecesOf(path);
  const start = pieces.indexOf(folder);
  return start < 0 ? address : pieces.slice(start).join('/') + query;
}
