/** Creates the missing objects along a dotted path, whose first part is a global name. */
export function ns(path: string): object {
  let level = globalThis as Record<string, unknown>;
  for (const name of path.split('.')) {
    level[name] ??= {};
    level = level[name] as Record<string, unknown>;
  }
  return level;
}
