/*
 * Follows files through the store in a real browser: from their creation or choice to an address,
 * and from the address back to the content. The callback pairs become promises, so a failure
 * callback shows up as a rejection that a test can expect.
 */
import { beforeEach, expect, test, vi } from 'vitest';
import type { Directory, Fail, FileEntry, FileWriter, Ok } from '../container';
import { fileChooser } from './chosenFiles';
import { files } from './files';

const answerOf = <T>(call: (ok: Ok<T>, fail: Fail) => void) => new Promise<T>(call);
const entryAt = (address: string) =>
  answerOf<FileEntry | Directory>((ok, fail) => files.resolve(address, ok, fail));
const fileAt = async (address: string) => {
  const entry = (await entryAt(address)) as FileEntry;
  // The entry's functions use no `this`, so they can be passed on without their object.
  return answerOf(entry.file);
};

// Soon after a click on the page, the browser would open its own window here, and close it at once.
beforeEach(() => void vi.spyOn(HTMLInputElement.prototype, 'click').mockReturnValue());

test('a log grows line by line, is found by its address, and can be removed', async () => {
  const folder = (await entryAt(files.dataDirectory)) as Directory;
  const openLog = (create: boolean) =>
    answerOf<FileEntry>((ok, fail) => folder.getFile('Log 1.txt', create, ok, fail));
  // Without `create`, a missing file is a failure and is not made silently.
  await expect(openLog(false)).rejects.toThrow();
  const log = await openLog(true);
  for (const line of ['₹ one\n', 'two\n']) {
    const writer = await answerOf<FileWriter>(log.createWriter);
    // A new writer begins at position 0, so it must first move to the end. The length counts
    // bytes: the first line has 6 characters but 8 bytes, since the rupee sign takes 3.
    writer.seek(writer.length);
    await answerOf<void>((ok, fail) => writer.write(line, ok, fail));
  }
  expect(await (await fileAt(log.address)).text()).toBe('₹ one\ntwo\n');
  await answerOf<void>(log.remove);
  await expect(entryAt(log.address)).rejects.toThrow();
  await expect(entryAt('file:///etc/hosts')).rejects.toThrow('/etc/hosts');
});

test('files that the user chooses come as addresses, whatever their names are', async () => {
  // The chosen addresses are joined by commas, and a bare percent sign cannot be decoded. Both
  // names therefore work only if they are encoded, as in "100%25.png".
  const names = ['bill, May.pdf', '100%.png'];
  // The promise calls `fileChooser` at once, so its input is already in the page on the next line.
  const chosen = answerOf<string>(fileChooser);
  const input = document.querySelector('input') as HTMLInputElement;
  const transfer = new DataTransfer();
  for (const name of names) transfer.items.add(new File([name], name));
  input.files = transfer.files;
  input.dispatchEvent(new Event('change'));
  const found = await Promise.all((await chosen).split(',').map(fileAt));
  expect(found.map(({ name, type }) => [name, type])).toEqual([
    [names[0], 'application/pdf'],
    [names[1], 'image/png'],
  ]);
  expect(await found[0]?.text()).toBe(names[0]);
});

test('a user who chooses nothing is told as a failure', async () => {
  const failed = vi.fn();
  fileChooser(() => {}, failed);
  document.querySelector('input')?.dispatchEvent(new Event('cancel'));
  expect(failed).toHaveBeenCalledOnce();
  expect(document.querySelector('input')).toBeNull();
});
