import { isFilePath } from '#core/values/templateFiles';
import type { ViewMetadata } from '#workspace/widgets/viewRecords';

const written: Record<string, string> = { '&bsol;': '/', '&lt;': '<', '&gt;': '>' };

/**
 * In the metadata, the characters that markup and addresses have in common are character
 * references.
 */
export const readTemplateConfig = (config: unknown): string =>
  String(config ?? '').replace(/&(?:bsol|lt|gt);/g, (reference) => written[reference] as string);

export interface TemplateAddress {
  /** The name of a template file, or markup. */
  file: string;
  /** The path ends in "/". It is empty for markup and for a bare name. */
  basePath: string;
}

/**
 * Returns the address of a view's template. One view may serve several bindings, each with a folder
 * of its own.
 */
export function templateAddress(config: unknown, framework: string): TemplateAddress {
  const template = readTemplateConfig(config).replace('{FRAMEWORK}', framework);
  const folderEnd = isFilePath(template) ? template.lastIndexOf('/') + 1 : 0;
  return { file: template.slice(folderEnd), basePath: template.slice(0, folderEnd) };
}

export const templateSettings = (view: ViewMetadata, framework: string): TemplateAddress =>
  templateAddress(view.TEMPLATE_CONFIG, framework);

/** The server writes "NONE" where a view has no template. */
export const namesTemplate = ({ TEMPLATE_ID }: ViewMetadata): boolean =>
  Boolean(TEMPLATE_ID) && TEMPLATE_ID !== 'NONE';
