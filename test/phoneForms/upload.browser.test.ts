import '#core/server/encryption/encryptionHandler';
import { describe, expect, onTestFinished, test, vi } from 'vitest';
import { page, userEvent } from 'vitest/browser';
import { vq } from '#core/root';
import { VFEC } from '#forms/formEvents';
import type { FormConfig } from '#forms/manager/formManager';
import type { FileRecord } from '#forms/uploads/uploadAnswer';
import { preferences } from '#metadata/preferences/preferences';
import type { FileUploadPanel } from '#phone/fields/upload/fileUploadPanel';
import { group, item, mandatory, rows, subForm } from '#server/builders/forms';
import { answerDialog, dialogTexts } from '../forms/plainDialogs';
import { formOf, openFirst } from './fixtures';

const pfus = { path: '/fulfilment/pfus' };
const papers = mandatory('PAPERS', 'UPLOADPANEL', { uploadFileFormats: 'PDF,jpg' });
const filesOf = (...names: string[]) => names.map((name) => new File(['paper'], name));
const namesIn = (records: unknown) => (records as FileRecord[])?.map((one) => one.filename);
const tapRemove = (name: string) => page.getByRole('button', { name: `Remove ${name}` }).click();

async function open(forms = [formOf([papers])], config?: FormConfig, encryption = false) {
  vq.encryptHandler = new vq.security.EncryptionHandler();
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
    showsBar: () => one('.progress').checkVisibility(),
  };
}

describe.each([
  ['plain', false],
  ['sealed', true],
])('a %s upload', (_way, isSealed) => {
  async function expectSuccess(done: () => void) {
    await vi.waitFor(() => expect(done).toHaveBeenCalledOnce());
    if (isSealed) await answerDialog('Files has been Uploaded successfully');
    expect(dialogTexts()).toEqual([]);
  }

  test('goes on only when no file is refused', async () => {
    const form = formOf([item('KEY', 'PASSWORD'), item('CITY', 'TEXT'), papers]);
    const stage = await open([form], { modelData: { KEY: 's3cret', CITY: 'Pune' } }, isSealed);
    const { market, add, upload, listed, inModel, showsBar, done, failed, panel } = stage;
    await add('scan.png');
    await answerDialog('File type not supported');
    expect(listed()).toEqual([]);
    await add('a.pdf', 'virus.Pdf');
    expect([listed(), panel().tot_fileSize]).toEqual([['a.pdf', 'virus.Pdf'], 10]);

    upload();
    await vi.waitFor(() => expect(failed).toHaveBeenCalledOnce());
    expect(showsBar()).toBe(!isSealed);
    expect(await answerDialog('File type not supported')).toBe('Warning');
    expect([listed(), inModel()]).toEqual([['a.pdfUploaded', 'virus.Pdf'], undefined]);
    expect([showsBar(), panel().tot_fileSize]).toEqual([false, 5]);
    expect(done).not.toHaveBeenCalled();
    const [sent] = await market.untilRequested(pfus);
    const encoded = JSON.parse(sent?.fields.ENCYPTED_FILE_CONTENT ?? '{}').BASE64FILEDATA;
    expect(isSealed ? encoded : sent?.files).toHaveLength(2);
    expect(sent?.fields['Form-MetaData']).toBe('{"CITY":"Pune"}');
    expect(JSON.stringify(sent)).not.toContain('s3cret');

    await tapRemove('virus.Pdf');
    expect(inModel()).toEqual(['a.pdf']);
    await add('c.pdf');
    upload();
    await expectSuccess(done);
    expect(inModel()).toEqual(['a.pdf', 'c.pdf']);
    expect([listed(), showsBar()]).toEqual([['a.pdfUploaded', 'c.pdfUploaded'], false]);
    expect(panel().getScreenViewData()).toBe('a.pdf, c.pdf');
  });

  test('keeps its files over too small a limit and a failed request', async () => {
    const stage = await open(undefined, undefined, isSealed);
    const { market, add, upload, listed, inModel, showsBar, done, one } = stage;
    await add('a.pdf');
    const limit = vi.spyOn(preferences, 'getMaximumFileSize').mockReturnValue(0);
    upload();
    await answerDialog('File size shouldnot exceeded by more than 0MB');
    limit.mockRestore();

    const release = await market.hold(pfus, { status: 500, times: 1 });
    upload();
    await market.untilRequested(pfus);
    const isLoading = () => one('.vq-upload__loading').checkVisibility();
    expect([showsBar(), isLoading()]).toEqual([!isSealed, isSealed]);
    await release();
    await answerDialog('Exception occured while uploading the file', 'Cancel');
    expect([listed(), showsBar(), isLoading()]).toEqual([['a.pdf'], false, false]);
    expect(done).not.toHaveBeenCalled();

    upload();
    await expectSuccess(done);
    expect(inModel()).toEqual(['a.pdf']);
  });
});

test('a file that cannot be read fails a sealed upload, and waits on', async () => {
  const { market, add, upload, listed, done, failed } = await open(undefined, undefined, true);
  await add('a.pdf');
  const read = vi.spyOn(FileReader.prototype, 'readAsDataURL');
  onTestFinished(() => read.mockRestore());
  read.mockImplementation(function (this: FileReader) {
    this.dispatchEvent(new ProgressEvent('error'));
  });
  upload();
  await answerDialog('Exception occured while uploading the file');
  expect([listed(), await market.requests(pfus), done.mock.calls]).toEqual([['a.pdf'], [], []]);
  expect(failed).toHaveBeenCalledOnce();
});

test('a mandatory panel needs a waiting or a stored file', async () => {
  const { manager, field, add, all } = await open();
  expect(manager.isFormValid()).toBe(false);
  expect(field('PAPERS').control()).toHaveAccessibleDescription(/PAPERS/i);
  await add('a.pdf');
  expect([field('PAPERS').messages(), manager.isFormValid()]).toEqual([[], true]);
  manager.clearValues(['PAPERS']);
  expect([field('PAPERS').shown(), manager.isFormValid()]).toEqual(['', false]);

  manager.model.setValue('PAPERS', [{ filename: 'old.pdf', enryptedFileName: 'AT-7' }]);
  expect([all('[data-item-data="AT-7"]').length, manager.isFormValid()]).toEqual([1, true]);
  manager.markInvalid('PAPERS', 'Wrong.');
  expect(field('PAPERS').messages()).toEqual([]);
  manager.resetUploadPanel();
  expect([field('PAPERS').shown(), manager.isFormValid()]).toEqual(['', false]);
});

test('the button opens the chooser, and a locked panel neither adds nor removes', async () => {
  const { manager, add, one, listed, panel } = await open();
  const opened = vi.fn((event: Event) => event.preventDefault());
  const tapAdd = () => page.getByRole('button', { name: 'Add Files' }).click({ force: true });
  await add('<b>a.pdf');
  manager.setReadOnlyFields(['PAPERS'], true);
  panel().reRender();
  one('input[multiple]').addEventListener('click', opened);
  await tapAdd();
  expect(one('.vq-fileRemove')).toBeDisabled();
  expect([listed(), opened.mock.calls.length]).toEqual([['<b>a.pdf'], 0]);

  manager.setReadOnlyFields(['PAPERS'], false);
  await tapAdd();
  await userEvent.click(one('.vq-fileRemove'));
  expect([listed(), opened.mock.calls.length]).toEqual([[], 1]);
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
  manager.registerHandler(VFEC.BEFORE_UPLOAD, 'PAPERS', () => panel().removeFiles());
  await add('a.pdf');
  upload();
  await market.untilAnswered();
  expect([await market.requests(pfus), done.mock.calls, dialogTexts()]).toEqual([[], [], []]);
  expect(failed).toHaveBeenCalledOnce();
});

test('files follow their row when one before it is removed during the upload', async () => {
  const row = formOf([papers]);
  const { manager, market, field, upload, done } = await open([formOf([rows(row, 2)]), row]);
  await field('PAPERS', 0).addFiles(...filesOf('a.pdf'));
  await field('PAPERS', 1).addFiles(...filesOf('b.pdf'));
  const release = await market.hold(pfus);
  upload();
  await market.untilRequested(pfus, 2);
  manager.removeAt(0, row.id);
  await release();
  await vi.waitFor(() => expect(done).toHaveBeenCalledOnce());
  expect(manager.getModelData()).toMatchObject({ [row.id]: { PAPERS: [[{ filename: 'b.pdf' }]] } });
});

test("a row's waiting files outlast a load of other data", async () => {
  const row = formOf([papers]);
  const { manager, add, listed } = await open([formOf([item('CITY', 'TEXT'), rows(row, 1)]), row]);
  await add('a.pdf');
  manager.model.applyModelData({ ...manager.getModelData(), CITY: 'Pune' });
  expect(listed()).toEqual(['a.pdf']);
});

test('a double tap removes one file only', async () => {
  const { add, listed } = await open();
  await add('a.pdf', 'b.pdf', 'c.pdf');
  await page.getByRole('button', { name: 'Remove a.pdf' }).dblClick();
  expect(listed()).toEqual(['b.pdf', 'c.pdf']);
});

test('waiting files outlast a change of tab, and are sent from a shut one', async () => {
  const tabs = [papers, item('CITY', 'TEXT')].map((only, index) =>
    formOf([only], { formTitle: `Tab ${index + 1}` }),
  );
  const children = tabs.map((tab) => subForm(tab));
  const root = formOf([group('TABS', 'TABPANEL', children)]);
  const { add, upload, listed, inModel, done } = await open([root, ...tabs]);
  const tap = (text: string) => page.getByText(text, { exact: true }).click();
  await add('a.pdf', 'b.pdf');
  await tap('Tab 2');
  await tap('Tab 1');
  await tapRemove('b.pdf');
  expect(listed()).toEqual(['a.pdf']);

  await tap('Tab 2');
  upload();
  await vi.waitFor(() => expect(done).toHaveBeenCalledOnce());
  await tap('Tab 1');
  expect([listed(), inModel()]).toEqual([['a.pdfUploaded'], ['a.pdf']]);
});
