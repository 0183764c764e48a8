/*
 * Checks the file name and type that `namedFile` derives from an answer's headers, and the default
 * name when no usable one is given.
 */
import { expect, it } from 'vitest';
import { namedFile } from './namedFile';

// `../../Log.txt` first becomes `.._.._Log.txt` and then loses its leading dots. `..` loses
// everything that way, so the default name steps in.
it.each([
  [`attachment; filename*=UTF-8''Q%26A+%E0%A4%AC%E0%A4%BF%E0%A4%B2%20100%.csv`, 'Q_A_बिल_100_.csv'],
  [`attachment; filename="sales.csv"; filename*=UTF-8''July%20sales.csv`, 'July_sales.csv'],
  ['inline; filename="a;b.pdf"', 'a_b.pdf'],
  ['attachment; filename=plain.pdf; size=3', 'plain.pdf'],
  ['attachment; filename="../../Log.txt"', '_.._Log.txt'],
  ['attachment; filename=".."', 'document.pdf'],
  ['inline', 'document.pdf'],
  [undefined, 'document.pdf'],
])('a document with the header %s is saved as %s', (disposition, name) => {
  const bytes = new ArrayBuffer(1);
  const file = namedFile({ bytes, type: 'application/PDF; charset=binary', disposition });
  expect([file.name, file.type]).toEqual([name, 'application/pdf']);
});

it('a spreadsheet without a name gets the ending by which phones know it', () => {
  const file = namedFile({ bytes: new ArrayBuffer(1), type: 'application/vnd.ms-excel' });
  expect(file.name).toBe('document.xls');
});
