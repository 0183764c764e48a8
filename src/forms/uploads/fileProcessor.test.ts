/*
 * Checks how an upload panel accepts, orders and reports its files, without a server or a form.
 * Tables of cases cover the size text, the refusals and the error texts. The other tests take one
 * FileProcessor through adding, settling and following the model, with results built by the real
 * answer readers, so those are checked along with it.
 */
import { expect, test, vi } from 'vitest';
import { VRB } from '#core/texts/resourceBundle';
import { preferences } from '#metadata/preferences/preferences';
import { FileProcessor } from './fileProcessor';
import { readUploadAnswer, unsentOutcome, uploadFailureMessage } from './uploadAnswer';
import { fileRefusal, sizeText, uploadOptions } from './uploadOptions';

vi.spyOn(preferences, 'getMaximumFileSize').mockReturnValue('2');

const fileOf = (name: string) => new File(['paper'], name);
const storedAs = (name: string, reference: string) => ({
  response: {
    FileData: [{ success: 'true', originalFileName: name, enryptedFileName: reference }],
  },
});

// Whole KB decide the unit: 1,049,599 bytes are just under 1025 KB, which floors to 1024 and stays
// in KB, though rounding then prints 1025.00. One byte more makes 1025 whole KB, so MB begin.
test.each([
  [512, '0.50 KB'],
  [1_048_576, '1024.00 KB'],
  [1_049_599, '1025.00 KB'],
  [1_049_600, '1.00 MB'],
])('%i bytes read %s', (bytes, text) => {
  expect(sizeText(bytes)).toBe(text);
});

const limit = 2 * 1024 * 1024;

// Formats are split at the comma alone, so "pdf, jpg" holds " jpg" with a space and refuses a.jpg.
// A name without a dot is its own ending, which lets README match "readme". Empty limits count as
// not given.
test.each<[string, number, Parameters<typeof uploadOptions>[0], string | undefined]>([
  ['Scan.JPG', 1, { uploadFileFormats: 'pdf,jpg' }, undefined],
  ['a.jpg', 1, { uploadFileFormats: 'pdf, jpg' }, 'of this type: pdf, jpg'],
  ['README', 1, { uploadFileFormats: 'pdf', allowedMimeTypes: 'readme' }, undefined],
  ['old.pdf', 1, {}, undefined],
  ['old.pdf', 1, { allowDuplicateFileNames: false }, 'in the list already'],
  ['Old.pdf', 1, { allowDuplicateFileNames: false }, undefined],
  ['Old.pdf', 1, { allowDuplicateFileNames: false, duplicateStrict: true }, 'already'],
  ['b.pdf', limit, {}, undefined],
  ['b.pdf', limit + 1, {}, 'The limit is 2.00 MB'],
  ['b.pdf', limit + 1, { fileSizeMax: -1, uploadCount: 2 }, undefined],
  ['b.pdf', 1, { uploadCount: 1 }, 'The limit is 1'],
  ['b.pdf', 1, { uploadCount: '', fileSizeMax: '' } as object, undefined],
])('%s of %i bytes beside old.pdf, with %j: %s', (name, size, item, refusal) => {
  const found = fileRefusal({ name, size }, ['old.pdf'], uploadOptions(item));
  if (refusal === undefined) expect(found).toBeUndefined();
  else expect(found?.text).toContain(refusal);
});

test('a failed file waits on with its record, until it is sent or chosen again', () => {
  const files = new FileProcessor(uploadOptions({}));
  const old = { filename: 'old.pdf', enryptedFileName: 'AT-1', by: 'another binding' };
  // Only records that are done, or have no state, are taken over, so lost.pdf vanishes here. The
  // extra member of the other one must survive, as its record is written back as it came.
  files.follow([old, { state: 'failed', filename: 'lost.pdf' }]);
  for (const name of ['a.pdf', 'b.pdf']) files.addFile(fileOf(name));
  const [, a, b] = files.items;
  if (!a || !b) throw new Error('The files are missing.');
  // The second file is answered first, so it moves ahead of the first one in the records.
  files.settle(b, readUploadAnswer(storedAs('b.pdf', 'AT-2'), [fileOf('b.pdf')]));
  files.settle(a, unsentOutcome([fileOf('a.pdf')], uploadFailureMessage()));
  const failed = { state: 'failed', filename: 'a.pdf', enryptedFileName: '' };
  const stored = { state: 'done', filename: 'b.pdf', enryptedFileName: 'AT-2', filesize: 5 };
  expect(files.records).toMatchObject([old, stored, failed]);
  expect([files.getUploadQueue(), a.error]).toEqual([[a], uploadFailureMessage()]);

  files.addFile(fileOf('a.pdf'));
  expect(files.existingFileNames).toEqual(['old.pdf', 'b.pdf', 'a.pdf']);
  expect(files.records).toMatchObject([old, stored]);
  // An empty value has no records, so the stored files go and only the waiting one stays.
  files.follow('');
  expect(files.getUploadFileStatus()).toMatchObject([{ state: 'queued', totalCount: 1 }]);
});

test('photos that share one name stay apart, and a new one replaces one that has failed', () => {
  const files = new FileProcessor(uploadOptions({ uploadCount: 2 }));
  const photo = fileOf('image.jpg');
  for (const file of [photo, photo]) files.addFile(file);
  for (const item of files.items)
    files.settle(item, unsentOutcome([photo], uploadFailureMessage()));
  const statesAfterNext = () => {
    expect(files.addFile(photo)).toBeUndefined();
    return files.items.map(({ state }) => state);
  };
  // Each call replaces one failed photo, so the count stays at 2. With none failed, the next photo
  // meets the limit.
  expect([statesAfterNext(), statesAfterNext()]).toEqual([
    ['failed', 'queued'],
    ['queued', 'queued'],
  ]);
  expect(files.addFile(photo)).toMatchObject({ code: 'uploadcount', value: 2 });
});

test.each([
  ['TOO_LARGE', 'The limit is 5 MB'],
  ['File type not supported', 'File type not supported'],
  ['Out of space', 'Out of space'],
  ['FileSizeExceeds', 'is too large. The limit is 5 MB'],
  [undefined, uploadFailureMessage()],
])('the user reads for the error %j: %s', (error, text) => {
  VRB.addBundle(VRB.getFWBundleKey(), { TOO_LARGE: 'The limit is' });
  const files = new FileProcessor(uploadOptions({}));
  files.addFile(fileOf('a.pdf'));
  const [a] = files.items;
  const answer = { response: { FileData: [{ error, size: '5 MB' }] } };
  if (a) files.settle(a, readUploadAnswer(answer, [fileOf('a.pdf')]));
  expect(a?.error).toBe(text);
});
