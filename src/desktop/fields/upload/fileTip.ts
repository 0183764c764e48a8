import { frameworkText } from '#core/texts/frameworkText';
import { format } from '#core/values/format';
import type { FileState } from './fileQueue';

/** Business code may give others. "{0}" stands for the name of the file. */
export const lineTexts = () => ({
  fileQueuedText: frameworkText('MSG_FILE_WAITS', '{0} waits to be uploaded'),
  fileUploadingText: frameworkText('MSG_FILE_UPLOADING', 'Uploading {0}'),
  fileDoneText: frameworkText('MSG_FILE_UPLOADED', '{0} has been uploaded'),
  fileFailedText: frameworkText('MSG_FILE_FAILED', '{0} could not be uploaded'),
  fileStoppedText: frameworkText('MSG_FILE_STOPPED', 'The upload of {0} was stopped'),
  clickRemoveText: frameworkText('MSG_CLICK_TO_REMOVE', 'Click to remove it'),
  clickStopText: frameworkText('MSG_CLICK_TO_STOP', 'Click to stop the upload'),
  errorText: frameworkText('LBL_ERROR', 'Error'),
});

export type LineTexts = ReturnType<typeof lineTexts>;

const stateTexts: Record<FileState, keyof LineTexts> = {
  queued: 'fileQueuedText',
  uploading: 'fileUploadingText',
  done: 'fileDoneText',
  failed: 'fileFailedText',
  stopped: 'fileStoppedText',
};

/** Says what has become of a file, and what a click on its icon does. */
export function fileTip(
  { state, fileName, pctComplete = 0, error }: Record<string, unknown>,
  texts: LineTexts,
): string {
  const text = stateTexts[state as FileState];
  if (!text) return '';
  const lines = [format(texts[text], fileName)];
  if (state === 'uploading')
    lines.push(format(frameworkText('MSG_PERCENT_DONE', '{0}% done'), pctComplete));
  if (state === 'failed') lines.push(`${texts.errorText}: ${error}`);
  lines.push(state === 'uploading' ? texts.clickStopText : texts.clickRemoveText);
  return lines.join('\n');
}

/** Returns how much of a file has gone out, in per cent with one decimal. */
export function percentageOf({ state, bytesUploaded, bytesTotal }: Record<string, unknown>) {
  if (state !== 'uploading') return state === 'done' ? 100 : 0;
  return Math.round((1000 * (Number(bytesUploaded) || 0)) / (Number(bytesTotal) || 1)) / 10;
}
