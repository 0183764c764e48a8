import { needs } from '../needs';
import { stripTrailingSlash } from '../paths/join';
import { vq } from '../root';
import { isArray, isString } from './kinds';

declare global {
  interface VqUtil {
    getTemplatePath: typeof getTemplatePath;
    isFilePath: typeof isFilePath;
  }
}

/** Returns the folder of the marketplace's own templates. */
export const getTemplatePath = (): string =>
  stripTrailingSlash(needs.preferences.getIMPL_TEMPLATE_PATH() ?? '');

/**
 * Returns whether the value is the name of a template file or a list of such names, and not the
 * text of a template.
 */
export const isFilePath = (value: unknown): boolean =>
  isArray(value)
    ? value.length > 0 && value.every(isFilePath)
    : isString(value) && /^[^<]*\.(vqtpl|html|txt|hbs|handlebars)$/i.test(value);

vq.util.getTemplatePath = getTemplatePath;
vq.util.isFilePath = isFilePath;
