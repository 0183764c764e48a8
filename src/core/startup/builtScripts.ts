declare global {
  interface ImportMetaEnv {
    /** The build fills in the names of its scripts that are loaded by their addresses. */
    BUILT_SCRIPTS?: string;
  }
}

const names = import.meta.env.BUILT_SCRIPTS?.split(' ');

/**
 * The build's scripts are modules. All others are plain scripts, which find what earlier ones have
 * declared. Both may be in the same folder.
 */
export function isBuiltScript(fullAddress: string): boolean {
  const path = fullAddress.replace(new URL('.', document.baseURI).href, '');
  const [, name = ''] = /^(?:fulfilment\/module\/)?([\w-]+)\.js\b/.exec(path) ?? [];
  return Boolean(names?.includes(name));
}
