/*
 * Draws the strip for a seller through the template manager, then clicks beside the buttons and on
 * one of them. Only the second click may open a document.
 */
import { expect, it, vi } from 'vitest';
import { vq } from '#core/root';
import { zavUserDetails } from '#device/startUp/appDetails';
import '#kit/templateHelpers/helpers';
import { preferences } from '#metadata/preferences/preferences';
import '#workspace/templates/templateManager';
import '../../../common/templateHelpers/helpers';
import '../../templates/details/policy_download.vqtpl';
import { showPolicyStrip } from './policyStrip';

it('opens a document by its own button only', async () => {
  preferences.setLoadCompiledTemplate(true);
  preferences.setIMPL_TEMPLATE_PATH('templates');
  preferences.setTemplatesPath('UITemplates/jqtbs');
  vq.templateManager.reInitIsJsFile();
  // Goes on at once instead of requesting a script, as the import above has already brought the
  // template.
  vi.stubGlobal('WUXDOWNLOADMGR', {
    requestScripts: (_ids: string[], goOn: () => void) => goOn(),
  });
  const leave = vi.spyOn(window, 'open').mockReturnValue(null);
  zavUserDetails({
    userDetails: { userType: 'seller' },
    globals: { SELLER_INC_MGT_POLICY: 'https://docs.test/manual' },
  });
  // The label matters: unless its `for` is emptied, the browser passes a click inside it to its
  // first button, and the manual would open.
  document.body.innerHTML = `<div data-item-id="POLICY_LNK"><label>
    <span class="vq-form__label-val" name="POLICY_LNK"></span></label></div>`;
  showPolicyStrip();
  await vi.waitFor(() => expect(document.querySelector('.incident_head')).not.toBeNull());
  document.querySelector<HTMLElement>('.incident_head')?.click();
  expect(leave).not.toHaveBeenCalled();
  document.querySelector<HTMLElement>('#download-user-manual')?.click();
  expect(leave).toHaveBeenCalledOnce();
});
