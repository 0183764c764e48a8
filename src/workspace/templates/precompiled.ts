import { joinAddress } from '../../core/paths/join';
import { vq } from '../../core/root';
import { getTemplatePath } from '../../core/values/templateFiles';
import { engine, type Template, templatePartials, templates } from './engine';

export const lastPiece = (path: string): string => path.slice(path.lastIndexOf('/') + 1);
export const withoutExtension = (path: string): string => path.replace(/\.\w+$/, '');

/** Templates are registered by their paths below the template folder of the framework or the marketplace. */
function nameBelowFolder(path: string): string | undefined {
  const own = getTemplatePath();
  const folders = [vq.util.getFWTemplatePath(), own && `${own}/`];
  const folder = folders.find((one) => one && path.includes(one));
  return folder && withoutExtension(path.slice(path.indexOf(folder) + folder.length));
}

function registerPartials(name: string, seen = new Set<string>()): void {
  for (const path of templatePartials[name] ?? []) {
    if (seen.has(path)) continue;
    seen.add(path);
    const partial = nameBelowFolder(path) ?? withoutExtension(lastPiece(path));
    registerPartials(partial, seen);
    engine.registerPartial(path, templates[partial] ?? '');
  }
}

/** The template of the folder, else the one that has just this name. */
export function findPrecompiled(name: string, basePath: string): Template | undefined {
  const inFolder = nameBelowFolder(joinAddress(basePath, name));
  const known = inFolder && templates[inFolder] ? inFolder : name;
  registerPartials(known);
  return templates[known];
}
