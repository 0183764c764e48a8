import { ajax } from '#core/server/ajax';
import { outcomeOfFailure } from '#core/server/outcome';
import { isObject } from '#core/values/kinds';
import {
  readUploadAnswer,
  type UploadAnswer,
  type UploadOutcome,
  unsentOutcome,
} from '#forms/uploads/uploadAnswer';
import { exceedsSizeLimit, sizeLimitMessage } from '#forms/uploads/uploadLimits';
import {
  type EncodedFile,
  plainUploadAddress,
  sealedUploadRequest,
  type UploadSource,
  uploadEndpoint,
} from '#forms/uploads/uploadRequest';
import { systemPreferences } from '#metadata/preferences/preferences';
import { encodeFile } from './encodeFile';
import { upload } from './upload';

type TakeAnswer = (answer?: UploadAnswer) => void;

function sendSealed(
  source: UploadSource,
  files: readonly File[],
  take: TakeAnswer,
  signal?: AbortSignal,
): void {
  const send = (encoded: EncodedFile[]) => {
    if (signal?.aborted) return take();
    let isLost = false;
    ajax({
      ...sealedUploadRequest(source, encoded, source.url),
      timeout: 0,
      signal,
      // The panel itself tells the user of a failure.
      failureMessage: false,
      failure(request) {
        isLost = outcomeOfFailure(request) === 'unknown';
      },
      complete: (answer) => take(isObject(answer) ? answer : { success: false, isLost }),
    });
  };
  Promise.all(files.map(encodeFile)).then(send, () => take());
}

function formDataOf(files: readonly File[], fieldName?: string): FormData {
  const data = new FormData();
  for (const [index, file] of files.entries()) data.append(fieldName || `file${index}`, file);
  return data;
}

const originOf = (address: string): string => new URL(address, document.baseURI).origin;

/** Returns the address of another server that a script has chosen. The pages may have another origin than our own. */
function foreignAddress({ url }: UploadSource): string | undefined {
  const own = [location.origin, originOf(uploadEndpoint())];
  return url && !own.includes(originOf(url)) ? url : undefined;
}

/**
 * Sends files of an upload panel in one request, which is sealed where the installation requires
 * it. Reports exactly once, also for files that are too large or cannot be read, and for a
 * cancelled request. Only an unsealed request reports its progress.
 */
export function sendFiles(
  source: UploadSource,
  files: readonly File[],
  progressBar: Element,
  report: (outcome: UploadOutcome<File>) => void,
  signal?: AbortSignal,
): void {
  const { uploadIsChange } = source.manager;
  const getResponse: TakeAnswer = (answer) => {
    if (answer?.isRefused) return report(unsentOutcome(files, ''));
    const { stored, unsent } = readUploadAnswer(answer, files);
    // The form itself tells the user that a change may have gone through.
    const toldHere = unsent.map((one) =>
      uploadIsChange && one.isLost ? { ...one, message: '', error: undefined } : one,
    );
    report({ stored, unsent: toldHere });
  };
  // Another server must not get the session's token, and could not open a sealed request.
  const foreign = foreignAddress(source);
  const isSealed = !foreign && systemPreferences.isNeedEncryption();
  if (exceedsSizeLimit(files)) report(unsentOutcome(files, sizeLimitMessage()));
  else if (isSealed) sendSealed(source, files, getResponse, signal);
  else
    upload({
      data: formDataOf(files, source.fieldName),
      url: foreign ?? plainUploadAddress(source, source.url),
      progressBar,
      signal,
      getResponse,
    });
}
