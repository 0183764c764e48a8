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
  uploadEndpoint,
} from '#forms/uploads/uploadRequest';
import { encodeFile } from '#kit/document/files/encodeFile';
import { systemPreferences } from '#metadata/preferences/preferences';
import { type RequestOptions, request } from '../../toolkit/requests/request';

interface Sending extends Required<Pick<RequestOptions, 'signal' | 'progress'>> {
  source: UploadSource;
  /** Each holds one file, which is known by the id of its input. */
  inputs: HTMLInputElement[];
  /** The address names neither the form nor its panel. */
  hasPlainAddress: boolean;
  done(outcome: UploadOutcome<File>): void;
}

function decodeAnswer(text: string): UploadAnswer | undefined {
  try {
    return decode(text);
  } catch {
    return undefined;
  }
}

const filesIn = (inputs: HTMLInputElement[]) => inputs.map(({ files }) => files?.[0] as File);

/** Returns the body's fields in the order in which servers have always got them. */
const plainParams = ({ source, inputs, hasPlainAddress }: Sending) => ({
  APC_UPLOAD_PROGRESS: Math.floor(Math.random() * 10 ** 10),
  MAX_FILE_SIZE: maximumFileSize(),
  ...Object.fromEntries(inputs.map((input) => [input.id, input.files?.[0]])),
  __PIGGYBACKREQUEST: 'Y',
  ...(!hasPlainAddress && { 'Form-Id': source.formId, 'Item-Id': source.itemId }),
});

async function requestFor(sending: Sending) {
  const { source, inputs, hasPlainAddress } = sending;
  if (systemPreferences.isNeedEncryption()) {
    return sealedUploadRequest(source, await Promise.all(filesIn(inputs).map(encodeFile)));
  }
  const url = hasPlainAddress ? uploadEndpoint() : plainUploadAddress(source);
  return { url, params: plainParams(sending) };
}

/** Sends files in one request, sealed where the installation asks for it. Calls back once. */
export async function sendFiles(sending: Sending): Promise<void> {
  const { inputs, signal, progress, done } = sending;
  const files = filesIn(inputs);
  const fail = (message: string) => done(unsentOutcome(files, message));
  if (exceedsSizeLimit(files)) return fail(sizeLimitMessage());
  const prepared = await requestFor(sending).catch(() => undefined);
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
      done(readUploadAnswer(decodeAnswer(responseText), files));
    },
    // Whoever listens to all requests has told the user of a good answer that it has not let through.
    callback({ status }) {
      if (!isRead) fail(status >= 200 && status < 300 ? '' : uploadFailureMessage);
    },
  });
}
