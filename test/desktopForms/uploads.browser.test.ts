/*
 * Follows files from being added to an upload panel, through the requests that send them, to the
 * entries kept in the model. The open helper builds a form with two panels, DOCS holding one
 * stored file and PLANS empty, and bundles the actions the tests share. Most of the timing is
 * controlled by holding the server's answer: a test starts an upload, waits until the request has
 * arrived, looks at the state in between and then releases it. Uploads can start from the form, a
 * panel or a FileUploader made by a script, and the done callback must wait until the files it
 * speaks for are stored.
 */
import { expect, test, vi } from 'vitest';
import { page, userEvent } from 'vitest/browser';
import type { PanelEntry } from '#desktop/fields/upload/fileQueue';
import { FileUploader } from '#desktop/fields/upload/fileUploader';
import type { UploadPanel } from '#desktop/fields/upload/uploadPanel';
import type { Row } from '#desktop/toolkit/data/row';
import { VFEC } from '#forms/formEvents';
import type { UploadResult } from '#forms/uploads/uploadPanels';
import { item } from '#server/builders/forms';
import { watchDialogs } from '../market/dialogs';
import { sealRequests } from '../suites/forms/sealRequests';
import { openItems } from './openItems';

/**
 * Serves both to pick out the upload requests when counting them and to name the answers that are
 * held back.
 */
const pfus = { path: '/fulfilment/pfus' };
const waitingText = 'Uploading File, please wait...';
/**
 * The spelling enryptedFileName is the key that entries and server answers use in these tests, so
 * it has to stay letter for letter.
 */
const oldFile = { state: 'done', filename: 'old.pdf', enryptedFileName: 'AT-9', filesize: 7 };
const paper = (name: string) => new File(['paper'], name);
/**
 * Gives undefined for a missing list, so a comparison with names fails plainly and the helper
 * itself does not throw.
 */
const namesIn = (entries: unknown) =>
  (entries as PanelEntry[] | undefined)?.map((one) => one.filename);

async function open(more: object = {}, encryption = false) {
  if (encryption) sealRequests();
  // Watching starts before the form opens, so a dialog that appears during opening is counted too.
  const dialogs = watchDialogs();
  const items = ['DOCS', 'PLANS'].map((id) => item(id, 'UPLOADPANEL', more));
  const opened = await openItems(items, { DOCS: [oldFile] }, { encryption });
  const { manager } = opened;
  const done = vi.fn<(result: UploadResult) => void>();
  return {
    ...opened,
    dialogs,
    done,
    panel: (id: string) => manager.findField(id) as unknown as UploadPanel,
    add: (id: string, name: string) => opened.field(id).addFiles(paper(name)),
    upload: () => manager.uploadFile('state', done),
    untilBoxGoes: () => expect.poll(() => page.getByText(waitingText).query()).toBeNull(),
    // The exact match keeps a name from also finding a longer one that contains it.
    remove: (name: string) =>
      userEvent.click(page.getByRole('button', { name: `Remove ${name}`, exact: true })),
  };
}

test.each([
  ['plain', false],
  ['sealed', true],
])('a form goes on after a %s upload only when all files are stored', async (_way, isSealed) => {
  const opened = await open({}, isSealed);
  const { market, manager, field, add, upload, untilBoxGoes, remove, dialogs, done } = opened;
  // Showing a file that was already stored must not count as a change by the user.
  expect([field('DOCS').shown(), manager.model.dataChanged]).toEqual(['old.pdf', false]);
  await add('DOCS', 'a.pdf');
  await add('PLANS', 'virus&b.pdf');
  // A file that has just been added is listed in the panel but does not enter the model yet.
  expect(namesIn(manager.getModelData().DOCS)).toEqual(['old.pdf']);

  // Without the hold the answers could arrive before the waiting box has been seen.
  const release = await market.hold(pfus);
  upload();
  await expect.element(page.getByText(waitingText)).toBeVisible();
  const sent = await market.untilRequested(pfus, 2);
  expect(sent.map(({ fields }) => fields.INPUT_ACTION)).toEqual(
    Array(2).fill('FILE_ATTACH_ACTION'),
  );
  await release();
  await untilBoxGoes();
  expect(dialogs.map(({ message }) => message)).toEqual([
    'virus&amp;b.pdf: File type not supported',
  ]);
  // One of the two files was refused, so the form must not go on, although a.pdf is already in the
  // model.
  expect(done).not.toHaveBeenCalled();
  const [kept, added] = manager.getModelData().DOCS as PanelEntry[];
  expect(kept).toEqual(oldFile);
  // The size is that of the five bytes in "paper".
  expect(added).toMatchObject({ state: 'done', filename: 'a.pdf', filesize: 5 });

  upload();
  // The second round adds one request, not two: the refused file is sent again, and a.pdf, already
  // stored, is not.
  await market.untilRequested(pfus, 3);
  await untilBoxGoes();
  await remove('virus&b.pdf');
  await add('PLANS', 'c.pdf');
  upload();
  await vi.waitFor(() => expect(done).toHaveBeenCalledOnce());
  const [result] = done.mock.calls[0] ?? [];
  // The comparison with "uploaded" narrows the type, as the result is either that word or an
  // object. The object lists a.pdf from the first round next to c.pdf from the last.
  expect(result !== 'uploaded' && result?.FileData.map((one) => one.originalFileName)).toEqual([
    'a.pdf',
    'c.pdf',
  ]);
  await untilBoxGoes();
  // Two requests in the first round and one in each of the next two make four.
  expect(await market.requests(pfus)).toHaveLength(4);
});

test('when the form refuses the upload, the files wait on', async () => {
  const { manager, field, add, panel, untilBoxGoes, dialogs, done } = await open();
  await add('DOCS', 'a.pdf');
  manager.registerHandler(VFEC.BEFORE_UPLOAD, 'DOCS', () => false);
  const failed = vi.fn();
  manager.uploadFile('state', done, failed);
  await vi.waitFor(() => expect(failed).toHaveBeenCalledOnce());
  await untilBoxGoes();
  // A refusal by the form's own handler ends the round quietly: no dialog, no call of done, and
  // the file stays listed and ready for another try.
  expect([dialogs, done.mock.calls, field('DOCS').shown()]).toEqual([[], [], 'old.pdf, a.pdf']);
  expect([panel('DOCS').uploadReady().length, panel('DOCS').uploading]).toEqual([1, false]);
});

test('an upload goes on without a file that is stopped, and ends with its form', async () => {
  const { market, manager, add, panel, upload, untilBoxGoes, done } = await open();
  await add('DOCS', 'a.pdf');
  const { store, uploader } = panel('DOCS');
  // Index 0 is the file that was stored before, so the new one is at 1.
  const row = store.getAt(1) as Row;
  const release = await market.hold(pfus);
  upload();
  await market.untilRequested(pfus);
  uploader.stopUpload(row);
  // The answer is still held here, so it is the stop that ends the round and takes the box away.
  await untilBoxGoes();
  expect([row.get('state'), panel('DOCS').uploading]).toEqual(['stopped', false]);
  upload();
  // A stopped file is not lost: the next upload sends it again, as the second request.
  await market.untilRequested(pfus, 2);
  manager.destroy();
  await untilBoxGoes();
  // The answer arrives after the form has been destroyed and must not reach its callback.
  await release();
  expect(done).not.toHaveBeenCalled();
});

test('a script sends one file of several, and stops whatever is on its way', async () => {
  const { market, add, panel } = await open();
  for (const name of ['a.pdf', 'b.pdf']) await add('PLANS', name);
  const { store, uploader } = panel('PLANS');
  const states = () => store.rows.map((row) => row.get('state'));
  uploader.uploadFile(store.getAt(0) as Row);
  await expect.poll(states).toEqual(['done', 'queued']);
  const release = await market.hold(pfus);
  uploader.uploadFile(store.getAt(1) as Row);
  uploader.stopUpload();
  // Read without polling: the stop changes the state at once, and the file that was done keeps its
  // own.
  expect(states()).toEqual(['done', 'stopped']);
  await release();
});

test('a panel takes no more files than it may, and a single one makes room for the next', async () => {
  // The stored file counts towards the limit, so a.pdf takes the second place and b.pdf finds no
  // room. The handler is asked about b.pdf all the same.
  const { component, add, field } = await open({ uploadCount: '2', uploadButton: 'Y' });
  const names: unknown[] = [];
  const { manager } = component<UploadPanel>('DOCS');
  manager.registerHandler(VFEC.BEFORE_FILE_ADD, 'DOCS', (_form, _id, name) => {
    names.push(name);
    return name !== 'secret.pdf';
  });
  for (const name of ['secret.pdf', 'a.pdf', 'b.pdf']) await add('DOCS', name);
  expect([field('DOCS').shown(), names]).toEqual([
    'old.pdf, a.pdf',
    ['secret.pdf', 'a.pdf', 'b.pdf'],
  ]);
  // With a limit of one, a new file takes the place of those listed. The model still holds
  // old.pdf, since c.pdf has not been sent.
  component<UploadPanel>('DOCS').uploadCount = 1;
  await add('DOCS', 'c.pdf');
  expect([field('DOCS').shown(), namesIn(manager.getModelData().DOCS)]).toEqual([
    'c.pdf',
    ['old.pdf'],
  ]);
  // At -1 the next file joins c.pdf and does not replace it.
  component<UploadPanel>('DOCS').uploadCount = '-1';
  await add('DOCS', 'd.pdf');
  expect(field('DOCS').shown()).toBe('c.pdf, d.pdf');
});

test('a panel takes only the types of files that its form accepts', async () => {
  const { add, field, dialogs } = await open({ uploadFileFormats: 'PDF,jpg' });
  const input = document.querySelector<HTMLInputElement>('input[type="file"]');
  // The form lists bare endings, and the picker needs a dot before each. That attribute just
  // steers the picker, so the panel also checks the names itself, without regard to case.
  expect(input?.accept).toBe('.PDF,.jpg');
  for (const name of ['setup.exe', 'a.Pdf']) await add('DOCS', name);
  expect(field('DOCS').shown()).toBe('old.pdf, a.Pdf');
  expect(dialogs).toMatchObject([{ message: 'File type not supported' }]);
});

test('business code hears of each file that goes, and can keep them', async () => {
  const { manager, add, field, panel, remove, changes } = await open();
  const changed = changes();
  const heard: unknown[] = [];
  // The handlers return this one switch, so the same removals can first be refused and later
  // allowed.
  let allows = false;
  for (const name of [
    'BEFORE_FILE_REMOVE',
    'FILE_REMOVE',
    'BEFORE_QUEUE_CLEAR',
    'QUEUE_CLEAR',
  ] as const) {
    manager.registerHandler(VFEC[name], 'DOCS', (form, id, about, cause) => {
      expect([form, id]).toEqual([manager, 'DOCS']);
      // The argument is a single file with a fileName, or else a list of entries, from which the
      // names are taken.
      heard.push([name, about.fileName ?? namesIn(about), cause]);
      return allows;
    });
  }
  await add('DOCS', 'a.pdf');
  await remove('a.pdf');
  expect([panel('DOCS').removeAll(), field('DOCS').shown()]).toEqual([false, 'old.pdf, a.pdf']);
  allows = true;
  await remove('old.pdf');
  // Taking the entries out with splice leaves the list empty for the second half. Of the three
  // attempts one went through, so there is one change, and FILE_REMOVE gets the files that remain.
  expect([heard.splice(0), changed.mock.calls.length]).toEqual([
    [
      ['BEFORE_FILE_REMOVE', 'a.pdf', 'clickEvent'],
      ['BEFORE_QUEUE_CLEAR', ['old.pdf', 'a.pdf'], '-1'],
      ['BEFORE_FILE_REMOVE', 'old.pdf', 'clickEvent'],
      ['FILE_REMOVE', ['a.pdf'], 'clickEvent'],
    ],
    1,
  ]);
  // A removal writes the remaining list to the model, here with a file that is still queued.
  expect(manager.getModelData().DOCS).toEqual([
    { state: 'queued', enryptedFileName: '', attachmentRefNumber: '', filename: 'a.pdf' },
  ]);
  await add('DOCS', 'b.pdf');
  await add('PLANS', 'c.pdf');
  const clicked = vi.fn();
  const noteClick = ({ detail }: MouseEvent) => clicked(detail);
  // Listening in the capture phase notes a click before the button's own handler can act. The
  // detail is 1 for a first click and 2 for the second of a pair.
  document.addEventListener('click', noteClick, true);
  await userEvent.dblClick(page.getByRole('button', { name: 'Remove all files' }).first());
  document.removeEventListener('click', noteClick, true);
  // The second click would hit the other panel, which has moved up.
  expect(clicked.mock.calls).toEqual([[1]]);
  // Clearing asks about the whole queue first, then about each file with its index as the cause,
  // and reports once at the end with an empty list.
  expect([heard, manager.getModelData().DOCS]).toEqual([
    [
      ['BEFORE_QUEUE_CLEAR', ['a.pdf', 'b.pdf'], '-1'],
      ['BEFORE_FILE_REMOVE', 'a.pdf', 0],
      ['BEFORE_FILE_REMOVE', 'b.pdf', 1],
      ['QUEUE_CLEAR', [], '-1'],
    ],
    [],
  ]);
});

test('a panel can send all its files in one request, and stores each that is accepted', async () => {
  const { market, manager, add, panel, upload, untilBoxGoes, dialogs } = await open({
    singleUpload: true,
  });
  for (const name of ['a.pdf', 'virus.pdf', 'c.pdf']) await add('DOCS', name);
  upload();
  const [sent] = await market.untilRequested(pfus);
  expect(sent?.files).toEqual(['a.pdf', 'virus.pdf', 'c.pdf']);
  await untilBoxGoes();
  expect(dialogs).toHaveLength(1);
  // The first "done" belongs to old.pdf. The refused file in the middle doesn't keep the one after
  // it from being stored.
  expect(panel('DOCS').store.rows.map((row) => row.get('state'))).toEqual([
    'done',
    'done',
    'failed',
    'done',
  ]);
  expect(namesIn(manager.getModelData().DOCS)).toHaveLength(4);
});

test('a script sends the files of several panels to its own address, and hears once of all', async () => {
  const { market, manager, panel, add, done } = await open();
  const papers = { path: '/fulfilment/papers' };
  const progress = { path: '/fulfilment/progress' };
  const stored = { success: 'true', enryptedFileName: 'AT-1', FileSize: 5 };
  // The server uses its own names and sends the figures as text. The progressMap below renames
  // them, and the listener gets the numbers 4 and 5.
  await market.answer(progress, { json: { success: true, arrived: '4', whole: '5' } });
  const release = await market.hold(papers, { json: { response: { FileData: [stored] } } });
  const hide = vi.fn();
  const figures = vi.fn();
  for (const id of ['DOCS', 'PLANS']) {
    await add(id, `${id}.pdf`);
    const uploader = new FileUploader({
      ...{ store: panel(id).store, panel: panel(id), model: manager.model },
      ...{ url: papers.path, path: 'bills', baseParams: { KIND: 'new', __PIGGYBACKREQUEST: 'N' } },
      ...{ enableProgress: true, progressUrl: progress.path, progressInterval: 20 },
      progressMap: { arrived: 'bytesUploaded', whole: 'bytesTotal' },
    });
    uploader.on('progress', (_uploader, given) => figures(given));
    // Both uploaders share one callback and one box and are told that there are two of them, so
    // done and hide each run once, after the second answer.
    uploader.upload(done, 1, 2, { hide });
  }
  const [first] = await market.untilRequested(papers, 2);
  // The script's own parameters are sent along, but its "N" for __PIGGYBACKREQUEST gives way to
  // the uploader's "Y".
  expect(first?.fields).toMatchObject({ path: 'bills', KIND: 'new', __PIGGYBACKREQUEST: 'Y' });
  await vi.waitFor(() => expect(figures).toHaveBeenCalledWith({ bytesUploaded: 4, bytesTotal: 5 }));
  expect(done).not.toHaveBeenCalled();
  await release();
  await vi.waitFor(() => expect(done.mock.calls).toEqual([['uploaded']]));
  expect(hide).toHaveBeenCalledOnce();
  expect(namesIn(manager.getModelData().PLANS)).toEqual(['PLANS.pdf']);
});

test('a script that sends files of two forms at once hears of each form by itself', async () => {
  const { market, manager, panel, add } = await open();
  // Holding just the request of DOCS lets PLANS finish first, which shows whether one form waits
  // for the other.
  const release = await market.hold({ ...pfus, 'Item-Id': 'DOCS' });
  // Being a different object from manager is enough to count as another form, though both panels
  // come from the same one.
  const other = { getModelData: () => ({}) } as typeof manager;
  const send = async (id: string, form: typeof manager) => {
    const done = vi.fn();
    await add(id, 'a.pdf');
    const { store, itemId, formId } = panel(id);
    const uploader = new FileUploader({ store, panel: { itemId, formId, manager: form } });
    // Passing the hiding of the box into the same mock records the order: the box goes before the
    // callback hears of the upload.
    uploader.upload(done, 1, 1, { hide: () => done('hidden') });
    return done;
  };
  const first = await send('DOCS', manager);
  const second = await send('PLANS', other);
  await vi.waitFor(() => expect(second.mock.calls).toEqual([['hidden'], ['uploaded']]));
  expect(first).not.toHaveBeenCalled();
  await release();
  await vi.waitFor(() => expect(first.mock.calls).toEqual([['hidden'], ['uploaded']]));
});

test('code sends the files of one panel, whose list shows their types', async () => {
  const { manager, panel, add, done } = await open();
  await add('PLANS', 'plan.PDF');
  await add('PLANS', 'virus.tar.gz');
  const { store, element } = panel('PLANS');
  // The class comes from the last ending in lower case, so plan.PDF gives pdf and virus.tar.gz
  // gives gz.
  expect(store.rows.map((row) => row.get('fileCls'))).toEqual(['ux-up-file-pdf', 'ux-up-file-gz']);
  expect(element.querySelector('li > .ux-up-file-pdf')?.checkVisibility()).toBe(true);
  const hide = vi.fn();
  manager.registerHandler(VFEC.BEFORE_UPLOAD, 'PLANS', () => false);
  expect(panel('PLANS').onUpload(done, 2, 2, { hide })).toBe(false);
  // With this second handler for the same event and field the upload goes ahead.
  manager.registerHandler(VFEC.BEFORE_UPLOAD, 'PLANS', () => true);
  panel('PLANS').onUpload(done, 2, 2, { hide });
  await vi.waitFor(() => expect(hide).toHaveBeenCalledOnce());
  expect(store.rows.map((row) => row.get('state'))).toEqual(['done', 'failed']);
  expect(done).not.toHaveBeenCalled();
});
