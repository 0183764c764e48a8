import { readFile, stat } from 'node:fs/promises';
import path from 'node:path';
import { projectPath } from '../../project';
import type { Marketplace } from '../marketplace';
import { type Answer, htmlType, script } from './answer';
import type { SampleRequest } from './request';
import { withValidator } from './validator';

const types: Record<string, string> = {
  '.css': 'text/css; charset=utf-8',
  '.html': htmlType,
  '.jpg': 'image/jpeg',
  '.js': 'text/javascript; charset=utf-8',
  '.json': 'application/json',
  '.jsp': htmlType,
  '.map': 'application/json',
  '.png': 'image/png',
  '.svg': 'image/svg+xml',
  '.woff2': 'font/woff2',
  '.xml': 'application/xml',
};

export const typeOf = (name: string, otherwise: string) =>
  types[path.extname(name).toLowerCase()] ?? otherwise;

export interface PackageOptions {
  /** The folder of the package, if that isn't the project's own. */
  packageFolder?: string;
  /** True sends the package as most web servers do, which leave to the browser how long it keeps a file. */
  isPlainFileServer?: boolean;
}

const ownPackage = projectPath('www');

/** Returns the path of a file, unless that lies outside the package. */
function pathOf(name: string, folder = ownPackage): string | undefined {
  const file = path.join(folder, name === '/' ? 'index.html' : name);
  return file.startsWith(folder + path.sep) ? file : undefined;
}

const readPackageFile = async (name: string, folder?: string): Promise<Buffer | undefined> =>
  readFile(pathOf(name, folder) ?? '').catch(() => undefined);

/** The name of a file in this folder changes with what it holds, so the browser never has to ask for it again. */
const buildFolder = /^\/fulfilment\/module\/shared\//;

/** Returns the text of a tag in the app's settings file. */
export async function packageSetting(tag: string): Promise<string> {
  const settings = String(await readPackageFile('/Hybrid.xml'));
  return new RegExp(`<${tag}>([^<]*)</${tag}>`).exec(settings)?.[1] ?? '';
}

/** Returns a file of the app's package, or the module with which a feature has replaced it. */
export async function packageFile(
  name: string,
  request: SampleRequest,
  { modules, options: { packageFolder, isPlainFileServer } }: Marketplace,
): Promise<Answer | undefined> {
  const moduleId = /^\/fulfilment\/module\/(?:own\/)?(\w+)\.js$/.exec(name)?.[1] ?? '';
  if (modules.has(moduleId)) return script(modules.get(moduleId) ?? '');
  const body = await readPackageFile(name, packageFolder);
  if (!body) return undefined;
  const type = typeOf(name === '/' ? 'index.html' : name, 'application/octet-stream');
  // The app reads the server's addresses from this file.
  if (name === '/Hybrid.xml')
    return { type, body: body.toString().replaceAll('http://localhost:8080', request.origin) };
  if (isPlainFileServer) {
    const { mtime } = await stat(pathOf(name, packageFolder) ?? '');
    return { type, body, headers: { 'Last-Modified': mtime.toUTCString() } };
  }
  const keeping = buildFolder.test(name) ? 'max-age=31536000, immutable' : 'no-cache';
  return withValidator({ type, body }, request, keeping);
}
