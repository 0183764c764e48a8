import '#core/server/encryption/encryptionHandler';
import { expect, onTestFinished, test, vi } from 'vitest';
import { page, userEvent } from 'vitest/browser';
import { vq } from '#core/root';
import type { PanelEntry } from '#desktop/fields/upload/fileQueue';
import type { UploadPanel } from '#desktop/fields/upload/uploadPanel';
import type { LibFormWrapper } from '#desktop/forms/wrapper/formWrapper';
import type { Row } from '#desktop/toolkit/data/row';
import type { Mode } from '#forms/contract/definition';
import { VFEC } from '#forms/formEvents';
import type { UploadResult } from '#forms/uploads/uploadPanels';
import { preferences } from '#metadata/preferences/preferences';
import { form, group, item, rows, subForm } from '#server/builders/forms';
import { watchDialogs } from '../market/dialogs';
import { newFormId } from '../suites/forms/stage';
import { openItems } from './openItems';

const pfus = { path: '/fulfilment/pfus' };
const waitingText = 'Uploading File, please wait...';
const oldFile = { state: 'done', filename: 'old.pdf', enryptedFileName: 'AT-9', filesize: 7 };
const paper = (name: string) => new File(['paper'], name);
const namesIn = (entries: unknown) =>
  (entries as PanelEntry[] | undefined)?.map((one) => one.filename);

async function open(more: object = {}, encryption = false, mode: Mode = 'edit') {
  vq.encryptHandler = Object.assign(new vq.security.EncryptionHandler(), {
    _publicKeyURL: '/fulfilment/gpk',
    _handshakeURL: '/fulfilment/hs',
  });
  const dialogs = watchDialogs();
  const items = ['DOCS', 'PLANS'].map((id) => item(id, 'UPLOADPANEL', more));
  const opened = await openItems(items, { DOCS: [oldFile] }, { encryption, mode });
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
  expect([field('DOCS').shown(), manager.model.dataChanged]).toEqual(['old.pdf', false]);
  await add('DOCS', 'a.pdf');
  await add('PLANS', 'virus&b.pdf');
  expect(namesIn(manager.getModelData().DOCS)).toEqual(['old.pdf']);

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
  expect(done).not.toHaveBeenCalled();
  const [kept, added] = manager.getModelData().DOCS as PanelEntry[];
  expect(kept).toEqual(oldFile);
  expect(added).toMatchObject({ state: 'done', filename: 'a.pdf', filesize: 5 });

  upload();
  await market.untilRequested(pfus, 3);
  await untilBoxGoes();
  await remove('virus&b.pdf');
  await add('PLANS', 'c.pdf');
  upload();
  await vi.waitFor(() => expect(done).toHaveBeenCalledOnce());
  const [result] = done.mock.calls[0] ?? [];
  expect(result !== 'uploaded' && result?.FileData.map((one) => one.originalFileName)).toEqual([
    'a.pdf',
    'c.pdf',
  ]);
  await untilBoxGoes();
  expect(await market.requests(pfus)).toHaveLength(4);
});

test.each<[string, (opened: Awaited<ReturnType<typeof open>>) => unknown, string[]]>([
  [
    'the server fails',
    ({ market }) => market.answer(pfus, { status: 500 }),
    ['a.pdf: Exception occured while uploading the file'],
  ],
  [
    'the form refuses',
    ({ manager }) => manager.registerHandler(VFEC.BEFORE_UPLOAD, 'DOCS', () => false),
    [],
  ],
  [
    'a file is too large',
    () => {
      const limit = vi.spyOn(preferences, 'getMaximumFileSize').mockReturnValue(0);
      onTestFinished(() => limit.mockRestore());
    },
    ['a.pdf: File size shouldnot exceeded by more than 0MB'],
  ],
])('when %s, the files wait on', async (_reason, hinder, messages) => {
  const opened = await open();
  const { manager, field, add, panel, untilBoxGoes, dialogs, done } = opened;
  await add('DOCS', 'a.pdf');
  await hinder(opened);
  const failed = vi.fn();
  manager.uploadFile('state', done, failed);
  await vi.waitFor(() => expect(failed).toHaveBeenCalledOnce());
  await untilBoxGoes();
  expect(dialogs.map(({ message }) => message)).toEqual(messages);
  expect([done.mock.calls, field('DOCS').shown()]).toEqual([[], 'old.pdf, a.pdf']);
  expect([panel('DOCS').uploadReady().length, panel('DOCS').uploading]).toEqual([1, false]);
});

test('an upload goes on without a file that is stopped, and ends with its form', async () => {
  const { market, manager, add, panel, upload, untilBoxGoes, done } = await open();
  await add('DOCS', 'a.pdf');
  const { store, uploader } = panel('DOCS');
  const row = store.getAt(1) as Row;
  const release = await market.hold(pfus);
  upload();
  await market.untilRequested(pfus);
  uploader.stopUpload(row);
  await untilBoxGoes();
  expect([row.get('state'), panel('DOCS').uploading]).toEqual(['stopped', false]);
  upload();
  await market.untilRequested(pfus, 2);
  manager.destroy();
  await untilBoxGoes();
  await release();
  expect(done).not.toHaveBeenCalled();
});

test('a panel takes no more files than it may, and a single one makes room for the next', async () => {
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
  component<UploadPanel>('DOCS').uploadCount = 1;
  await add('DOCS', 'c.pdf');
  expect([field('DOCS').shown(), namesIn(manager.getModelData().DOCS)]).toEqual([
    'c.pdf',
    ['old.pdf'],
  ]);
  component<UploadPanel>('DOCS').uploadCount = '-1';
  await add('DOCS', 'd.pdf');
  expect(field('DOCS').shown()).toBe('c.pdf, d.pdf');
});

test('business code hears of each file that goes, and can keep them', async () => {
  const { manager, add, field, panel, remove, changes } = await open();
  const changed = changes();
  const heard: unknown[] = [];
  let allows = false;
  for (const name of [
    'BEFORE_FILE_REMOVE',
    'FILE_REMOVE',
    'BEFORE_QUEUE_CLEAR',
    'QUEUE_CLEAR',
  ] as const) {
    manager.registerHandler(VFEC[name], 'DOCS', (form, id, about, cause) => {
      expect([form, id]).toEqual([manager, 'DOCS']);
      heard.push([name, about.fileName ?? namesIn(about), cause]);
      return allows;
    });
  }
  await add('DOCS', 'a.pdf');
  await remove('a.pdf');
  expect([panel('DOCS').removeAll(), field('DOCS').shown()]).toEqual([false, 'old.pdf, a.pdf']);
  allows = true;
  await remove('old.pdf');
  expect([heard.splice(0), changed.mock.calls.length]).toEqual([
    [
      ['BEFORE_FILE_REMOVE', 'a.pdf', 'clickEvent'],
      ['BEFORE_QUEUE_CLEAR', ['old.pdf', 'a.pdf'], '-1'],
      ['BEFORE_FILE_REMOVE', 'old.pdf', 'clickEvent'],
      ['FILE_REMOVE', ['a.pdf'], 'clickEvent'],
    ],
    1,
  ]);
  expect(manager.getModelData().DOCS).toEqual([
    { state: 'queued', enryptedFileName: '', attachmentRefNumber: '', filename: 'a.pdf' },
  ]);
  await add('DOCS', 'b.pdf');
  await userEvent.click(page.getByRole('button', { name: 'Remove all files' }).first());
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

test('a double click removes one file only', async () => {
  const { add, field } = await open();
  for (const name of ['a.pdf', 'b.pdf']) await add('DOCS', name);
  await page.getByRole('button', { name: 'Remove old.pdf' }).dblClick();
  expect(field('DOCS').shown()).toBe('a.pdf, b.pdf');
});

test('a mandatory panel has one mark, until it has a file or need not have one', async () => {
  const { manager, field, add, panel } = await open({ requiredInd: 'Y' });
  for (const _ of [1, 2]) expect(manager.isFormValid()).toBe(false);
  expect([field('DOCS').messages(), field('PLANS').messages()]).toEqual([
    [],
    ['PLANS is required.'],
  ]);
  panel('PLANS').disable();
  expect(manager.isFormValid()).toBe(true);
  panel('PLANS').enable();
  expect(manager.isFormValid()).toBe(false);
  await add('PLANS', 'a.pdf');
  expect([field('PLANS').messages(), manager.isFormValid()]).toEqual([[], true]);
});

test('the wrapper tells what its panels hold, and empties those that are named', async () => {
  const { manager, add } = await open();
  const wrapper = manager.wrapper as unknown as LibFormWrapper;
  const all = wrapper.getUploadPanelCmp();
  await add('DOCS', 'a.pdf');
  const statusOf = (state: string, filename: string) => ({ state, filename, totalcount: 2 });
  const nothing = { state: '', filename: '', totalcount: '0' };
  const DOCS = [statusOf('done', 'old.pdf'), statusOf('queued', 'a.pdf')];
  expect(wrapper.getUploadPanelFileStatus(all)).toEqual({ DOCS, PLANS: [nothing] });
  expect(wrapper.getUploadPanelFileStatus(all, ['PLANS'])).toEqual({ PLANS: [nothing] });
  const state = wrapper.getUploadPanelQueuedState(all);
  expect(state).toEqual([{ id: [expect.any(String)], count: 1 }]);
  expect(wrapper.clearUploadPanel(all)).toEqual({});
  expect(wrapper.clearUploadPanel(all, ['DOCS']).DOCS?.[0]).toMatchObject({
    enryptedFileName: 'AT-9',
    attachmentRefNumber: '',
  });
  expect([wrapper.getUploadPanelQueuedState(all)[0].count, manager.getModelData().DOCS]).toEqual([
    0,
    [],
  ]);
  const handler = vi.fn();
  wrapper.uploadFile('state', handler);
  expect(handler.mock.calls).toEqual([['uploaded']]);
});

test('in view mode a click on a file hands over its reference once, and so does a double click', async () => {
  const { manager } = await open({}, false, 'view');
  const clicked = vi.fn();
  manager.registerHandler(VFEC.CLICK, 'DOCS', (_form, _event, _id, reference) =>
    clicked(reference),
  );
  await userEvent.dblClick(page.getByRole('button', { name: 'old.pdf' }));
  expect(clicked.mock.calls).toEqual([['AT-9']]);
});

test('files in rows and in a tab that is not open are stored in their place', async () => {
  watchDialogs();
  const papers = item('DOCS', 'UPLOADPANEL');
  const [row, first, second] = [
    form(newFormId(), [papers]),
    form(newFormId(), [item('CITY', 'TEXT')], { formTitle: 'First' }),
    form(newFormId(), [item('PLANS', 'UPLOADPANEL')], { formTitle: 'Second' }),
  ];
  const tabs = group('TABS', 'TABPANEL', [subForm(first), subForm(second)]);
  const { manager, field } = await openItems(
    [rows(row, 2), tabs],
    {},
    { forms: [row, first, second] },
  );
  manager.addNext(row.id);
  await field('DOCS', 0).addFiles(paper('a.pdf'));
  await field('DOCS', 1).addFiles(paper('b.pdf'));
  await field('PLANS').addFiles(paper('c.pdf'));
  const done = vi.fn();
  manager.uploadFile('state', done);
  await vi.waitFor(() => expect(done).toHaveBeenCalledOnce());
  expect(manager.getModelData()).toMatchObject({
    [row.id]: { DOCS: [[{ filename: 'a.pdf' }], [{ filename: 'b.pdf' }]] },
    PLANS: [{ filename: 'c.pdf' }],
  });
});

test('a locked panel neither adds nor removes', async () => {
  const { field, remove } = await open({ readOnlyInd: 'Y' });
  await remove('old.pdf');
  expect(field('DOCS').shown()).toBe('old.pdf');
  const [addButton] = page.getByRole('button', { name: 'Add Files' }).elements();
  expect(addButton).toBeDisabled();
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
  expect(panel('DOCS').store.rows.map((row) => row.get('state'))).toEqual([
    'done',
    'done',
    'failed',
    'done',
  ]);
  expect(namesIn(manager.getModelData().DOCS)).toHaveLength(4);
});
