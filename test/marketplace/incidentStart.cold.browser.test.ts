/*
 * Checks that importing the incident workspace completes only after the request for the user's
 * details has ended.
 */
import { expect, it, vi } from 'vitest';
import { markAppDetailsRequested } from '#device/startUp/detailsRequest';

it('the workspace opens only when the server has said who the user is', async () => {
  const endRequest = markAppDetailsRequested();
  const open = vi.fn();
  const opening = import('#modules/WSPACE_INCIDENT_WS').then(open);
  // This global appears while the import is still pending, which proves that loading has begun.
  await vi.waitFor(() => expect(globalThis).toHaveProperty('backtoActionTab'), 20_000);
  expect(open).not.toHaveBeenCalled();
  endRequest();
  await opening;
});
