/*
 * Checks that a reply takes the notice's version from the selected incident. Importing
 * `./responding` provides the global `respondToSCN`, and the mocked `openForm` records the model
 * data without opening a form.
 */
import { expect, it, vi } from 'vitest';
import { vq } from '#core/root';
import { openForm } from '../../common/forms/openForm';
import './responding';

vi.mock('../../common/forms/openForm', { spy: true });

it('the reply to a notice names the one that the user has read', async () => {
  vi.mocked(openForm).mockResolvedValue(undefined);
  vq.zav.SELECTED_INCIDENT = { INCIDENT_ID: '7', SCN_VERSION: 'v1' };
  await respondToSCN('7');
  const modelData = { INCIDENT_ID: '7', RESPONSE_TO_SCN: 'Y', SCN_VERSION: 'v1' };
  expect(openForm).toHaveBeenCalledWith(expect.objectContaining({ modelData }));
});
