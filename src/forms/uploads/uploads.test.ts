import { describe, expect, test, vi } from 'vitest';
import { preferences } from '#metadata/preferences/preferences';
import { standIn } from '#test/standIn';
import { formOf, itemOf } from '../checks/formFixture';
import type { UploadPanel } from '../contract/panels';
import { FormModel } from '../model/formModel';
import {
  messagesOf,
  readUploadAnswer,
  type UploadAnswer,
  type UploadOutcome,
  uploadFailureMessage,
} from './uploadAnswer';
import { exceedsSizeLimit, isAcceptedFile } from './uploadLimits';
import { isUploadPanelValid, uploadFile } from './uploadPanels';
import { UploadQueue } from './uploadQueue';

// The limit is a text that counts megabytes. Both the size check and the expected message with 2MB
// depend on it.
vi.spyOn(preferences, 'getMaximumFileSize').mockReturnValue('2');

/**
 * The queue compares files by identity, so a test must pass the same objects throughout, not equal
 * copies.
 */
type File = { name: string };

const [a, b, c] = [{ name: 'a.pdf' }, { name: 'b.pdf' }, { name: 'c.pdf' }];
const stored = ({ name }: File) => ({ success: 'true', originalFileName: name });
const refused = { error: 'File type not supported' };
const answerOf = (...FileData: object[]) => ({ response: { FileData } });

// Only the part after the last dot counts, in any case, so `scan.pdf.png` is refused for
// `PDF,jpg`. Formats are split at the comma alone: with `pdf, jpg`, a jpg file is refused.
test.each([
  ['scan.Pdf', 'PDF,jpg', true],
  ['scan.pdf.png', 'PDF,jpg', false],
  ['photo.jpg', 'pdf, jpg', false],
  ['any', '*', true],
  ['scan.', undefined, false],
])('%s is among %j: %s', (name, formats, isAccepted) => {
  expect(isAcceptedFile(name, formats)).toBe(isAccepted);
});

test('files may weigh exactly the limit together', () => {
  // Two halves make 2 × 1,048,576 = 2,097,152 bytes, which is still allowed. One more byte is too
  // much.
  const half = { size: 1024 * 1024 };
  expect(exceedsSizeLimit([half, half])).toBe(false);
  expect(exceedsSizeLimit([half, half, { size: 1 }])).toBe(true);
});

describe('an answer', () => {
  const tooLarge = 'File size shouldnot exceeded by more than 2MB';

  // Entries may come in another order than the files, and a stored file may come back under a
  // changed name, as `a_1.pdf` does for `a`. A file that the answer leaves out counts as unsent.
  // An entry with an error is not stored, even if it also claims success. Two files that fail for
  // the same reason give one message.
  test.each<[UploadAnswer | undefined, File[], string[]]>([
    [answerOf(stored(b), { ...stored(a), success: true }), [a, b], []],
    [answerOf(stored(b), refused), [b], [refused.error]],
    [answerOf(stored({ name: 'a_1.pdf' }), { error: 'FileSizeExceeds' }), [a], [tooLarge]],
    [answerOf(stored(b)), [b], [uploadFailureMessage()]],
    [answerOf({ success: 'false' }, { ...stored(b), error: 'x' }), [], [uploadFailureMessage()]],
    [{ response: { error: 'FileSizeExceeds' } }, [], [tooLarge]],
    [{ response: { message: 'The order is closed.' } }, [], ['The order is closed.']],
    [{ success: false }, [], [uploadFailureMessage()]],
    [undefined, [], [uploadFailureMessage()]],
  ])('%j has stored %j', (answer, files, messages) => {
    const outcome = readUploadAnswer(answer, [a, b]);
    expect(outcome.stored.map(({ file }) => file)).toEqual(files);
    // Two files were sent, and each must be either stored or unsent, so one stored file leaves 2 -
    // 1 = 1 unsent.
    expect([messagesOf(outcome), outcome.unsent.length]).toEqual([messages, 2 - files.length]);
  });

  test('gives the record for the model', () => {
    // The original name fills two members of the record, and `FileSize` becomes `filesize`.
    const entry = { ...stored(a), enryptedFileName: 'X1', FileSize: 5 };
    expect(readUploadAnswer(answerOf(entry), [a]).stored[0]?.record).toEqual({
      state: 'done',
      originalFileName: 'a.pdf',
      filename: 'a.pdf',
      enryptedFileName: 'X1',
      filesize: 5,
    });
  });
});

describe('a file that was stored beside a refused one', () => {
  function afterRefusal() {
    // The model starts with an older record inside row 0 of `R`, so the tests also show that
    // writing keeps what was there.
    const model = new FormModel({ preData: { R: [{ P: [{ filename: 'old.pdf' }] }] } });
    const queue = new UploadQueue<File>(model, () => ({ itemId: 'P', index: 0, multiFormId: 'R' }));
    const inModel = () =>
      (model.getValue('P', 0, 'R') as { filename: string }[]).map(({ filename }) => filename);
    queue.add(a);
    queue.add(b);
    // `a` leaves the waiting list, but `b` stays in it and the outcome has an unsent file, so
    // nothing is written yet. `stored` already counts the old record and `a`, while the model has
    // only the old one.
    queue.settle(readUploadAnswer(answerOf(stored(a), refused), [a, b]));
    expect([queue.waiting, queue.stored.length, inModel()]).toEqual([[b], 2, ['old.pdf']]);
    return { queue, inModel };
  }

  test('reaches the model when nothing is left to send', () => {
    const { queue, inModel } = afterRefusal();
    // Removing the last waiting file writes the records that were held back.
    queue.remove(b);
    expect(inModel()).toEqual(['old.pdf', 'a.pdf']);
  });

  test('reaches the model with the next good upload', () => {
    const { queue, inModel } = afterRefusal();
    queue.add(c);
    // `b` is still waiting, but this outcome has no unsent file. That alone makes the queue write,
    // and `a` goes along with `c`.
    queue.settle(readUploadAnswer(answerOf(stored(c)), [c]));
    expect(inModel()).toEqual(['old.pdf', 'a.pdf', 'c.pdf']);
  });

  test('is forgotten with all others by a reset', () => {
    const { queue, inModel } = afterRefusal();
    queue.reset();
    expect([queue.waiting, queue.stored, queue.fileData, inModel()]).toEqual([[], [], [], []]);
  });
});

// The queue wraps what it reads in a list and flattens it, so one object and a list of objects end
// up alike. The model holds a list afterwards.
test('a single record in the model counts as a list, and stays when a file joins it', () => {
  const model = new FormModel({ preData: { P: { filename: 'old.pdf' } } });
  const queue = new UploadQueue<File>(model, () => ({ itemId: 'P' }));
  queue.add(a);
  queue.settle(readUploadAnswer(answerOf(stored(a)), [a]));
  expect(model.md.P).toMatchObject([{ filename: 'old.pdf' }, { filename: 'a.pdf' }]);
});

// The file is withdrawn before its answer arrives. Only stored files that are still waiting are
// kept, so `b` survives the removal of `a`, and nothing survives a reset.
test.each<[string, (queue: UploadQueue<File>) => void, string[]]>([
  ['removed', (queue) => queue.remove(a), ['b.pdf']],
  ['dropped by a reset', (queue) => queue.reset(), []],
])('a file that is %s during its upload stays out of the form', (_, withdraw, names) => {
  const queue = new UploadQueue<File>(new FormModel(), () => ({ itemId: 'P' }));
  queue.add(a);
  queue.add(b);
  withdraw(queue);
  queue.settle(readUploadAnswer(answerOf(stored(a), stored(b)), [a, b]));
  expect(queue.stored.map(({ filename }) => filename)).toEqual(names);
  expect(queue.fileData).toHaveLength(names.length);
});

/** Creates a panel that sends one request for each file. The test provides the answers. */
function panelWith(files: File[], more: Partial<UploadPanel> = {}) {
  const queue = new UploadQueue<File>(new FormModel(), () => ({ itemId: 'P' }));
  for (const file of files) queue.add(file);
  let report: (outcome: UploadOutcome<File>) => void;
  // `fileData` is the queue's own array, which `settle` extends in place, so the panel sees later
  // entries too. A reset of the queue would replace the array and break this link.
  return Object.assign(
    standIn<UploadPanel>({
      fileData: queue.fileData,
      // Read at each call, so files added or removed during an upload are noticed.
      uploadReady: () => queue.waiting,
      uploadFiles: vi.fn((given) => {
        report = given;
      }),
      markInvalid: vi.fn(),
      clearInvalid: vi.fn(),
      ...more,
    }),
    {
      queue,
      // The queue is settled before the report, because whoever receives the report may ask the
      // panel at once for its waiting files and its entries.
      answer(file: File, entry: object = stored(file)) {
        const outcome = queue.withoutRemoved(readUploadAnswer(answerOf(entry), [file]));
        queue.settle(outcome);
        report(outcome);
      },
    },
  );
}

/**
 * Spreading the list gives the keys 0, 1 and so on, which match the item ids, so each panel
 * belongs to its item.
 */
const formWith = (...panels: UploadPanel[]) =>
  formOf(
    panels.map((_, index) => itemOf(String(index), 'UPLOADPANEL')),
    { ...panels } as never,
  );

const hidden = { isVisible: () => false };

test.each<[File[], Partial<UploadPanel>, boolean]>([
  [[], {}, false],
  [[a], {}, true],
  [[], { fileUploadedFlag: true }, true],
  [[], { allowBlank: true }, true],
  [[], hidden, true],
  [[], { isDisabled: () => true }, true],
])('mandatory panels with %j and %o are valid: %s', (files, state, isValid) => {
  // `state` comes last, so a row can override `allowBlank`. There are two panels because an
  // invalid first one must not keep the second from being marked.
  const panels = [1, 2].map(() => panelWith(files, { allowBlank: false, ...state }));
  expect(isUploadPanelValid(formWith(...panels))).toBe(isValid);
  for (const { markInvalid } of panels) expect(markInvalid).toHaveBeenCalledTimes(isValid ? 0 : 1);
});

describe('an upload', () => {
  function start(...panels: UploadPanel[]) {
    const form = formWith(...panels);
    const [done, failed] = [vi.fn(), vi.fn()];
    uploadFile(form, done, failed);
    return { form, done, calls: () => [done.mock.calls.length, failed.mock.calls.length] };
  }

  test('calls back at once when no shown panel has a file', () => {
    // The file in the hidden panel is not sent. With no entries stored either, the callback gets a
    // plain text instead of a result.
    expect(start(panelWith([]), panelWith([a], hidden)).done.mock.calls).toEqual([['uploaded']]);
  });

  test('calls back once after the last file, with all that is stored so far', () => {
    const [first, second] = [panelWith([a, b]), panelWith([c])];
    const { done, calls } = start(first, second);
    first.answer(a);
    second.answer(c);
    expect(calls()).toEqual([0, 0]);
    first.answer(b);
    // The entries follow the order of the panels, although `c` was answered before `b`. A second
    // upload finds nothing waiting and reports the same entries at once.
    const result = { FileData: [a, b, c].map(stored) };
    expect(done.mock.calls).toEqual([[result]]);
    expect(start(first, second).done.mock.calls).toEqual([[result]]);
  });

  test('goes on without the files that have been removed meanwhile', () => {
    const panel = panelWith([a, b]);
    const { calls } = start(panel);
    // The refusal that follows is for a file no longer in the queue, so it is marked as removed
    // and does not make the upload fail.
    panel.queue.remove(a);
    // The server may refuse such a file, or get it no more.
    panel.answer(a, refused);
    panel.answer(b);
    expect(calls()).toEqual([1, 0]);
  });

  test('reports a refusal only when no other file is on its way', () => {
    const [first, second] = [panelWith([a]), panelWith([b])];
    const { calls } = start(first, second);
    // The refusal is already known here, but the failure callback has to wait for `b`. The success
    // callback is then not called at all.
    first.answer(a, refused);
    expect(calls()).toEqual([0, 0]);
    second.answer(b);
    expect(calls()).toEqual([0, 1]);
  });

  test('also sends a file that the user has added meanwhile', () => {
    const panel = panelWith([a]);
    const { calls } = start(panel);
    // The upload has already started, yet it may not end with `a`, because `b` is now waiting in
    // the same panel.
    panel.queue.add(b);
    panel.answer(a);
    expect(calls()).toEqual([0, 0]);
    panel.answer(b);
    expect(calls()).toEqual([1, 0]);
  });

  test('that starts during another sends no file twice, and shares its end', () => {
    const panel = panelWith([a]);
    const { form, calls } = start(panel);
    const second = vi.fn();
    // `a` is still on its way, so this call sends nothing and only adds a second listener for the
    // end.
    uploadFile(form, second);
    panel.answer(a);
    expect(panel.uploadFiles).toHaveBeenCalledOnce();
    expect([calls(), second.mock.calls.length]).toEqual([[1, 0], 1]);
  });

  test('does not wait for files that a handler has taken out of a later panel', () => {
    const second = panelWith([b]);
    const first = panelWith([a]);
    const { uploadFiles } = first;
    // This empties the second panel while the first is being started. No answer for `b` will ever
    // come, so counting it in advance would keep the upload from ending.
    first.uploadFiles = (...given) => {
      second.queue.remove(b);
      uploadFiles(...given);
    };
    const { calls } = start(first, second);
    first.answer(a);
    expect(calls()).toEqual([1, 0]);
  });

  test('calls nothing for a form that has ended', () => {
    const panel = panelWith([a]);
    const { form, calls } = start(panel);
    // The answer still settles the queue, but neither callback may run once the form has ended.
    form.hasEnded = true;
    panel.answer(a);
    expect(calls()).toEqual([0, 0]);
  });
});
