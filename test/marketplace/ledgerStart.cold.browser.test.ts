/*
 * Holds a details request open and checks that the imported module has registered its template
 * handler by then but finishes loading after endRequest(), so the import waits for that request
 * part-way through.
 */
import { expect, it, vi } from 'vitest';
import { VWEH } from '#core/registries/widgetEventHandlers';
import { VWEC } from '#core/registries/widgetEvents';
import { markAppDetailsRequested } from '#device/startUp/detailsRequest';

it('the lists open when the organisation is known for whose rows they ask', async () => {
  const endRequest = markAppDetailsRequested();
  const hasRun = vi.fn();
  const loading = import('#modules/WSPACE_OT_EBG_WS').then(hasRun);
  await vi.waitFor(() =>
    expect(VWEH.getHandler('EBG_CHALLAN_APP', VWEC.AFTER_TEMPLATE_LOAD)).toBeDefined(),
  );
  expect(hasRun).not.toHaveBeenCalled();
  endRequest();
  await loading;
});
