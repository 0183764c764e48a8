/*
 * Checks that the folder in memory behaves as the file store needs: missing files are refused,
 * writes can append or start anew, and removed files are gone.
 */
import { expect, test } from 'vitest';
import { memoryFolder } from './memoryFolder';

test('a file grows, keeps its kind, and starts anew without its old content', async () => {
  const folder = memoryFolder();
  const inner = await folder.getDirectoryHandle('chosen', { create: true });
  await expect(inner.getFileHandle('bill.pdf', { create: false })).rejects.toThrow('bill.pdf');
  const write = async (position: number, data: Blob, options?: { keepExistingData: true }) => {
    const stored = await inner.getFileHandle('bill.pdf', { create: true });
    const stream = await stored.createWritable(options);
    await stream.write({ type: 'write', position, data });
    await stream.close();
    // The folder and the file are looked up again, which shows that the content belongs to the
    // names and not to one handle.
    const same = await folder.getDirectoryHandle('chosen', { create: true });
    const file = await (await same.getFileHandle('bill.pdf', { create: false })).getFile();
    return [file.name, file.type, await file.text()];
  };
  const pdf = new Blob(['₹ one'], { type: 'application/pdf' });
  expect(await write(0, pdf)).toEqual(['bill.pdf', 'application/pdf', '₹ one']);
  const grown = ['bill.pdf', 'application/pdf', '₹ one, two'];
  // The size is 7 bytes for 5 characters, so the text is added right at the end. The added blob
  // has no type, and the file keeps its own.
  expect(await write(pdf.size, new Blob([', two']), { keepExistingData: true })).toEqual(grown);
  // Without the option, both the old content and its type are dropped.
  expect(await write(0, new Blob(['new']))).toEqual(['bill.pdf', '', 'new']);
  await inner.removeEntry('bill.pdf');
  await expect(inner.getFileHandle('bill.pdf', { create: false })).rejects.toThrow('bill.pdf');
});
