import { isArray, isObject } from '#core/values/kinds';
import { readableName } from '../../uploads/readableName';

export interface ShownFile {
  filename: string;
  attachmentRefNumber: string;
  /** Selects the file's icon. It holds only letters and digits, since the name comes from outside. */
  typeClass: string;
}

/** Returns the files that an upload panel shows in view mode. One record counts as a list. */
export const shownFiles = (stored: unknown): ShownFile[] =>
  (isArray(stored) ? stored : [stored]).filter(isObject).map((record) => {
    const filename = readableName(record.filename);
    return {
      filename,
      attachmentRefNumber: String(record.attachmentRefNumber || record.enryptedFileName || ''),
      typeClass: (filename.split('.')[1] ?? '').replace(/[^a-z\d]/gi, ''),
    };
  });
