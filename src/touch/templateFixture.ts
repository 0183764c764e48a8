import 'templates:jqm_UITEMPLATES';
import { vq } from '#core/root';
import '#kit/templateHelpers/helpers';
import { preferences } from '#metadata/preferences/preferences';
import '#workspace/templates/templateManager';

/** Lets templates come precompiled and at once, as they do with the code that draws them. */
export function usePrecompiledTemplates(): void {
  preferences.setLoadCompiledTemplate(true);
  preferences.setTemplatesPath('UITemplates/jqm');
  vq.templateManager.reInitIsJsFile();
  globalThis.WUXDOWNLOADMGR = { requestScripts: (_, callback) => callback?.() };
}
