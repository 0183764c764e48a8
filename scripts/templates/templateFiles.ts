import { existsSync, readdirSync } from 'node:fs';
import path from 'node:path';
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
  /** Where it lies in the package; other templates name it so. */
  packagePath: string;
  file: string;
}

/** The templates of a module, in the order of their names. */
export function templateFiles({ packageFolder, prefixes }: TemplateModule): TemplateFile[] {
  const names = new Map<string, string>();
  for (const folder of Object.keys(prefixes).sort()) {
    for (const file of templatesBelow(folder)) {
      names.set(file, prefixes[folder] + path.basename(file, extension));
    }
  }
  const files = new Map<string, string>();
  for (const [file, name] of names) {
    const other = files.get(name);
    if (other) throw new Error(`${other} and ${file} have the same name.`);
    files.set(name, file);
  }
  return [...files.keys()].sort().map((name) => ({
    name,
    packagePath: `${packageFolder}/${name}${extension}`,
    file: files.get(name) as string,
  }));
}
