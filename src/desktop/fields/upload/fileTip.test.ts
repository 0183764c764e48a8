/*
 * Checks the tip and the percentage against bare records that hold just the fields each case
 * needs.
 */
import { expect, test } from 'vitest';
import { fileTip, lineTexts, percentageOf } from './fileTip';

// A state without a text of its own gives an empty tip.
test.each([
  [{ state: 'queued' }, 'a.pdf waits to be uploaded\nClick to remove it'],
  [
    { state: 'uploading', pctComplete: 33.3 },
    'Uploading a.pdf\n33.3% done\nClick to stop the upload',
  ],
  [
    { state: 'failed', error: 'Too large' },
    'a.pdf could not be uploaded\nError: Too large\nClick to remove it',
  ],
  [{ state: 'elsewhere' }, ''],
])('the tip of a file that is %o', (values, tip) => {
  expect(fileTip({ fileName: 'a.pdf', ...values }, lineTexts())).toBe(tip);
});

// One of three bytes is 333.33 per mille, rounded to 333 and returned as 33.3; a total of 0
// divides by 1 instead.
test.each([
  [{ state: 'uploading', bytesUploaded: 1, bytesTotal: 3 }, 33.3],
  [{ state: 'uploading', bytesTotal: 0 }, 0],
  [{ state: 'done' }, 100],
  [{ state: 'stopped', bytesUploaded: 1, bytesTotal: 3 }, 0],
])('of a file that is %o, %i per cent have gone out', (values, percentage) => {
  expect(percentageOf(values)).toBe(percentage);
});
