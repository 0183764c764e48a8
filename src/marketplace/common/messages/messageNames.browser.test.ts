/*
 * Checks that taps on the welcome letter open one window at a time, with the template manager set
 * up so that the real template is drawn.
 */
import { expect, it, vi } from 'vitest';
import '#core/dialogs/dialog';
import { vq } from '#core/root';
import { preferences } from '#metadata/preferences/preferences';
import '#workspace/templates/templateManager';
import './ceomessage.vqtpl';
import './messageNames';

const windows = () => document.querySelectorAll('dialog');

it('a double tap opens one window, and a later tap opens it again', async () => {
  preferences.setLoadCompiledTemplate(true);
  preferences.setIMPL_TEMPLATE_PATH('templates');
  preferences.setTemplatesPath('UITemplates/jqtbs');
  vq.templateManager.reInitIsJsFile();
  vi.stubGlobal('WUXDOWNLOADMGR', {
    requestScripts: (_ids: string[], goOn: () => void) => goOn(),
  });
  // Both calls start before the code has loaded, so the second gets the promise of the first and
  // draws nothing itself.
  await Promise.all([vq.ceoMessage(), vq.ceoMessage()]);
  expect(windows()).toHaveLength(1);
  windows()[0]?.querySelector('button')?.click();
  expect(windows()).toHaveLength(0);
  await vq.ceoMessage();
  expect(windows()).toHaveLength(1);
});
