import type { RequestParams } from '#core/server/requestConfig';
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
import { encodeFile } from '#kit/files/encodeFile';
import { systemPreferences } from '#metadata/preferences/preferences';
import { isOwnAddress } from '../../browserWindows/pageAddress';
import { type RequestOptions, request } from '../../toolkit/requests/request';

/** What a script that sends files by itself may set. */
export interface OwnRequest {
  /** The address that takes the files. Without one, that of the server's uploads does. */
  url?: string;
  path?: string;
  /** Further fields of the request. */
  baseParams?: RequestParams;
  /** In bytes. */
  maxFileSize?: number;
  /** The name of a second field with the number by which the server knows the upload. */
  progressIdName?: string;
  /** The message about an answer that can't be read. */
  jsonErrorText?: string;
}

interface Sending extends Required<Pick<RequestOptions, 'signal' | 'progress'>> {
  source: UploadSource;
  own: OwnRequest;
  /** The number by which the server knows the upload, if it is asked for the progress. */
  progressId: number;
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

const ownFields = ({ path, baseParams }: OwnRequest) => ({ ...(path && { path }), ...baseParams });

/** Returns the body's fields in the order in which servers have always got them. */
const plainParams = ({ source, own, progressId, inputs, hasPlainAddress }: Sending) => ({
  APC_UPLOAD_PROGRESS: progressId,
  ...(own.progressIdName && { [own.progressIdName]: progressId }),
  MAX_FILE_SIZE: own.maxFileSize ?? maximumFileSize(),
  ...Object.fromEntries(inputs.map((input) => [input.id, input.files?.[0]])),
  ...ownFields(own),
  __PIGGYBACKREQUEST: 'Y',
  ...(!hasPlainAddress && { 'Form-Id': source.formId, 'Item-Id': source.itemId }),
});

async function requestFor(sending: Sending) {
  const { source, own, inputs, hasPlainAddress } = sending;
  const endpoint = own.url || uploadEndpoint();
  if (systemPreferences.isNeedEncryption()) {
    const files = await Promise.all(filesIn(inputs).map(encodeFile));
    const { url, params } = sealedUploadRequest(source, files, endpoint);
    return { url, params: { ...ownFields(own), ...params } };
  }
  // Only our own server may get the session's token.
  const isPlain = hasPlainAddress || !isOwnAddress(endpoint);
  return {
    url: isPlain ? endpoint : plainUploadAddress(source, endpoint),
    params: plainParams(sending),
  };
}

/** Sends files in one request, sealed where the installation asks for it. Calls back once. */
export async function sendFiles(sending: Sending): Promise<void> {
  const { inputs, own, signal, progress, done } = sending;
  const files = filesIn(inputs);
  const fail = (message: string) => done(unsentOutcome(files, message));
  if (exceedsSizeLimit(files)) return fail(sizeLimitMessage());
  const prepared = await requestFor(sending).catch(() => undefined);
  if (!prepared) return fail(uploadFailureMessage());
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
      const answer = decodeAnswer(responseText);
      if (!answer && own.jsonErrorText) fail(own.jsonErrorText);
      else done(readUploadAnswer(answer, files));
    },
    // Whoever listens to all requests has told the user of a good answer that it has not let through.
    callback({ status }) {
      if (!isRead) fail(status >= 200 && status < 300 ? '' : uploadFailureMessage());
    },
  });
}
