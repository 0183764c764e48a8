import { readFile } from 'node:fs/promises';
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

const packageFolder = projectPath('www');

async function readPackageFile(name: string): Promise<Buffer | undefined> {
  const file = path.join(packageFolder, name === '/' ? 'index.html' : name);
  if (!file.startsWith(packageFolder + path.sep)) return undefined;
  return readFile(file).catch(() => undefined);
}

/** Returns the text of a tag in the app's settings file. */
export async function packageSetting(tag: string): Promise<string> {
  const settings = String(await readPackageFile('/Hybrid.xml'));
  return new RegExp(`<${tag}>([^<]*)</${tag}>`).exec(settings)?.[1] ?? '';
}

/** Returns a file of the app's package, or the module with which a feature has replaced it. */
export async function packageFile(
  name: string,
  request: SampleRequest,
  { modules }: Marketplace,
): Promise<Answer | undefined> {
  const moduleId = /^\/fulfilment\/module\/(\w+)\.js$/.exec(name)?.[1] ?? '';
  if (modules.has(moduleId)) return script(modules.get(moduleId) ?? '');
  const body = await readPackageFile(name);
  if (!body) return undefined;
  const type = typeOf(name === '/' ? 'index.html' : name, 'application/octet-stream');
  if (name !== '/Hybrid.xml') return withValidator({ type, body }, request);
  // The app reads the server's addresses from this file.
  return { type, body: body.toString().replaceAll('http://localhost:8080', request.origin) };
}
