/*
 * Prints from the desk's menu and reads the page that opens, for a list, a grouped list and a
 * form. Both tests start with openPrinting, which sets the shared desk and adds a print function
 * that returns the new window. The rows are compared with the orders held by the server, so
 * changes made to those before printing show up on paper.
 */
import type { Page } from 'playwright-core';
import { afterEach, expect, it } from 'vitest';
import type { SampleServerOptions } from '#server/sampleServer';
import { type Desk, openDesk } from './deskStage';

let desk: Desk;
afterEach(() => desk.close());

async function openPrinting(options?: SampleServerOptions) {
  desk = await openDesk(options);
  const { page, context } = desk;
  // A form prints by itself and then closes its window. Menus ignore a second click within a second.
  await context.addInitScript('print = () => {}; MENUCLICKTIMESET = 0');
  // An init script runs only in documents that load later, so the page that is already open gets
  // the value here.
  await page.evaluate('MENUCLICKTIMESET = 0');
  return {
    ...desk,
    /** Chooses an entry of the menu "Print", and returns the window that opens. */
    async print(name: string): Promise<Page> {
      // Listening starts before the click, since a window that opens quickly would otherwise be
      // missed.
      const opening = context.waitForEvent('page');
      await page.getByRole('button', { name: 'Print', exact: true }).click();
      await page.getByRole('menuitem', { name, exact: true }).click();
      return opening;
    },
  };
}

async function printedRows(printed: Page): Promise<string[]> {
  // Reading all rows does not wait for them, so the table has to be there first.
  await printed.locator('table').first().waitFor();
  return printed.locator('tbody tr').allInnerTexts();
}

it('the orders print as a list, and a server that fails leaves no empty page', async () => {
  const { server, print, errors } = await openPrinting({
    settings: { setNegativeSignInAmountColumn: false },
  });
  const { all } = server.orders;
  // The default is evaluated only if the list is empty, and then fails the test with a clear
  // message.
  const [order = expect.fail('There are no orders.')] = all;
  // The markup must come out as visible characters, not as bold text.
  order.buyer.name = '<b>x</b>';
  order.total = { value: '-1234.5', currency: 'INR' };
  order.totalQuantity = 0;
  const printed = await print('Orders');
  const rows = await printedRows(printed);
  expect(rows).toHaveLength(all.length);
  // The text of a table row separates its cells by tabs. With the sign switched off, -1234.5
  // becomes (1,234.50), and a quantity of zero prints as 0 rather than as an empty cell.
  expect(rows[0]?.split('\t')).toEqual([
    order.contract_number,
    '<b>x</b>',
    order.stageCaption,
    '0',
    '(1,234.50)',
  ]);
  expect(errors).toEqual([]);

  await printed.close();
  server.answer({ INPUT_ACTION: 'PRINT_ACTION' }, { status: 500 });
  await (await print('Orders')).getByText('The system could not answer').waitFor();
});

it('orders print by stage, as often as the user likes, and a delivery note as a form', async () => {
  const { server, print, errors } = await openPrinting();
  const printed = await print('Orders by stage');
  const rows = await printedRows(printed);
  expect(rows).toHaveLength(server.orders.all.length);
  // Loading the printed page again must give the same rows, so its address has to work more than
  // once.
  await printed.reload();
  expect(await printedRows(printed)).toEqual(rows);

  await printed.close();
  const note = await print('Delivery note');
  await note.getByText('Packed by').waitFor();
  expect(await note.locator('.entry').allInnerTexts()).toEqual([
    'Goods\nOffice chairs',
    'Quantity\n12',
    'Packed by\n--',
  ]);
  expect(errors).toEqual([]);
});
