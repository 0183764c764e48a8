/*
 * Drives the phone's upload panel from the adding of files to their records in the model, with the
 * test market answering the requests. A file first waits in the list, is then sent, and its record
 * reaches the model once no refused file is left. The open helper returns short actions (add,
 * upload) and readings (listed, inModel, signs) that the tests combine. Sealed and plain uploads
 * run through the same steps but differ in how the files travel and in what the panel shows
 * meanwhile.
 */
import { beforeEach, expect, onTestFinished, test, vi } from 'vitest';
import { page } from 'vitest/browser';
import { VFEC } from '#forms/formEvents';
import type { FormConfig } from '#forms/manager/formManager';
import type { FileRecord } from '#forms/uploads/uploadAnswer';
import type { FileUploadPanel } from '#phone/fields/upload/fileUploadPanel';
import { item, mandatory, rows } from '#server/builders/forms';
import { answerDialog, dialogTexts, usePlainDialogs } from '../forms/plainDialogs';
import { sealRequests } from '../suites/forms/sealRequests';
import { formOf, openFirst } from './fixtures';

const pfus = { path: '/fulfilment/pfus' };
const papers = mandatory('PAPERS', 'UPLOADPANEL', { uploadFileFormats: 'PDF,jpg' });
/**
 * Each file holds the five bytes of 'paper', which the size totals below count on.
 */
const filesOf = (...names: string[]) => names.map((name) => new File(['paper'], name));
/**
 * Gives undefined while the model has no value for the panel, so a test can tell that from an
 * empty list.
 */
const namesIn = (records: unknown) => (records as FileRecord[])?.map((one) => one.filename);
const tapRemove = (name: string) => page.getByRole('button', { name: `Remove ${name}` }).click();

async function open(forms = [formOf([papers])], config?: FormConfig, encryption = false) {
  if (encryption) sealRequests();
  const opened = await openFirst(forms, config, { encryption });
  const { manager, all, one, field } = opened;
  const [done, failed] = [vi.fn(), vi.fn()];
  return {
    ...opened,
    done,
    failed,
    panel: () => manager.findField('PAPERS') as FileUploadPanel,
    add: (...names: string[]) => field('PAPERS').addFiles(...filesOf(...names)),
    upload: () => manager.uploadFile('state', done, failed),
    listed: () => all('[data-item-id="vq-fileList"] > *').map((row) => row.textContent),
    inModel: () => namesIn(manager.model.getValue('PAPERS')),
    /** Returns the signs that show a running upload. */
    signs: () =>
      Object.entries({ bar: '.progress', loading: '.vq-upload__loading' }).flatMap(
        ([name, selector]) => (one(selector).checkVisibility() ? name : []),
      ),
  };
}

beforeEach(usePlainDialogs);

test.each([
  ['plain', false],
  ['sealed', true],
])('a form goes on after a %s upload only when no file is refused', async (_way, isSealed) => {
  // KEY is a password field, put here to show that its value is left out of the form data that
  // travels with the files.
  const form = formOf([item('KEY', 'PASSWORD'), item('CITY', 'TEXT'), papers]);
  const stage = await open([form], { modelData: { KEY: 's3cret', CITY: 'Pune' } }, isSealed);
  const { market, field, add, upload, listed, inModel, signs, done, failed, panel } = stage;
  // A png is not among the formats PDF,jpg, and an empty file is refused as well, so neither
  // reaches the list. The extension is compared without regard to case: virus.Pdf passes here and
  // is refused later, by the answer to the upload.
  await add('scan.png');
  await answerDialog('File type not supported');
  await field('PAPERS').addFiles(new File([], 'empty.pdf'));
  await answerDialog('The file is empty. Choose another one.');
  expect(listed()).toEqual([]);
  await add('a.pdf', 'virus.Pdf');
  expect([listed(), panel().tot_fileSize]).toEqual([['a.pdf', 'virus.Pdf'], 10]);

  // Holding the first answer keeps the upload running long enough to read its signs. The second
  // upload, further down, is not held.
  const release = await market.hold(pfus, { times: 1 });
  upload();
  const [sent] = await market.untilRequested(pfus);
  expect(signs()).toEqual([isSealed ? 'loading' : 'bar']);
  await release();
  await vi.waitFor(() => expect(failed).toHaveBeenCalledOnce());
  // A sealed upload has taken its sign away by now, while a plain one keeps its bar until the
  // dialog is answered.
  expect(signs()).toEqual(isSealed ? [] : ['bar']);
  expect(await answerDialog('File type not supported')).toBe('Warning');
  // One refused file holds back the whole result: a.pdf is marked as uploaded, but its record is
  // not in the model yet.
  expect([listed(), inModel()]).toEqual([['a.pdfUploaded', 'virus.Pdf'], undefined]);
  // Of the 10 bytes, the 5 of a.pdf no longer count, because only virus.Pdf is still waiting.
  expect([signs(), panel().tot_fileSize]).toEqual([[], 5]);
  expect(done).not.toHaveBeenCalled();
  // A sealed request carries both files encoded inside one JSON field; a plain one sends them as
  // files.
  const encoded = JSON.parse(sent?.fields.ENCYPTED_FILE_CONTENT ?? '{}').BASE64FILEDATA;
  expect(isSealed ? encoded : sent?.files).toHaveLength(2);
  expect(sent?.fields['Form-MetaData']).toBe('{"CITY":"Pune"}');
  expect(JSON.stringify(sent)).not.toContain('s3cret');

  // Taking away the refused file lets the record of a.pdf into the model without another upload.
  await tapRemove('virus.Pdf');
  expect(inModel()).toEqual(['a.pdf']);
  await add('c.pdf');
  upload();
  await vi.waitFor(() => expect(done).toHaveBeenCalledOnce());
  // Only the sealed way reports success in a dialog. It has to be answered first, or the check for
  // open dialogs would find it.
  if (isSealed) await answerDialog('Files has been Uploaded successfully');
  expect([dialogTexts(), inModel()]).toEqual([[], ['a.pdf', 'c.pdf']]);
  expect([listed(), signs()]).toEqual([['a.pdfUploaded', 'c.pdfUploaded'], []]);
  expect(panel().getScreenViewData()).toBe('a.pdf, c.pdf');
});

test('a file that cannot be read fails a sealed upload, and waits on', async () => {
  const opened = await open(undefined, undefined, true);
  const { market, add, upload, listed, signs, done, failed } = opened;
  await add('a.pdf');
  const read = vi.spyOn(FileReader.prototype, 'readAsDataURL');
  onTestFinished(() => read.mockRestore());
  // An ordinary function is needed, not an arrow, so that the error event is raised on the very
  // reader that was asked to read.
  read.mockImplementation(function (this: FileReader) {
    this.dispatchEvent(new ProgressEvent('error'));
  });
  upload();
  await answerDialog('Exception occured while uploading the file', 'Cancel');
  // Reading fails before anything is sent, so there is no request and the file stays in the list,
  // without the Uploaded mark.
  expect([listed(), await market.requests(pfus), done.mock.calls]).toEqual([['a.pdf'], [], []]);
  expect([failed.mock.calls.length, signs()]).toEqual([1, []]);
});

test('a panel with a stored file takes no mark, and one that is drawn anew stays locked', async () => {
  const stored = { filename: 'old.pdf', enryptedFileName: 'AT-7' };
  const opened = await open(undefined, { modelData: { PAPERS: [stored] } });
  const { manager, field, all, one, add, panel } = opened;
  // The mandatory panel already holds a stored file, so even an explicit mark leaves no message.
  manager.markInvalid('PAPERS', 'Wrong.');
  expect([all('[data-item-data="AT-7"]').length, field('PAPERS').messages()]).toEqual([1, []]);

  await add('a.pdf');
  manager.setReadOnlyFields(['PAPERS'], true);
  // Drawing the panel again must not bring back a remove button that can be used.
  panel().reRender();
  expect(one('.vq-fileRemove')).toBeDisabled();
});

test('business code hears of the files, and removes them by their keys', async () => {
  const { manager, add, listed, panel, all } = await open();
  const heard: string[] = [];
  let allowsClearing = false;
  for (const name of [
    'BEFORE_FILE_ADD',
    'FILE_ADD',
    'BEFORE_FILE_REMOVE',
    'FILE_REMOVE',
    'BEFORE_QUEUE_CLEAR',
    'QUEUE_CLEAR',
  ] as const) {
    manager.registerHandler(VFEC[name], 'PAPERS', (_form, _event, _id, ...given) => {
      // The last argument is dropped; what remains is the file name, where there is one, and the
      // number of files. That number is taken at the moment of the event: 0 before the first file
      // is added, 1 after it.
      heard.push([name, ...given.slice(0, -1)].join(' '));
      return name !== 'BEFORE_QUEUE_CLEAR' || allowsClearing;
    });
  }
  await add('a.pdf');
  await tapRemove('a.pdf');
  expect(heard.splice(0)).toEqual([
    'BEFORE_FILE_ADD a.pdf 0',
    'FILE_ADD a.pdf 1',
    'BEFORE_FILE_REMOVE a.pdf 1',
    'FILE_REMOVE a.pdf 0',
  ]);

  await add('a.pdf', 'b.jpg');
  heard.length = 0;
  const [first] = panel().uploadReady();
  expect(panel().uploadReady()).toEqual(all('[data-item-id="vq-uploadForm"] .files_Ready'));
  expect(first?.files?.[0]?.name).toBe('a.pdf');
  // The name of a file's input serves as its key. With a key just that file goes, and none of the
  // recorded events is raised. Without keys the whole queue is to be cleared, which the handler
  // can refuse by returning false.
  panel().removeFiles(true, [first?.name ?? '']);
  panel().removeFiles(true);
  expect(listed()).toEqual(['b.jpg']);
  allowsClearing = true;
  panel().removeFiles(true);
  expect(listed()).toEqual([]);
  expect(heard).toEqual(['BEFORE_QUEUE_CLEAR 1', 'BEFORE_QUEUE_CLEAR 1', 'QUEUE_CLEAR 0']);
});

test('a handler that empties the queue before the upload stops it', async () => {
  const { manager, market, add, upload, panel, done, failed } = await open();
  // The queue holds a file when the upload begins and is empty once this handler has run. The
  // caller must still hear of the end, through failed and without a dialog.
  manager.registerHandler(VFEC.BEFORE_UPLOAD, 'PAPERS', () => panel().removeFiles());
  await add('a.pdf');
  upload();
  await market.untilAnswered();
  expect([await market.requests(pfus), done.mock.calls, dialogTexts()]).toEqual([[], [], []]);
  expect(failed).toHaveBeenCalledOnce();
});

test("a script that sends a panel by itself gets the server's entries", async () => {
  const { add, panel } = await open();
  await add('a.pdf');
  const report = vi.fn();
  // Goes past the manager's uploadFile, so the callback gets the answer itself and not just word
  // of success or failure.
  panel().uploadFiles(report);
  await vi.waitFor(() => expect(report).toHaveBeenCalledOnce());
  expect(report.mock.calls[0]?.[0].FileData).toMatchObject([{ originalFileName: 'a.pdf' }]);
});

test("a row's waiting files outlast a load of other data", async () => {
  const row = formOf([papers]);
  const { manager, add, listed } = await open([formOf([item('CITY', 'TEXT'), rows(row, 1)]), row]);
  await add('a.pdf');
  // The file has not been sent and waits in the panel alone, so loading the model data again must
  // not clear the row's list.
  manager.model.applyModelData({ ...manager.getModelData(), CITY: 'Pune' });
  expect(listed()).toEqual(['a.pdf']);
});
