/*
 * Finds the templates below a module's folders and gives each one its name for callers. The
 * folders are read first, into a map from file to prefix. The names are then built from that map,
 * with a second entry for the same file if `phoneNames` knows its base name.
 */
import { existsSync, readdirSync } from 'node:fs';
import path from 'node:path';
import { phoneNames, type ScreenSize } from './screenSizes.ts';
import type { TemplateModule } from './templateModules.ts';

const extension = '.vqtpl';

const templatesBelow = (folder: string): string[] =>
  existsSync(folder)
    ? readdirSync(folder, { recursive: true, encoding: 'utf8' })
        .filter((file) => file.endsWith(extension))
        .map((file) => path.resolve(folder, file))
    : [];

export interface TemplateFile {
  name: string;
  /** The path in the package, which other templates use as its name. */
  packagePath: string;
  file: string;
  size: ScreenSize;
  partsFolder?: string;
}

/** The templates of a module, in the order of their names. */
export function templateFiles(module: TemplateModule): TemplateFile[] {
  const { packageFolder, prefixes, partsFolder } = module;
  const prefixOf = new Map<string, string>();
  // In sorted order a folder comes before its subfolders, so the inner prefix overwrites the outer
  // one. A file in 'src/phone/fields' first gets '' from 'src/phone' and then 'fdf/'.
  for (const folder of Object.keys(prefixes).sort()) {
    for (const file of templatesBelow(folder)) prefixOf.set(file, prefixes[folder] ?? '');
  }
  const files = new Map<string, TemplateFile>();
  const add = (name: string, file: string, size: ScreenSize) => {
    const other = files.get(name);
    // Without this check, `set` would silently replace the first file by the second.
    if (other) throw new Error(`${other.file} and ${file} have the same name.`);
    const packagePath = `${packageFolder}/${name}${extension}`;
    files.set(name, { name, packagePath, file, size, partsFolder });
  };
  for (const [file, prefix] of prefixOf) {
    const name = path.basename(file, extension);
    const phoneName = phoneNames[name];
    add(prefix + name, file, 'desktop');
    if (phoneName) add(prefix + phoneName, file, 'phone');
  }
  return [...files.keys()].sort().map((name) => files.get(name) as TemplateFile);
}
