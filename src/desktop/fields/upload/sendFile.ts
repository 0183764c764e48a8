import { decode } from '#core/values/encoding';
import {
  readUploadAnswer,
  type UploadAnswer,
  type UploadOutcome,
  unsentOutcome,
  uploadFailureMessage,
} from '#forms/uploads/uploadAnswer';
import { exceedsSizeLimit, maximumFileSize, sizeLimitMessage } from '#forms/uploads/uploadLimits';
import {
  plainUploadAddress,
  sealedUploadRequest,
  type UploadSource,
} from '#forms/uploads/uploadRequest';
import { encodeFile } from '#kit/document/encodeFile';
import { systemPreferences } from '#metadata/preferences/preferences';
import { type RequestOptions, request } from '../../toolkit/requests/request';

interface Sending extends Required<Pick<RequestOptions, 'signal' | 'progress'>> {
  source: UploadSource;
  input: HTMLInputElement;
  done(outcome: UploadOutcome<File>): void;
}

function decodeAnswer(text: string): UploadAnswer | undefined {
  try {
    return decode(text);
  } catch {
    return undefined;
  }
}

/** Returns the body's fields in the order in which servers have always got them. */
function plainParams({ formId, itemId }: UploadSource, input: HTMLInputElement, file: File) {
  return {
    APC_UPLOAD_PROGRESS: Math.floor(Math.random() * 10 ** 10),
    MAX_FILE_SIZE: maximumFileSize(),
    [input.id]: file,
    __PIGGYBACKREQUEST: 'Y',
    'Form-Id': formId,
    'Item-Id': itemId,
  };
}

async function requestFor(source: UploadSource, input: HTMLInputElement, file: File) {
  return systemPreferences.isNeedEncryption()
    ? sealedUploadRequest(source, [await encodeFile(file)])
    : { url: plainUploadAddress(source), params: plainParams(source, input, file) };
}

/** Sends one file in a request of its own, sealed where the installation asks for it. Calls back once. */
export async function sendFile({ source, input, signal, progress, done }: Sending): Promise<void> {
  const file = input.files?.[0] as File;
  const fail = (message: string) => done(unsentOutcome([file], message));
  if (exceedsSizeLimit([file])) return fail(sizeLimitMessage());
  const prepared = await requestFor(source, input, file).catch(() => undefined);
  if (!prepared) return fail(uploadFailureMessage);
  let isRead = false;
  request({
    url: prepared.url,
    // The box of the whole upload covers the page.
    params: { ...prepared.params, IGNORE_MASKING: 'Y' },
    timeout: 0,
    signal,
    progress,
    failureMessage: false,
    success({ responseText }) {
      isRead = true;
      done(readUploadAnswer(decodeAnswer(responseText), [file]));
    },
    // Whoever listens to all requests has told the user of a good answer that it has not let through.
    callback({ status }) {
      if (!isRead) fail(status >= 200 && status < 300 ? '' : uploadFailureMessage);
    },
  });
}
