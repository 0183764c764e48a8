import { frameworkText } from '#core/texts/frameworkText';
import { format } from '#core/values/format';
import { preferences } from '#metadata/preferences/preferences';

const megabyte = 1024 * 1024;

/**
 * `formats` has file extensions separated by ",", or "*" for any. Without it, no file is accepted.
 */
export function isAcceptedFile(fileName: string, formats?: string): boolean {
  if (!formats) return false;
  const ending = fileName.slice(fileName.lastIndexOf('.') + 1).toLowerCase();
  return formats === '*' || formats.toLowerCase().split(',').includes(ending);
}

export const totalSize = (files: readonly { size: number }[]): number =>
  files.reduce((sum, { size }) => sum + size, 0);

/** Returns the size in bytes. */
export const maximumFileSize = (): number => Number(preferences.getMaximumFileSize()) * megabyte;

/** The limit applies to all files of a request together. */
export const exceedsSizeLimit = (files: readonly { size: number }[]): boolean =>
  totalSize(files) > maximumFileSize();

export const sizeLimitMessage = (): string =>
  format(
    frameworkText('ERR_FILES_TOO_LARGE', 'File size shouldnot exceeded by more than {0}MB'),
    preferences.getMaximumFileSize(),
  );
