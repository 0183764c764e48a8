/*
 * Declares tests that any binding must pass for its panels for files. The open function below
 * builds a form, and its helpers add files, start the upload and tell where a file is: still
 * waiting in its panel or already stored in the model. An upload ends in done or failed. To act in
 * the middle of one, a test holds the answer with market.hold before it starts the upload, and
 * releases it afterwards.
 */
import { expect, onTestFinished, test, vi } from 'vitest';
import { page, userEvent } from 'vitest/browser';
import { leaving } from '#core/leaving/leaving';
import { isBeingSent } from '#core/leaving/sentParts';
import type { UploadPanel } from '#forms/contract/panels';
import { VFEC } from '#forms/formEvents';
import type { FormConfig } from '#forms/manager/formManager';
import { hasUnsentInput } from '#forms/submission/unsentInput';
import type { PanelRecord } from '#forms/uploads/fileRecords';
import type { UploadSettings } from '#forms/uploads/uploadPanels';
import { element } from '#kit/document/element';
import type { LibFormWrapper } from '#kit/fields/form/formWrapper';
import { preferences } from '#metadata/preferences/preferences';
import { type Form, form, type Item, item, mandatory, rows } from '#server/builders/forms';
import { watchDialogs } from '../../../market/dialogs';
import { openMarket } from '../../../market/market';
import { sealRequests } from '../sealRequests';
import { elementOf, newFormId, openForm } from '../stage';
import type { PanelsDriver } from './driver';
import { tabsIn, tabsOf } from './tabStage';

/**
 * Picks out the requests that carry the files, so that a test can hold them, wait for them or let
 * them fail.
 */
const pfus = { path: '/fulfilment/pfus' };
const paper = (name: string) => new File(['paper'], name);
/**
 * A stored file as the model keeps it. Its reference "AT-9" is what view mode must ask for, and
 * the key has to keep this spelling, because the wrapper returns the record under the same one.
 */
const old = { state: 'done', filename: 'old.pdf', enryptedFileName: 'AT-9' };

/** Some bindings accept no files at all unless there is a list of formats. */
const panel = (id: string, properties?: object) =>
  item(id, 'UPLOADPANEL', { uploadFileFormats: 'pdf', ...properties });

interface Around extends FormConfig {
  forms?: Form[];
  encryption?: boolean;
}

const button = (name: string) => page.getByRole('button', { name, exact: true });

export function uploadCases(driver: PanelsDriver): void {
  // Opens a form with these items. The callbacks are new for each call, so their counts start at
  // zero.
  async function open(items: Item[], { forms = [], encryption, ...config }: Around = {}) {
    const whole = form(newFormId(), items);
    if (encryption) sealRequests();
    const market = await openMarket({ forms: [whole, ...forms], encryption });
    const manager = await openForm({ formId: whole.id, ...config });
    const [done, failed] = [vi.fn(), vi.fn()];
    const field = (itemId: string, index?: number) => driver.field(manager, itemId, index);
    return {
      market,
      manager,
      field,
      done,
      failed,
      view: elementOf(manager),
      upload: (settings?: UploadSettings) => manager.uploadFile('state', done, failed, settings),
      /** Chooses one file after the other, like a user. */
      async add(itemId: string, ...names: string[]) {
        for (const name of names) await field(itemId).addFiles(paper(name));
      },
      /** Adds "0.pdf" to the first row, and "1.pdf" to the second. */
      async addToRows() {
        for (const index of [0, 1]) await field('DOCS', index).addFiles(paper(`${index}.pdf`));
      },
      // Counts the files that are chosen but not yet stored. Together with inModel this shows a
      // file moving: before the upload it counts here, afterwards its name is in the model and the
      // count is 0.
      waiting: (itemId: string) =>
        (manager.findField(itemId) as unknown as UploadPanel).uploadReady().length,
      inModel: (itemId: string) =>
        (manager.model.getValue(itemId) as PanelRecord[]).map(({ filename }) => filename),
    };
  }

  test('a locked panel neither adds nor removes', async () => {
    const { manager, view, field, add } = await open([panel('DOCS', { readOnlyInd: 'Y' })], {
      modelData: { DOCS: [old] },
    });
    const asked = vi.fn();
    // A click on the file input would open the browser's dialog for choosing files. It is stopped
    // and counted here instead, also when a script of the binding triggers it.
    view.addEventListener('click', (event) => {
      if (!(event.target as Element).matches('input[type="file"]')) return;
      event.preventDefault();
      asked();
    });
    // The names are sorted, so that the comparison does not depend on the order in which a panel
    // lists its files.
    const files = () => field('DOCS').shown().split(', ').sort();
    const expectLocked = async (...names: string[]) => {
      // Each visible button must be disabled and must also do nothing when clicked. The click is
      // forced, because a normal one would wait for the button to become enabled.
      for (const one of view.querySelectorAll('button')) {
        if (!one.checkVisibility()) continue;
        expect(one).toBeDisabled();
        await userEvent.click(one, { force: true });
      }
      expect([files(), asked.mock.calls]).toEqual([names, []]);
    };
    await expectLocked('old.pdf');
    manager.setReadOnlyFields(['DOCS'], false);
    // The name contains markup on purpose. If it were inserted as HTML, "<b>" would vanish from
    // the text that is read back.
    await add('DOCS', '<b>a.pdf');
    manager.setReadOnlyFields(['DOCS'], true);
    await expectLocked('<b>a.pdf', 'old.pdf');

    // The counter-check: once unlocked, the same buttons work and the input is clicked once.
    // Without it, the empty list of calls above could also mean that the listener notices nothing.
    manager.setReadOnlyFields(['DOCS'], false);
    await button('Add Files').click();
    await button('Remove <b>a.pdf').click();
    expect([files(), asked.mock.calls.length]).toEqual([['old.pdf'], 1]);
  });

  test('a double tap removes one file only, and hits nothing that has moved there', async () => {
    const { field, add } = await open([panel('DOCS')]);
    await add('DOCS', 'a.pdf', 'b.pdf', 'c.pdf');
    // Takes the file that the panel shows first, which need not be the one that was added first.
    // When it goes, the next file may move under the pointer.
    const [first, ...others] = field('DOCS').shown().split(', ');
    const tapped = vi.fn();
    const stop = new AbortController();
    onTestFinished(() => stop.abort());
    const noteTap = ({ detail }: MouseEvent) => tapped(detail);
    // Listening on the document in the capture phase notes a click before the elements below can
    // stop it. The single entry with the detail 1 means that the second tap led to no click at
    // all. The signal removes the listener, since the document outlives the test.
    document.addEventListener('click', noteTap, { capture: true, signal: stop.signal });
    await button(`Remove ${first}`).dblClick();
    expect(field('DOCS').shown()).toBe(others.join(', '));
    expect(tapped.mock.calls).toEqual([[1]]);
  });

  test('a mandatory panel needs a waiting or a stored file', async () => {
    const { manager, field, add } = await open([panel('DOCS', { requiredInd: 'Y' })]);
    const message = driver.missingFilesText ?? 'DOCS is required.';
    // Checks twice, because a repeated check must not add the message a second time.
    for (const _ of ['once', 'again']) expect(manager.isFormValid()).toBe(false);
    expect(field('DOCS').messages()).toEqual([message]);
    expect(field('DOCS').control()).toHaveAccessibleDescription(message);
    await add('DOCS', 'a.pdf');
    expect([field('DOCS').messages(), manager.isFormValid()]).toEqual([[], true]);
    manager.clearValues(['DOCS']);
    expect([field('DOCS').shown(), manager.isFormValid()]).toEqual(['', false]);

    // A stored file that code puts into the model satisfies the panel as well as a waiting one
    // does, and it also takes the message away. Resetting the panel then removes even this stored
    // file.
    manager.model.setValue('DOCS', [old]);
    expect([field('DOCS').shown(), manager.isFormValid()]).toEqual(['old.pdf', true]);
    expect(field('DOCS').messages()).toEqual([]);
    manager.resetUploadPanel();
    expect([field('DOCS').shown(), manager.isFormValid()]).toEqual(['', false]);
  });

  test.each([
    ['plain', false],
    ['sealed', true],
  ])('the files of a failed %s upload wait on', async (_way, encryption) => {
    const dialogs = watchDialogs();
    const opened = await open([panel('DOCS')], { encryption });
    const { market, view, field, add, upload, done, failed, waiting, inModel } = opened;
    // The first argument is the total number of failures so far. Dialogs are taken out of the list
    // as they are read, so an earlier message is not counted again. Splitting the text at the
    // message gives two parts only if the message occurs exactly once, in a dialog or on the page.
    const expectFailure = async (times: number, message: string) => {
      upload();
      await vi.waitFor(() => expect(failed).toHaveBeenCalledTimes(times));
      const told = [...dialogs.splice(0).map((one) => one.message), view.textContent].join();
      expect(told.split(message)).toHaveLength(2);
      expect([field('DOCS').shown(), waiting('DOCS'), done.mock.calls]).toEqual(['a.pdf', 1, []]);
    };
    await add('DOCS', 'a.pdf');
    // With a limit of 0 MB, even the five bytes of "paper" are too many.
    const limit = vi.spyOn(preferences, 'getMaximumFileSize').mockReturnValue(0);
    onTestFinished(() => limit.mockRestore());
    await expectFailure(1, 'File size shouldnot exceeded by more than 0MB');
    // The limit must be lifted here, or the next attempt would fail for its size again and not
    // because of the server. The restore at the end of the test covers a failure before this line.
    limit.mockRestore();
    // Only one request gets this status, so the third attempt succeeds with the file that has
    // waited since the start, without the user choosing it again.
    await market.answer(pfus, { status: 500, times: 1 });
    await expectFailure(2, 'Exception occured while uploading the file');
    await expect.poll(() => page.getByRole('progressbar').query()).toBeNull();

    upload();
    await vi.waitFor(() => expect(done).toHaveBeenCalledOnce());
    expect([inModel('DOCS'), waiting('DOCS')]).toEqual([['a.pdf'], 0]);
  });

  test('files in rows and in a closed tab are stored with their row and tab', async () => {
    const row = form(newFormId(), [panel('DOCS')]);
    const { forms, panel: tabPanel } = tabsOf([[panel('PLANS')], [item('CITY', 'TEXT')]]);
    const opened = await open([rows(row, 2), tabPanel], { forms: [row, ...forms] });
    const { manager, field, add, addToRows, upload, done, waiting } = opened;
    const tap = (title: string) => userEvent.click(tabsIn(driver, manager).head(title));
    await addToRows();
    await add('PLANS', 'a.pdf', 'b.pdf');
    // Leaving the tab and coming back must not lose the waiting files, nor the means to remove one
    // of them.
    await tap('Tab 2');
    await tap('Tab 1');
    await button('Remove b.pdf').click();
    expect(field('PLANS').shown()).toBe('a.pdf');

    // The upload starts while the tab with PLANS is closed, so its file has to be found without
    // the panel being in view.
    await tap('Tab 2');
    upload();
    await vi.waitFor(() => expect(done).toHaveBeenCalledOnce());
    expect(manager.getModelData()).toMatchObject({
      [row.id]: { DOCS: [[{ filename: '0.pdf' }], [{ filename: '1.pdf' }]] },
      PLANS: [{ filename: 'a.pdf' }],
    });
    await tap('Tab 1');
    expect([field('PLANS').shown(), waiting('PLANS')]).toEqual(['a.pdf', 0]);
  });

  test('files follow their row when one before it is removed during the upload', async () => {
    const row = form(newFormId(), [panel('DOCS')]);
    const opened = await open([rows(row, 2)], { forms: [row] });
    const { market, manager, addToRows, upload, done, failed } = opened;
    await addToRows();
    const release = await market.hold(pfus);
    upload();
    // Waits until the files of both rows are on their way. Only then does removing the first row
    // leave an answer whose row is gone and another whose row has moved from index 1 to 0.
    await market.untilRequested(pfus, 2);
    manager.removeAt(0, row.id);
    await release();
    // Bindings differ in whether the lost row makes the upload fail, but "1.pdf" must be stored in
    // the remaining row either way.
    const [expected, other] = driver.succeedsWithoutRow ? [done, failed] : [failed, done];
    await vi.waitFor(() => expect(expected).toHaveBeenCalledOnce());
    expect(other).not.toHaveBeenCalled();
    expect(manager.getModelData()).toMatchObject({
      [row.id]: { DOCS: [[{ filename: '1.pdf' }]] },
    });
  });

  test('the user would lose a stored file with a form that is not sent', async () => {
    const { manager, add, upload, done } = await open([panel('DOCS')], {
      modelData: { DOCS: [old] },
    });
    expect(hasUnsentInput(manager)).toBe(false);
    await add('DOCS', 'a.pdf');
    upload();
    await vi.waitFor(() => expect(done).toHaveBeenCalledOnce());
    // The file is stored by now and no longer waits, but the form that refers to it has not been
    // sent. The file that was there from the start did not count, and neither does this one once
    // the model is marked as unchanged.
    expect(hasUnsentInput(manager)).toBe(true);
    manager.model.setDataChanged(false);
    expect(hasUnsentInput(manager)).toBe(false);
  });

  test('while its files go out before a form, the user can only take them back', async () => {
    const opened = await open([item('CITY', 'TEXT'), panel('DOCS')], {
      modelData: { CITY: 'Pune' },
    });
    const { market, manager, field, add } = opened;
    await add('DOCS', 'a.pdf');
    const release = await market.hold(pfus);
    // Moving the focus from the callback proves that the form is usable again by the time it runs.
    const next = vi.fn(() => field('CITY').control().focus());
    manager.uploadFile('state', next);
    await market.untilRequested(pfus);
    await field('CITY').attemptInput();
    expect(manager.model.getValue('CITY')).toBe('Pune');

    // Removing the file is the one thing that still works during the upload. What follows the
    // upload must run all the same, and the answer that comes late must not bring the file back.
    await button('Remove a.pdf').click();
    await release();
    await vi.waitFor(() => expect(next).toHaveBeenCalledOnce());
    expect([field('DOCS').shown(), document.activeElement]).toEqual(['', field('CITY').control()]);
  });

  test('a form is not sent if its user has removed a mandatory file while that went out', async () => {
    const docs = panel('DOCS', { requiredInd: 'Y' });
    const { market, manager, field, add, upload, done, failed } = await open([docs]);
    // Makes the form valid, starts the upload and removes the only file before the answer comes,
    // so the earlier check no longer holds when the upload ends.
    const removeDuring = async (settings?: UploadSettings) => {
      await add('DOCS', 'a.pdf');
      expect(manager.isFormValid()).toBe(true);
      const release = await market.hold(pfus);
      upload(settings);
      await button('Remove a.pdf').click();
      await release();
    };
    await removeDuring();
    await vi.waitFor(() => expect(failed).toHaveBeenCalledOnce());
    const message = driver.missingFilesText ?? 'DOCS is required.';
    expect([done.mock.calls, field('DOCS').messages()]).toEqual([[], [message]]);

    // With this setting the same removal does not stop the sending. As done is called once in the
    // whole test, the first round cannot have reached it.
    await removeDuring({ mayLackFiles: true });
    await vi.waitFor(() => expect(done).toHaveBeenCalledOnce());
  });

  test('what follows an upload is sent from where the user has pressed for that', async () => {
    const { market, manager, add } = await open([panel('DOCS')]);
    await add('DOCS', 'a.pdf');
    // Builds two widgets outside the form, each with a button, so that the origin of a request can
    // be told apart by widget.
    const widgets = ['Send', 'Search'].map((name) => {
      const widget = element('div', { 'data-widgetid': name }, element('button', {}, name));
      document.body.append(widget);
      onTestFinished(() => widget.remove());
      return widget;
    });
    const release = await market.hold(pfus);
    const send = vi.fn(() => {
      // The request begins only here, after the upload, and must still be ended, because this
      // state is shared beyond the test.
      const end = leaving.beginRequest({ isChange: true });
      onTestFinished(() => end());
      return widgets.map(isBeingSent);
    });
    // On the desktop, a mask covers the page during the upload.
    const press = async (name: string) => {
      (button(name).element() as HTMLElement).focus();
      await userEvent.keyboard('{Enter}');
    };
    await press('Send');
    manager.uploadFile('state', send);
    // This press comes while the upload is under way. The request must belong to "Send", where the
    // user was when the upload started, and not to the place of the latest press.
    await press('Search');
    await release();
    await vi.waitFor(() => expect(send).toHaveReturnedWith([true, false]));
  });

  test('the wrapper tells what its panels hold, and empties those that are named', async () => {
    const { manager, add } = await open([panel('DOCS'), mandatory('PLANS', 'UPLOADPANEL')], {
      modelData: { DOCS: [old] },
    });
    const wrapper = manager.wrapper as unknown as LibFormWrapper;
    const all = wrapper.getUploadPanelCmp();
    const waiting = () => wrapper.getUploadPanelQueuedState(all);
    // Invalid because the mandatory PLANS is empty. The stored file in DOCS does not count as
    // queued, so the count is 0.
    expect([wrapper.validateUploadPanel(all), waiting()]).toEqual([false, [{ id: [], count: 0 }]]);
    await add('DOCS', 'a.pdf');
    // An empty panel reports one blank entry with the total as the text "0". A filled one reports
    // an entry for each file, and each carries the total as a number: one stored and one queued
    // make 2.
    const nothing = { state: '', filename: '', totalcount: '0' };
    const DOCS = [
      { state: 'done', filename: 'old.pdf', totalcount: 2 },
      { state: 'queued', filename: 'a.pdf', totalcount: 2 },
    ];
    expect(wrapper.getUploadPanelFileStatus(all)).toEqual({ DOCS, PLANS: [nothing] });
    expect(wrapper.getUploadPanelFileStatus(all, ['PLANS'])).toEqual({ PLANS: [nothing] });
    expect(waiting()).toEqual([{ id: [expect.any(String)], count: 1 }]);

    // Without names nothing is emptied and the result is empty. With a name, the panel loses its
    // stored and its waiting files, and the result holds the records of what was there.
    expect(wrapper.clearUploadPanel(all)).toEqual({});
    expect(wrapper.clearUploadPanel(all, ['DOCS']).DOCS?.[0]).toMatchObject({
      enryptedFileName: 'AT-9',
      attachmentRefNumber: '',
    });
    expect([waiting()[0].count, manager.getModelData().DOCS]).toEqual([0, []]);
    const handler = vi.fn();
    // Nothing waits any more, so the handler is called at once, before uploadFile returns.
    wrapper.uploadFile('state', handler);
    expect(handler.mock.calls).toEqual([['uploaded']]);
  });

  test('in view mode a double tap asks for a stored file once', async () => {
    const { manager } = await open([panel('DOCS')], { mode: 'view', modelData: { DOCS: [old] } });
    const asked = vi.fn();
    // A binding may ask for the file through the click event or through downLoadFile. Both lead to
    // the same mock, so one call in total is expected, whichever way is taken.
    manager.registerHandler(VFEC.CLICK, 'DOCS', (_form, _event, _id, reference) =>
      asked(reference),
    );
    vi.spyOn(manager, 'downLoadFile').mockImplementation(({ attachmentRefNumber }) =>
      asked(attachmentRefNumber),
    );
    await page.getByText('old.pdf').dblClick();
    expect(asked.mock.calls).toEqual([['AT-9']]);
  });

  test.each(['edit', 'view'] as const)(
    "in %s mode, no letter in a stored file's name hides its ending",
    async (mode) => {
      // The character U+202E makes the text after it run from right to left, so this name would
      // look like "photo_exe.jpg". The text on the page must come without it and show the real
      // ending.
      const turned = { ...old, filename: 'photo_\u202egpj.exe' };
      await open([panel('DOCS')], { mode, modelData: { DOCS: [turned] } });
      await expect.element(page.getByText('photo_gpj.exe', { exact: true })).toBeVisible();
    },
  );
}
