import { ownGlobal } from './ownGlobal';

type Names = Record<string, unknown>;

/** Creates the missing objects along a dotted path, whose first part is a global name. */
export function ns(path: string): object {
  const [first = '', ...rest] = path.split('.');
  if (!ownGlobal(first)) Object.assign(globalThis, { [first]: {} });
  let level = ownGlobal(first) as Names;
  for (const name of rest) {
    level[name] ??= {};
    level = level[name] as Names;
  }
  return level;
}
