import { isFilePath } from '#core/values/templateFiles';

const written: Record<string, string> = { '&bsol;': '/', '&lt;': '<', '&gt;': '>' };

/** The metadata keeps the characters that markup and addresses share as references. */
export const readTemplateConfig = (config: unknown): string =>
  String(config ?? '').replace(/&(?:bsol|lt|gt);/g, (reference) => written[reference] as string);

export interface TemplatePlace {
  /** The name of a template file, or markup. */
  file: string;
  /** Ends in "/". Empty for markup and for a bare name. */
  basePath: string;
}

/** Where the template of a view is. One view may serve several bindings, each with a folder of its own. */
export function templatePlace(config: unknown, framework: string): TemplatePlace {
  const template = readTemplateConfig(config).replace('{FRAMEWORK}', framework);
  const folderEnd = isFilePath(template) ? template.lastIndexOf('/') + 1 : 0;
  return { file: template.slice(folderEnd), basePath: template.slice(0, folderEnd) };
}
