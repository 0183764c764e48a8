/*
 * Drives upload panels in a real browser against a mock server, first as items of a form and later
 * as panels that a script builds through the jQuery plugin. Most tests call open, whose helpers
 * share one form manager, and then queue files, start an upload and compare the callbacks, the
 * model and the texts on the page. A request has to be held or given its answer before the upload
 * starts, or the tests could not look at the time in between. Where nothing more may happen, the
 * tests release the request and wait for its end before they check.
 */
import { expect, onTestFinished, test, vi } from 'vitest';
import { page, userEvent } from 'vitest/browser';
import { needs } from '#core/needs';
import type { FileEntry } from '#device/container/container';
import { fileUpload } from '#device/facades/fileUpload/fileUpload';
import type { ItemConfig } from '#forms/contract/itemConfig';
import { VFEC } from '#forms/formEvents';
import type { PanelRecord } from '#forms/uploads/fileRecords';
import { $ } from '#kit/document/jquery';
import type { LibFormWrapper } from '#kit/fields/form/formWrapper';
import { BrowseButton } from '#kit/fields/upload/browseButton';
import type { FileUploadPanel } from '#kit/fields/upload/fileUploadPanel';
import '#kit/fields/upload/uploadPlugin';
import { workspaceMetadata } from '#metadata/holders/workspaceMetadata';
import { systemPreferences } from '#metadata/preferences/preferences';
import { item, mandatory } from '#server/builders/forms';
import { sealRequests } from '../suites/forms/sealRequests';
import { openItems } from './openItems';

/**
 * Matches the upload requests of every panel. Spreading it and adding an Item-Id narrows the match
 * to one panel, so that one can fail while another succeeds.
 */
const pfus = { path: '/fulfilment/pfus' };
/**
 * The content is five bytes long whatever the name, which is where the 5 in the expected sizes
 * comes from.
 */
const paper = (name: string) => new File(['paper'], name);
/**
 * A value that was never stored stays undefined and doesn't become an empty list, so a test can
 * tell a panel that stored nothing from one that was emptied.
 */
const namesIn = (records: unknown) => (records as PanelRecord[])?.map(({ filename }) => filename);
/**
 * Some checks compare this with the whole text of a result, so it has to equal the panel's message
 * letter for letter.
 */
const failure = 'Exception occured while uploading the file';

/** Opens three panels, the last of which is hidden. */
async function open(encryption = false, overrides: Record<string, Partial<ItemConfig>> = {}) {
  if (encryption) sealRequests();
  // DOC1 makes the form invalid until it has a file and takes pdf only, DOC2 has neither rule, and
  // DOC3 shows which actions reach a hidden panel.
  const items = [
    mandatory('DOC1', 'UPLOADPANEL', { uploadFileFormats: 'pdf' }),
    item('DOC2', 'UPLOADPANEL'),
    item('DOC3', 'UPLOADPANEL', { visibleInd: 'N' }),
  ];
  const opened = await openItems(items, {}, { encryption, overrides });
  const { manager, control, field } = opened;
  const done = vi.fn();
  // Looks the element up at each call, so a check made after the panel redraws itself never reads
  // an old element.
  const part = (id: string, selector: string) =>
    control(id).querySelector(selector) as HTMLElement | null;
  return {
    ...opened,
    done,
    panel: (id: string) => manager.findField(id) as unknown as FileUploadPanel,
    // Gives all names in a single call, so one batch can hold both files that are taken and files
    // that are refused.
    add: (id: string, ...names: string[]) => field(id).addFiles(...names.map(paper)),
    // Passes no callback for failure. A test that expects a failed upload calls uploadFile itself,
    // with a third argument.
    upload: () => manager.uploadFile('state', done),
    inModel: (id: string) => namesIn(manager.model.getValue(id)),
    errorsOf: (id: string) => part(id, '[role="alert"]')?.textContent,
    // Gives one text for each file. An empty text means that the file has no result yet, as with a
    // request that is still held.
    resultsOf: (id: string) =>
      [...control(id).querySelectorAll('.vq-file__result')].map((one) => one.textContent),
    // Without exact, the name would also match as part of a longer one, and the click could find
    // several buttons.
    remove: (name: string) =>
      userEvent.click(page.getByRole('button', { name: `Remove ${name}`, exact: true })),
    removeAll: (id: string) =>
      userEvent.click(part(id, '[id^="uploader_removeall"]') as HTMLElement),
  };
}

test('a panel takes the files that it may, and says why it leaves out others', async () => {
  const { manager, field, add, errorsOf, remove } = await open();
  expect(manager.isFormValid()).toBe(false);
  expect(field('DOC1').messages()).toEqual(['Please add at least one file']);
  // The second name contains markup on purpose. If the message were inserted as HTML, its text
  // would lose the "<b>" and the check below would fail.
  await add('DOC1', 'a.pdf', '<b>b.png');
  expect(field('DOC1').shown()).toBe('a.pdf');
  expect(errorsOf('DOC1')).toContain('<b>b.png is not accepted');
  expect([field('DOC1').messages(), manager.isFormValid()]).toEqual([[], true]);
  await remove('a.pdf');
  // Removing the last file brings the mandatory message back, and it also empties the error about
  // the file that was refused earlier.
  expect([field('DOC1').messages(), errorsOf('DOC1')]).toEqual([
    ['Please add at least one file'],
    '',
  ]);
});

// Both ways run through the same checks, so encryption may change neither the callbacks nor the
// records that end up in the model.
test.each([
  ['plain', false],
  ['sealed', true],
])('a form goes on once, after the last answer to a %s upload', async (_way, isSealed) => {
  const opened = await open(isSealed);
  const { market, manager, add, upload, done, inModel, resultsOf, removeAll } = opened;
  for (const id of ['DOC1', 'DOC2', 'DOC3']) await add(id, `${id}.pdf`);
  const release = await market.hold(pfus);
  upload();
  // Both requests are on their way and neither has an answer, so done must not have run and the
  // result of DOC1 is still empty.
  await market.untilRequested(pfus, 2);
  expect([done.mock.calls, resultsOf('DOC1')]).toEqual([[], ['']]);
  await release();
  await vi.waitFor(() => expect(done).toHaveBeenCalledOnce());
  // Two entries stand for exactly two requests. The file of the hidden DOC3 is not sent, and
  // nothing is stored for that panel.
  expect([await market.requests(pfus), inModel('DOC3')]).toEqual([
    [expect.anything(), expect.anything()],
    undefined,
  ]);
  expect([resultsOf('DOC1'), inModel('DOC1')]).toEqual([['Uploaded'], ['DOC1.pdf']]);
  // This compares the whole record, so a further field with a value would fail here. Both
  // references come in with the answer, hence only their beginning is compared.
  expect(manager.getModelData().DOC2).toEqual([
    {
      state: 'done',
      filename: 'DOC2.pdf',
      filesize: 5,
      enryptedFileName: expect.stringMatching(/^AT-/),
      attachmentRefNumber: expect.stringMatching(/^AT-/),
    },
  ]);
  // Storing the records of an upload must not count as a change that the user made.
  expect(manager.model.dataChanged).toBe(false);

  // Removing files after the upload leaves an empty list in the model and must not call done a
  // second time.
  await removeAll('DOC1');
  expect([inModel('DOC1'), done.mock.calls.length]).toEqual([[], 1]);
});

test('a failed file says so, and only it is sent again', async () => {
  const opened = await open();
  const { market, manager, control, add, upload, done, resultsOf, inModel, panel } = opened;
  await add('DOC1', 'a.pdf');
  await add('DOC2', 'b.pdf');
  // The error is given once only, so the second attempt for DOC2 gets the normal answer.
  await market.answer({ ...pfus, 'Item-Id': 'DOC2' }, { status: 500, times: 1 });
  const failed = vi.fn();
  manager.uploadFile('state', done, failed);
  await vi.waitFor(() => expect(failed).toHaveBeenCalledOnce());
  // One failed panel makes the whole form report a failure, yet the file of DOC1 keeps its
  // success.
  expect([resultsOf('DOC1'), resultsOf('DOC2')]).toEqual([['Uploaded'], [failure]]);
  expect(manager.getModelData().DOC2).toMatchObject([{ state: 'failed', filename: 'b.pdf' }]);
  expect(done).not.toHaveBeenCalled();

  // The bar is full although the upload failed, so a full bar says nothing about the result. The
  // next upload has to reset it at once, since no wait stands between the call and the check.
  const isFull = () => control('DOC2').querySelector('[aria-valuenow="100"]') !== null;
  expect(isFull()).toBe(true);
  upload();
  expect(isFull()).toBe(false);
  await vi.waitFor(() => expect(done).toHaveBeenCalledOnce());
  // The first run sent two requests and the second run one, for DOC2. Four would mean that the
  // finished file of DOC1 was sent again.
  expect([(await market.requests(pfus)).length, resultsOf('DOC2')]).toEqual([3, ['Uploaded']]);
  expect([inModel('DOC2'), panel('DOC2').getQueue()]).toEqual([['b.pdf'], []]);
});

test('a file that is removed on its way is stopped, and never comes back', async () => {
  const { market, add, panel, remove, inModel, field } = await open();
  await add('DOC1', 'a.pdf', 'b.pdf');
  const ended = vi.fn();
  // Holds only the first request, so the one for b.pdf can be answered while a.pdf is still
  // waiting.
  const release = await market.hold(pfus, { times: 1 });
  panel('DOC1').onUpload(ended);
  await market.untilRequested(pfus);
  const [first = ''] = (await market.requests(pfus)).flatMap(({ files }) => files);
  expect(first).toBe('a.pdf');
  await remove('a.pdf');
  // One removed file is enough for "notuploaded", even though b.pdf reaches the model.
  await vi.waitFor(() => expect(ended.mock.calls).toEqual([['notuploaded']]));
  // Lets the held answer go after its file was removed. It must neither put a.pdf back nor call
  // ended again.
  await release();
  await market.untilAnswered();
  expect([inModel('DOC1'), field('DOC1').shown()]).toEqual([['b.pdf'], 'b.pdf']);
  expect(ended).toHaveBeenCalledOnce();
});

test('a form that is closed during its upload says nothing more', async () => {
  const { market, manager, add, upload, view } = await open();
  for (const id of ['DOC1', 'DOC2']) await add(id, 'a.pdf');
  await market.answer({ ...pfus, 'Item-Id': 'DOC1' }, { status: 500, times: 1 });
  const release = await market.hold({ ...pfus, 'Item-Id': 'DOC2' });
  upload();
  // Once DOC1 has a value, its failure has been handled while DOC2 is still held, so the form
  // closes in the middle of the upload.
  await expect.poll(() => manager.getModelData().DOC1).toBeDefined();
  // The remove of jQuery also cleans up the data and handlers of the elements, which the DOM's own
  // remove doesn't do. The manager has ended afterwards.
  $(view).remove();
  await release();
  await market.untilAnswered();
  // This searches the whole page, so a message shown outside the removed view would be found too.
  expect([manager.hasEnded, page.getByText(failure).elements()]).toEqual([true, []]);
});

test('files that code clears during their upload do not come back', async () => {
  const { market, manager, add, done, field } = await open();
  await add('DOC1', 'a.pdf', 'b.pdf');
  const release = await market.hold(pfus, { times: 1 });
  const failed = vi.fn();
  manager.uploadFile('state', done, failed);
  await market.untilRequested(pfus);
  manager.clearValues(['DOC1']);
  await vi.waitFor(() => expect(failed).toHaveBeenCalledOnce());
  await release();
  await market.untilAnswered();
  // Clearing by code leaves an empty string in the model, unlike the button that removes all
  // files, which leaves an empty list.
  expect([field('DOC1').shown(), manager.getModelData().DOC1]).toEqual(['', '']);
  // One request in all shows that clearing also keeps the panel from sending anything further.
  expect(await market.requests(pfus)).toHaveLength(1);
});

test("the form's handlers hear of each step, and can prevent it", async () => {
  const { market, manager, field, add, upload, remove, removeAll, done } = await open();
  const heard: string[] = [];
  // Every handler returns this value, so the test sets it to true just before a step that should
  // go through.
  let allows = false;
  // Turns what a handler was given into a short text. A list becomes its names joined by commas,
  // so a list with a.pdf gives "a.pdf" and an empty list gives nothing, which leaves entries such
  // as "FILE_ADD " with a space at the end.
  const describe = (about: unknown): unknown =>
    Array.isArray(about)
      ? about.map((one) => one.filename ?? one.name ?? one).join()
      : ((about as { fileName?: string }).fileName ?? about);
  for (const name of [
    'BEFORE_FILE_ADD',
    'FILE_ADD',
    'BEFORE_FILE_REMOVE',
    'FILE_REMOVE',
    'BEFORE_QUEUE_CLEAR',
    'QUEUE_CLEAR',
    'BEFORE_UPLOAD',
  ] as const) {
    manager.registerHandler(VFEC[name], 'DOC2', (form, id, about, second, third, fourth) => {
      expect([form, id]).toEqual([manager, 'DOC2']);
      // FILE_ADD has its list of files one argument later than the other events have what they are
      // about.
      heard.push(`${name} ${describe(name === 'FILE_ADD' ? second : about)}`);
      if (name === 'BEFORE_FILE_ADD') expect([second, fourth]).toEqual([-1, [expect.any(File)]]);
      if (name === 'BEFORE_QUEUE_CLEAR') expect(third).toHaveLength(1);
      return allows;
    });
  }
  await add('DOC2', 'a.pdf');
  // FILE_ADD is raised even when the file was refused, but with an empty list. The splice also
  // empties heard, so the next steps start afresh.
  expect([field('DOC2').shown(), heard.splice(0)]).toEqual([
    '',
    ['BEFORE_FILE_ADD a.pdf', 'FILE_ADD '],
  ]);
  allows = true;
  await add('DOC2', 'a.pdf');
  allows = false;
  await remove('a.pdf');
  await removeAll('DOC2');
  upload();
  // BEFORE_UPLOAD may come some time after the call, so the test waits for it before it checks
  // that no request was sent and done was not called.
  await expect.poll(() => heard).toContain('BEFORE_UPLOAD a.pdf');
  expect([field('DOC2').shown(), await market.requests(pfus), done.mock.calls]).toEqual([
    'a.pdf',
    [],
    [],
  ]);
  allows = true;
  await remove('a.pdf');
  // Leaves out the two entries from adding a.pdf the second time. The first BEFORE_FILE_REMOVE and
  // the BEFORE_QUEUE_CLEAR were refused, so no FILE_REMOVE or QUEUE_CLEAR follows them.
  expect(heard.slice(2)).toEqual([
    'BEFORE_FILE_REMOVE a.pdf',
    'BEFORE_QUEUE_CLEAR ',
    'BEFORE_UPLOAD a.pdf',
    'BEFORE_FILE_REMOVE a.pdf',
    'FILE_REMOVE ',
  ]);
});

test('the wrapper names hidden panels too, and passes over what is none', async () => {
  const { manager, add, panel } = await open();
  const wrapper = manager.wrapper as unknown as LibFormWrapper;
  const all = wrapper.getUploadPanelCmp();
  expect(all).toEqual([panel('DOC1'), panel('DOC2'), panel('DOC3')]);
  expect(wrapper.getUploadPanelFileStatus(all).DOC3).toHaveLength(1);
  await add('DOC2', 'a.pdf');
  // The null must be passed over without an exception, and the ids choose which of the given
  // panels is cleared.
  expect(wrapper.clearUploadPanel([null, ...all], ['DOC2']).DOC2).toHaveLength(1);
  expect(panel('DOC2').getQueue()).toEqual([]);
});

test('a script builds a panel outside a form, hears of each step, and can prevent it', async () => {
  const { market, manager, remove } = await open();
  const host = document.body.appendChild(document.createElement('div'));
  // The host lies outside the form, so closing the form would not remove it and later tests would
  // find its buttons.
  onTestFinished(() => void $(host).remove());
  const heard: unknown[] = [];
  // Records only the strings among the arguments, so files and elements don't have to be compared.
  // The answer goes back to the panel, where false prevents the step.
  const hear =
    (name: string, answer?: boolean) =>
    (...given: unknown[]) => {
      heard.push([name, ...given.filter((one) => typeof one === 'string')]);
      return answer;
    };
  // The panel is no item of the form, but it is given the form's model and stores its records
  // there under its filesInputId.
  const panel = $(host).uploadPanel({
    url: '/fulfilment/pfus',
    filesInputName: 'papers[]',
    allowedMimeTypes: 'pdf',
    model: manager.model,
    filesInputId: 'PAPERS',
    // This refusal is silent. The error callback hears only of a.png, which fails the check of its
    // type.
    beforeFileAdd: (name: string) => name !== 'no.pdf',
    fileAddError: hear('refused'),
    onCancel: hear('cancel', false),
    onError: hear('failed'),
  });
  panel?.addFiles(['no.pdf', 'a.png', 'a.pdf'].map(paper));
  // The cancel handler answers false, so the click leaves a.pdf in the queue for the uploads
  // below.
  await remove('a.pdf');
  expect(panel?.getQueue().map(({ name }) => name)).toEqual(['a.pdf']);
  const ended = vi.fn();
  await market.answer(pfus, { status: 500, times: 1 });
  panel?.startUpload(ended);
  await vi.waitFor(() => expect(ended.mock.calls).toEqual([['notuploaded']]));
  // The file that failed is still queued, so starting again sends it without adding it anew.
  panel?.startUpload(ended);
  await vi.waitFor(() => expect(ended).toHaveBeenLastCalledWith('uploaded'));
  expect(heard).toEqual([
    ['refused', 'fileMimeMismatch', 'pdf', 'a.png'],
    ['cancel'],
    ['failed', 'error'],
  ]);
  expect((await market.requests(pfus)).at(-1)?.files).toEqual(['a.pdf']);
  expect(manager.model.getValue('PAPERS')).toMatchObject([{ state: 'done', filename: 'a.pdf' }]);

  panel?.addFiles([paper('b.pdf')]);
  const release = await market.hold(pfus);
  panel?.startUpload(ended);
  // The third request follows the failed one and its repetition. The panel is removed while it is
  // held, so b.pdf must not reach the model.
  await market.untilRequested(pfus, 3);
  $(host).remove();
  await release();
  await market.untilAnswered();
  expect(manager.model.getValue('PAPERS')).toHaveLength(1);
});

test("a script's panel takes one file at a time, and hides messages and buttons if it says so", async () => {
  const { market } = await open();
  const host = document.body.appendChild(document.createElement('div'));
  onTestFinished(() => void $(host).remove());
  const [fileAdd, fileAddError] = [vi.fn(), vi.fn()];
  const panel = $(host).uploadPanel({
    ...{ url: pfus.path, filesInputName: 'papers', allowedMimeTypes: 'pdf' },
    ...{ multiple: false, displayError: false, displayCancel: false },
    ...{ fileAdd, fileAddError },
  });
  const input = host.querySelector('input') as HTMLInputElement;
  expect([input.multiple, input.name]).toEqual([false, 'papers']);
  const [pdf, png] = [paper('a.pdf'), paper('a.png')];
  // Looks at the files while the callback runs. The mock keeps a reference to the input and no
  // copy, so a later check would see whatever the input holds by then.
  fileAdd.mockImplementation((...[, , , source]) => expect(source.files).toHaveLength(1));
  await userEvent.upload(input, pdf);
  expect(fileAdd).toHaveBeenCalledWith([expect.any(File)], 5, panel?.errorLog, input, input);
  // Also drops the implementation above, which would fail in the next step, where the source is an
  // array and has no files property.
  fileAdd.mockReset();
  panel?.addFiles([png]);
  // The place is taken by a.pdf, so a.png doesn't join the queue. The callback still hears of the
  // offered file, and no error is raised.
  expect(fileAdd).toHaveBeenCalledWith([png], 5, panel?.errorLog, [png], input);
  expect([panel?.errorLog.textContent, fileAddError.mock.calls]).toEqual(['', []]);

  const remove = page.getByRole('button', { name: 'Remove a.pdf', exact: true });
  expect(remove.query()).toBeNull();
  await market.answer(pfus, { status: 500, times: 1 });
  panel?.startUpload();
  // The button was missing before the upload, although a file was queued. The click waits until it
  // appears.
  await remove.click();
  expect(panel?.getQueue()).toEqual([]);
});

test.each([
  ['https://market.test/papers', true],
  ['https://others.test/papers', false],
])('a script that sends a file to %s gives the token with it: %s', async (url, hasToken) => {
  await open();
  const host = document.body.appendChild(document.createElement('div'));
  onTestFinished(() => void $(host).remove());
  // Makes market.test the application's own origin, so the first address counts as its own and the
  // second as foreign.
  vi.spyOn(workspaceMetadata, 'getContextRoot').mockReturnValue('https://market.test/fulfilment/');
  // The spy still calls the real method, so the request goes out as usual while its address is
  // recorded.
  const request = vi.spyOn(XMLHttpRequest.prototype, 'open');
  onTestFinished(() => void vi.restoreAllMocks());
  const panel = $(host).uploadPanel({ url });
  panel?.addFiles([paper('a.pdf')]);
  panel?.startUpload();
  await vi.waitFor(() => expect(request).toHaveBeenCalled());
  const [, address = ''] = request.mock.calls[0] ?? [];
  const token = new URL(address).searchParams.get(systemPreferences.getCSRFKeyName());
  // A missing parameter is read as null, so Boolean tells whether a token was added at all.
  expect([String(address).startsWith(url), Boolean(token)]).toEqual([true, hasToken]);
});

test('a picture shows itself small', async () => {
  const { field, control } = await open(false, {
    DOC2: { displayPreview: true } as Partial<ItemConfig>,
  });
  // A new canvas is 300 pixels wide, so a natural width of 100 shows that the preview is a smaller
  // picture and not the file itself.
  const canvas = document.createElement('canvas');
  const picture = await new Promise<Blob | null>((resolve) => canvas.toBlob(resolve));
  await field('DOC2').addFiles(new File([picture as Blob], 'a.png', { type: 'image/png' }));
  await expect.poll(() => control('DOC2').querySelector('img')?.naturalWidth).toBe(100);
});

test('a phone offers its own sources, and a browser the file input', async () => {
  const { control, field, panel, manager } = await open();
  const chooser = control('DOC2').querySelector('input') as HTMLInputElement;
  // Preventing the default keeps the browser from opening its own file dialog, which the test
  // could not close.
  const opened = vi.fn((event: Event) => event.preventDefault());
  chooser.addEventListener('click', opened);
  const tapAdd = () => userEvent.click(control('DOC2').querySelector('button') as Element);
  await tapAdd();
  expect(opened).toHaveBeenCalledOnce();

  const entry = { file: (ok) => ok(paper('photo.jpg')) } as Partial<FileEntry> as FileEntry;
  vi.spyOn(fileUpload, 'openCamera').mockImplementation((ok) => ok('file:///photo.jpg'));
  vi.spyOn(fileUpload, 'resolveLocalFileSystemURL').mockImplementation((_, ok) => ok(entry));
  vi.spyOn(needs, 'isHybrid', 'get').mockReturnValue(true);
  globalThis.deviceManager = { getPlatform: () => 'Android' } as typeof deviceManager;
  // Restoring the mocks doesn't undo an assignment to a global, so deviceManager needs its own
  // reset.
  onTestFinished(() => {
    vi.restoreAllMocks();
    globalThis.deviceManager = undefined;
  });
  // Returns the sixth argument, which here is the file itself and not a list as in the browser.
  // Being an object, it also lets the file be added.
  const asked = vi.fn((...given: unknown[]) => given[5]);
  manager.registerHandler(VFEC.BEFORE_FILE_ADD, 'DOC2', asked);
  await tapAdd();
  await userEvent.click(document.querySelector('#fileupload_camera') as Element);
  await expect.poll(() => field('DOC2').shown()).toBe('photo.jpg');
  // The count of clicks on the input is still 1 from the first tap, so the second one went to the
  // popup instead.
  expect([opened.mock.calls.length, panel('DOC2').getQueue().length]).toEqual([1, 1]);
  expect(asked.mock.results).toMatchObject([{ value: { name: 'photo.jpg' } }]);
  expect(document.querySelector('#FILEUPLOAD_POPUP')).toBeNull();
});

test('a browse button keeps its file to itself', async () => {
  const { view, panel, manager } = await open();
  const { config } = panel('DOC2');
  const browse = (itemId: string, own: object) => {
    const button = new BrowseButton({ ...config, itemId, ...own });
    view.append(button.getComponentDOM());
    return button.getControl() as HTMLInputElement;
  };
  // The indicator counts despite its spaces and small letter.
  expect(browse('LOCKED', { editableInd: ' n ' })).toBeDisabled();
  expect(browse('HIDDEN', { visibleInd: 'N' })).not.toBeVisible();
  const input = browse('PICK', {});
  await userEvent.upload(input, paper('a.pdf'));
  // The input holds the file while the model stays empty. The button alone stores nothing,
  // although it was built from the configuration of DOC2.
  expect([input.files?.length, manager.getModelData()]).toEqual([1, {}]);
});
