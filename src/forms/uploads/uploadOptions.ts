import { frameworkText } from '#core/texts/frameworkText';
import { isEmpty } from '#core/values/kinds';
import { isAcceptedFile, maximumFileSize } from './uploadLimits';

/** An item may get these from its metadata or from business code. */
export interface UploadOptions {
  /** File extensions separated by ",", or "*" for any. */
  allowedMimeTypes: string;
  allowDuplicateFileNames: boolean;
  /** Names that differ only in upper and lower case count as the same. */
  duplicateStrict: boolean;
  /** In bytes. For no limit, this and the next one are -1. */
  fileSizeMax: number;
  uploadCount: number;
  /** The user can choose several files at once. */
  multiple: boolean;
  /** The user reads why a file is not accepted, in an element of this class. */
  displayError: boolean;
  errorClass?: string;
  /** Each file has a button that removes it, and not only one that has failed. */
  displayCancel: boolean;
  /** Each picture has a small preview. */
  displayPreview: boolean;
  /** The sources that the phone offers. Without any, it offers the usual ones. */
  sourceType: string[];
  /** These replace the usual reasons why a file is not accepted. */
  extensionErrorLabel?: string;
  duplicateErrorLabel?: string;
  errorSizeLabel?: string;
  uploadCountErrorLabel?: string;
}

/** The reason why a file is not accepted. */
export interface FileRefusal {
  /** Business code knows the reason by this. */
  code: 'fileMimeMismatch' | 'fileduplicate' | 'filesizeexceed' | 'uploadcount';
  /** The limit, or the name that is taken. */
  value: unknown;
  /** For the user, to be shown after the file's name. */
  text: string;
}

/** If the server sets no limit, it sends an empty text. */
const limitOf = (given: unknown, usual: number): number => (isEmpty(given) ? usual : Number(given));

export interface ItemFormats {
  allowedMimeTypes?: string;
  uploadFileFormats?: string;
}

/** Returns the file extensions that an item accepts. An item that names none accepts all. */
export const acceptedFormats = ({ allowedMimeTypes, uploadFileFormats }: ItemFormats): string =>
  allowedMimeTypes || uploadFileFormats || '*';

export const uploadOptions = (item: Partial<UploadOptions> & ItemFormats): UploadOptions => ({
  allowedMimeTypes: acceptedFormats(item),
  allowDuplicateFileNames: item.allowDuplicateFileNames ?? true,
  duplicateStrict: item.duplicateStrict ?? false,
  fileSizeMax: limitOf(item.fileSizeMax, maximumFileSize()),
  uploadCount: limitOf(item.uploadCount, -1),
  multiple: item.multiple ?? true,
  displayError: item.displayError ?? true,
  errorClass: item.errorClass,
  displayCancel: item.displayCancel ?? true,
  displayPreview: item.displayPreview ?? false,
  sourceType: [...(item.sourceType ?? [])],
  extensionErrorLabel: item.extensionErrorLabel,
  duplicateErrorLabel: item.duplicateErrorLabel,
  errorSizeLabel: item.errorSizeLabel,
  uploadCountErrorLabel: item.uploadCountErrorLabel,
});

const bytesInUnit = 1024;

/** The size is given in KB up to 1024 whole KB. */
export function sizeText(bytes: number): string {
  const kilobytes = bytes / bytesInUnit;
  return Math.floor(kilobytes) > bytesInUnit
    ? `${(kilobytes / bytesInUnit).toFixed(2)} MB`
    : `${kilobytes.toFixed(2)} KB`;
}

const refusal = (code: FileRefusal['code'], value: unknown, label: string): FileRefusal => ({
  code,
  value,
  text: `${label} ${value}`,
});

/** Stands between the name of a file and the limit. */
export const tooLargeText = (): string =>
  frameworkText('ERR_FILE_SIZE', 'is too large. The limit is');

const isLimited = (limit: number) => limit !== -1;

function isAmong(name: string, names: readonly string[], isStrict: boolean): boolean {
  const plain = (text: string) => (isStrict ? text.toLowerCase() : text);
  return names.some((one) => plain(one) === plain(name));
}

/** Returns the reason why the panel cannot accept a file in addition to these. */
export function fileRefusal(
  { name, size }: { name: string; size: number },
  names: readonly string[],
  options: UploadOptions,
): FileRefusal | undefined {
  const { allowedMimeTypes, allowDuplicateFileNames, duplicateStrict } = options;
  const { fileSizeMax, uploadCount } = options;
  if (!isAcceptedFile(name, allowedMimeTypes)) {
    const label =
      options.extensionErrorLabel ??
      frameworkText('ERR_FILE_TYPE', 'is not accepted. Choose a file of this type:');
    return refusal('fileMimeMismatch', allowedMimeTypes, label);
  }
  if (!allowDuplicateFileNames && isAmong(name, names, duplicateStrict)) {
    const text =
      options.duplicateErrorLabel ?? frameworkText('ERR_FILE_DUPLICATE', 'is in the list already.');
    return { code: 'fileduplicate', value: name, text };
  }
  if (isLimited(fileSizeMax) && size > fileSizeMax) {
    const label = options.errorSizeLabel ?? tooLargeText();
    return refusal('filesizeexceed', sizeText(fileSizeMax), label);
  }
  if (isLimited(uploadCount) && names.length >= uploadCount) {
    const label =
      options.uploadCountErrorLabel ??
      frameworkText('ERR_FILE_COUNT', 'is one too many. The limit is');
    return refusal('uploadcount', uploadCount, label);
  }
  return undefined;
}
