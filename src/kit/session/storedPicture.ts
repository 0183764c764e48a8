import { plainText } from '#core/dialogs/plainText';
import { LOGGER } from '#core/log/logger';
import { frameworkText } from '#core/texts/frameworkText';
import { decode } from '#core/values/encoding';

export interface StoreAnswer {
  /** "true" when the picture was stored. */
  success?: string;
  data?: { response?: string };
}

/** Stands for the answer that did not come. */
export function notStored(error: unknown): StoreAnswer {
  LOGGER.error(error);
  return { success: 'false', data: { response: frameworkText('SYSERROR') } };
}

function decodePage(text: string): StoreAnswer {
  try {
    return decode(text);
  } catch {
    return decode(plainText(text));
  }
}

/** Reads the servlet's answer to an upload. It may also be a page whose body is the data. */
export function readStoreAnswer(text: string): StoreAnswer {
  try {
    return decodePage(text);
  } catch (error) {
    return notStored(error);
  }
}
