import { expect, test } from 'vitest';
import { userEvent } from 'vitest/browser';
import { beginChange, openChanges } from './openChanges';
import { page } from './page';

test('a step of the app counts until the user has gone on with the page and leaves it', async () => {
  const endEarlier = beginChange();
  page.goOn();
  page.noteLeaving();
  // The next page is on its way, so nobody sees the result any more.
  endEarlier();
  expect([page.isGoingOn, openChanges.size]).toEqual([true, 1]);

  // The browser has saved a file in place of a page, so the user sees the result of their next change.
  await userEvent.click(document.body);
  beginChange()();
  expect([page.isGoingOn, openChanges.size]).toEqual([true, 0]);

  const endLater = beginChange();
  page.goOn();
  endLater();
  expect(openChanges.size).toBe(1);
  await userEvent.click(document.body);
  beginChange()();
  expect(openChanges.size).toBe(0);
  page.noteLeaving();
  expect(page.isGoingOn).toBe(false);
});
