import { needs } from '../needs';
import { vq } from '../root';
import { joinAddress, stripTrailingSlash } from './join';

declare global {
  interface VqUtil {
    getFWTemplatePath: typeof getFWTemplatePath;
    splitPath: typeof splitPath;
    stripTrailingSlash: typeof stripTrailingSlash;
  }
}

/**
 * Returns the folder of the framework's templates, which a file name can follow. The phone replaces
 * this function.
 */
export const getFWTemplatePath = (prefix?: string | null, suffix?: string | null): string =>
  joinAddress(prefix, needs.preferences.getTemplatesPath(), suffix, '/');

export function splitPath(path: string) {
  const fileName = (path.match(/[\w-]+\.(?:vqtpl|html|txt)\b/gi) ?? []).join(',');
  return {
    fileName,
    extension: fileName.slice(fileName.lastIndexOf('.') + 1),
    basePath: path.replace(fileName, ''),
  };
}

Object.assign(vq.util, { getFWTemplatePath, splitPath, stripTrailingSlash });
