import { expect, test } from 'vitest';
import { forgetScreens, isLatestSignOn, keepSignOnAnswer, readSignOnAnswer } from './signOnAnswer';

const leftovers = { conesignresp: '{"orderNo":"CN-1"}', zav_orderListing_pageNo: '4' };
const isLeft = (storage: Storage) => Object.keys(leftovers).map((name) => name in storage);

test("the next user doesn't learn what the last one has signed", async () => {
  for (const storage of [localStorage, sessionStorage]) Object.assign(storage, leftovers);
  await keepSignOnAnswer('[{"STATUS":"SUCCESS"}]');
  expect([isLeft(localStorage), isLeft(sessionStorage)]).toEqual([
    [false, true],
    [false, false],
  ]);

  // The user has signed on in another window, and opens the app in the one that the last user has left.
  Object.assign(sessionStorage, leftovers, { signOn: 'of the last user' });
  expect(await readSignOnAnswer()).toEqual({ STATUS: 'SUCCESS' });
  expect(isLeft(sessionStorage)).toEqual([false, false]);

  Object.assign(sessionStorage, leftovers);
  await readSignOnAnswer();
  expect([isLeft(sessionStorage), isLatestSignOn()]).toEqual([[true, true], true]);
  await keepSignOnAnswer('[{"STATUS":"SUCCESS"}]');
  expect(isLatestSignOn()).toBe(false);
  forgetScreens();
});
