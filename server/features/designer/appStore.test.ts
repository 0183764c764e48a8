/*
 * Saves two workspaces, deletes the first and saves a third, then compares the names left in the
 * account of seller1, in their order.
 */
import { expect, onTestFinished, test } from 'vitest';
import { startSampleServer } from '../../sampleServer';
import { openClient } from '../../testClient';

test('a workspace made after a deletion replaces no other', async () => {
  const server = await startSampleServer({ workspaces: [] });
  onTestFinished(server.close);
  const { send } = openClient(server);
  const save = (WORKSPACE_DISPLAY_NM: string) =>
    send('ACTION_APPSTORE_SAVE / WSDF_CODE', {
      JSON_DATA: JSON.stringify({ WORKSPACE_DISPLAY_NM, CHILD_LAYOUTS: [] }),
    });

  const { WORKSPACE_ID } = await save('First');
  await save('Second');
  // One workspace is left now. An id made from that number plus one would be 2 again, and Third
  // would overwrite Second.
  await send('ACTION_APPSTORE_DELETE / WSDF_CODE', { WORKSPACE_ID });
  await save('Third');

  expect(server.marketplace.accounts.get('seller1')?.workspaces).toMatchObject([
    { WORKSPACE_DISPLAY_NM: 'Second' },
    { WORKSPACE_DISPLAY_NM: 'Third' },
  ]);
});
