import { isFilePath } from '#core/values/templateFiles';
import type { ViewMetadata } from '#workspace/widgets/viewRecords';

const written: Record<string, string> = { '&bsol;': '/', '&lt;': '<', '&gt;': '>' };

/** The metadata keeps the characters that markup and addresses share as references. */
export const readTemplateConfig = (config: unknown): string =>
  String(config ?? '').replace(/&(?:bsol|lt|gt);/g, (reference) => written[reference] as string);

export interface TemplatePlace {
  /** Is the name of a template file, or markup. */
  file: string;
  /** The path ends in "/". It is empty for markup and for a bare name. */
  basePath: string;
}

/** Returns where the template of a view is. One view may serve several bindings, each with a folder of its own. */
export function templatePlace(config: unknown, framework: string): TemplatePlace {
  const template = readTemplateConfig(config).replace('{FRAMEWORK}', framework);
  const folderEnd = isFilePath(template) ? template.lastIndexOf('/') + 1 : 0;
  return { file: template.slice(folderEnd), basePath: template.slice(0, folderEnd) };
}

export const templateSettings = (view: ViewMetadata, framework: string): TemplatePlace =>
  templatePlace(view.TEMPLATE_CONFIG, framework);

/** The server writes "NONE" where a view has no template. */
export const namesTemplate = ({ TEMPLATE_ID }: ViewMetadata): boolean =>
  Boolean(TEMPLATE_ID) && TEMPLATE_ID !== 'NONE';
