/*
 * Runs the same upload tests twice, with plain and with sealed requests, against a form that has a
 * mandatory upload panel. `openPanel` builds the forms, the market and the form's manager, and
 * returns helpers that add files, start the upload and read the stored names from the model. The
 * tests follow files from the panel's own checks through the request to the model, including
 * refusals and new attempts.
 */
import { describe, expect, test, vi } from 'vitest';
import type { FileRecord } from '#forms/uploads/uploadAnswer';
import { preferences } from '#metadata/preferences/preferences';
import { form, item, mandatory, table } from '#server/builders/forms';
import { bare } from '../bareBinding/forms/driver';
import type { Uploads } from '../bareBinding/forms/uploads';
import { openMarket } from '../market/market';
import { sealRequests } from '../suites/forms/sealRequests';
import { newFormId, openForm } from '../suites/forms/stage';
import { dialogTexts } from './plainDialogs';

const pfus = { path: '/fulfilment/pfus' };
const filesOf = (...names: string[]) => names.map((name) => new File(['paper'], name));

describe.each([
  ['plain', false],
  ['sealed', true],
])('a %s upload', (_way, encryption) => {
  // The form has a password of its own and another in a table row, so that a test can check that
  // passwords are left out at both levels.
  async function openPanel() {
    const formId = newFormId();
    const row = form(newFormId(), [item('PIN', 'PASSWORD'), item('CARD', 'TEXT')]);
    const papers = mandatory('PAPERS', 'UPLOADPANEL', { uploadFileFormats: 'PDF,jpg' });
    const forms = [form(formId, [item('KEY', 'PASSWORD'), table(row), papers]), row];
    if (encryption) sealRequests();
    const market = await openMarket({ forms, encryption });
    const modelData = { KEY: 's3cret', [row.id]: [{ PIN: 's3cret', CARD: 'A&B' }] };
    const manager = await openForm({ formId, modelData });
    return {
      market,
      manager,
      rowsId: row.id,
      panel: bare.field(manager, 'PAPERS'),
      /** Resolves to the names of the stored files, or to "failed". */
      upload: () =>
        new Promise((resolve) =>
          manager.uploadFile(
            'state',
            (result) =>
              resolve(result !== 'uploaded' && result.FileData.map((one) => one.originalFileName)),
            () => resolve('failed'),
          ),
        ),
      // Gives undefined as long as the model has no entry for the panel, and an empty list after a
      // reset. The tests tell these two apart.
      inModel: () =>
        (manager.getModelData().PAPERS as FileRecord[] | undefined)?.map((one) => one.filename),
    };
  }

  test('goes on only when every file is stored', async () => {
    const { market, manager, panel, upload, inModel } = await openPanel();
    // The panel accepts PDF and jpg only, so the png doesn't count, and the mandatory panel still
    // lacks a file.
    await panel.addFiles(...filesOf('scan.png'));
    expect([manager.isFormValid(), panel.message()]).toEqual([
      false,
      expect.stringMatching(/required/),
    ]);

    // The case of an extension doesn't matter: both names pass the check against 'PDF', and the
    // form is valid before anything is sent.
    await panel.addFiles(...filesOf('a.pdf', 'virus.Pdf'));
    expect([manager.isFormValid(), panel.message()]).toEqual([true, '']);
    expect(await upload()).toBe('failed');
    // One refused file fails the whole upload, and the model gets no record, not even of a.pdf.
    expect([panel.message(), inModel()]).toEqual(['File type not supported', undefined]);
    expect(await market.requests(pfus)).toHaveLength(1);

    const { queue } = manager.findField('PAPERS') as Uploads;
    await panel.addFiles(...filesOf('c.pdf'));
    // The first waiting file is virus.Pdf here, since a.pdf and c.pdf are the ones that end up
    // stored. Without this removal, the refused file would still be in the queue for the next
    // attempt.
    queue.remove(queue.waiting[0] as File);
    expect(await upload()).toEqual(['a.pdf', 'c.pdf']);
    expect([inModel(), manager.isFormValid()]).toEqual([['a.pdf', 'c.pdf'], true]);

    manager.resetUploadPanel();
    expect([inModel(), manager.isFormValid()]).toEqual([[], false]);
  });

  test('names its form and page, and carries the data without passwords', async () => {
    const { market, manager, rowsId, panel, upload } = await openPanel();
    manager.model.updateField('INCIDENT_PAGE_CODE', 'CLAIM');
    await panel.addFiles(...filesOf('a.pdf'));
    await upload();
    const [sent] = await market.requests(pfus);
    // The metadata is compared as text, so the order of its keys counts: the rows from the opening
    // data come first, then the page code that was set later. KEY and PIN must both be absent.
    expect(sent?.fields).toMatchObject({
      'Item-Id': 'PAPERS',
      'Form-Id': manager.formId,
      'Form-MetaData': JSON.stringify({ [rowsId]: [{ CARD: 'A&B' }], INCIDENT_PAGE_CODE: 'CLAIM' }),
      INPUT_ACTION: 'FILE_ATTACH_ACTION',
      PAGE_CODE_TYPE: 'CLAIM',
    });
    expect(sent?.fields.encrypted).toBe(encryption ? 'true' : undefined);
    // A sealed request has no separate file part, so its list of files is empty even though a.pdf
    // is uploaded.
    expect(sent?.files).toEqual(encryption ? [] : ['a.pdf']);
  });

  test('goes out beside a picture and a long text', async () => {
    const { market, manager, panel, upload } = await openPanel();
    // The picture adds 50,022 characters to the model. The text below adds 3,500, which are 9,500
    // bytes in UTF-8. The upload must succeed beside them and still carry the incident's id.
    manager.model.updateField('PHOTO', `data:image/png;base64,${'A'.repeat(50_000)}`);
    manager.model.updateField('NOTE', 'नमस्ते '.repeat(500));
    manager.model.updateField('INCIDENT_ID', '501');
    await panel.addFiles(...filesOf('a.pdf'));
    expect(await upload()).toEqual(['a.pdf']);
    const [sent] = await market.requests(pfus);
    expect(JSON.parse(sent?.fields['Form-MetaData'] ?? '')).toMatchObject({ INCIDENT_ID: '501' });
  });

  test('can be tried again after too small a limit and after a failed request', async () => {
    const { market, panel, upload } = await openPanel();
    await panel.addFiles(...filesOf('a.pdf'));
    // With a limit of 0 the upload fails before any request is made. The spy has to be restored,
    // or the later attempts would stop here too.
    const limit = vi.spyOn(preferences, 'getMaximumFileSize').mockReturnValue(0);
    expect([await upload(), await market.requests(pfus)]).toEqual(['failed', []]);
    expect(panel.message()).toBe('File size shouldnot exceeded by more than 0MB');
    limit.mockRestore();

    // Only one request gets this failure. The last attempt succeeds without adding a.pdf again, so
    // a failed upload must keep its file in the queue.
    await market.answer(pfus, { status: 500, times: 1 });
    expect(await upload()).toBe('failed');
    expect([panel.message(), dialogTexts()]).toEqual([
      'Exception occured while uploading the file',
      [],
    ]);
    expect(await upload()).toEqual(['a.pdf']);
  });
});
