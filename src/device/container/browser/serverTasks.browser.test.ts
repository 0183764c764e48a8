/*
 * Checks that a dropped request and a reply that is not JSON both reach the failure callback as a
 * failed connection.
 */
import { expect, test } from 'vitest';
import { commands } from 'vitest/browser';
import { validateServer } from './serverTasks';

test.each([
  ['gone', { drop: true }],
  ['of another kind', { status: 404, body: '<html>Not found</html>' }],
])('a page whose server is %s has no connection', async (_, reply) => {
  await commands.answerRequests('/phone/validate', reply);
  const outcome = await new Promise((resolve, reject) => {
    // `reject` takes the place of `ok`, so an unexpected success fails the test.
    validateServer(reject, resolve, 'https://market.example/', 'AB');
  });
  expect(outcome).toMatch(/^CONNECTION_FAILED/);
});
