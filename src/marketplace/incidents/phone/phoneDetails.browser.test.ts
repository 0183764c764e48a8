/*
 * Checks that openRemembered opens the remembered incident only after the user has visited the
 * other tab.
 */
import { expect, it, vi } from 'vitest';
import { vq } from '#core/root';
import { replace } from '#test/replace';
import { openRemembered } from './phoneDetails';

it('the incident that a script has remembered opens again after a visit to its other tab', () => {
  const open = vi.fn();
  replace(globalThis, 'triggerRowClick', open);
  Object.assign(vq.zav, {
    _ROW_ID: 'I-2',
    INCIDENT_APP_DATA_STORE: [{ INCIDENT_ID: 'I-1' }, { INCIDENT_ID: 'I-2' }],
  });
  document.body.innerHTML = '<i class="INCIDENT_APP_2_tabItem"></i>';
  openRemembered();
  expect([open.mock.calls, getZavRowIndex()]).toEqual([[], '']);
  document.querySelector('i')?.classList.add('visited');
  // The mocked triggerRowClick selects nothing, so the test sets the selection itself. I-2 is the
  // second record in the store, hence index 1.
  vq.zav.SELECTED_INCIDENT = { INCIDENT_ID: 'I-2' };
  openRemembered();
  expect([open.mock.calls, getZavRowIndex()]).toEqual([[['I-2']], 1]);
  // vq.zav is shared, so these members would outlast the test.
  for (const name of ['_ROW_ID', 'INCIDENT_APP_DATA_STORE', 'SELECTED_INCIDENT'])
    delete vq.zav[name];
});
