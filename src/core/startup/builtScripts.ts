declare global {
  interface ImportMetaEnv {
    /**
     * The build fills in the names of the files with the modules that a page may load. Only the script of a page may use
     * them: in a shared one, each change of a module would change all files.
     */
    MODULE_NAMES?: string;
  }
}

/** All files of the builds lie in here. Their names end in a hash of eight characters, so each belongs to its build. */
const folder = 'fulfilment/module/shared';

const hash = /-[\w-]{8}$/;

let files = new Map<string, string>();
let pageScript = '';

/** Each page that loads modules calls this first, with their names and the address of its own script. */
export function useBuild(names = '', script = ''): void {
  files = new Map(names.split(' ').map((name) => [name.replace(hash, ''), name]));
  pageScript = script;
}

/**
 * Returns the page's own file for a script of the build, whose address stays the same in all builds. Others have none:
 * these are plain scripts, which find what earlier ones have declared. Both may be in the same folder.
 */
export function builtFile(fullAddress: string): string | undefined {
  const root = new URL('.', document.baseURI).href;
  const path = fullAddress.replace(root, '');
  const [, id = ''] = /^(?:fulfilment\/module\/)?([\w-]+)\.js\b/.exec(path) ?? [];
  const file = files.get(id);
  return file && `${root}${folder}/${file}.js`;
}

/**
 * Returns whether the server has another build than this page. It may have removed the files of this one. Its page then
 * names another script, and the browser has that page from now on.
 */
export async function isReplaced(): Promise<boolean> {
  const [, name, ownHash] = /([\w-]+)-([\w-]{8})\.js$/.exec(pageScript) ?? [];
  if (!name) return false;
  const answer = await fetch(location.href, { cache: 'no-cache' }).catch(() => Response.error());
  const [, present] = new RegExp(`/${name}-([\\w-]{8})\\.js`).exec(await answer.text()) ?? [];
  return present !== undefined && present !== ownHash;
}
