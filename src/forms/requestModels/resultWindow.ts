import { frameworkText } from '#core/texts/frameworkText';
import '#core/paths/templatePaths';
import { vq } from '#core/root';
import { VRB } from '#core/texts/resourceBundle';
import { getTemplatePath } from '#core/values/templateFiles';

interface Result {
  status?: string;
  STATUS?: string;
  template?: string;
}

export function modelerWindow(templateId: string, answer: Result, templatePath: string): void {
  vq.templateManager.createTemplate(templateId, answer, templatePath).getTemplate((message) => {
    const dialog = new vq.lib.dialogBoxConfig({
      dialogType: 'MESSAGE',
      dialogStyle: 'OK',
      title: String(
        answer.status || answer.STATUS || frameworkText('LBL_MESSAGE', 'Message'),
      ).toUpperCase(),
      message,
      bundleKey: VRB.getFWBundleKey(),
      bbar: [{ text: 'ok', handler: () => dialog.close() }],
    });
    dialog.show();
  });
}

const resultTemplate = 'libraryDialog.vqtpl';

export const showResult = (answer: Result): void =>
  modelerWindow(resultTemplate, answer, vq.util.getFWTemplatePath());

/**
 * Starts to load what shows results. If it came only with the first one, a page that has lost the connection or is older
 * than the server's build would tell the user that a stored request has failed.
 */
export const prefetchResults = (): void =>
  vq.templateManager
    .createTemplate(resultTemplate, undefined, vq.util.getFWTemplatePath())
    .prefetch();

/** The answer to an action may name a template of the application. */
export function showActionResult(answer: Result): void {
  if (answer.template) modelerWindow(answer.template, answer, getTemplatePath());
  else showResult(answer);
}

export function showUnchanged(): void {
  const message = VRB.getFWBundleValue('LBL_MODEL_NOT_UPDATED_ERROR') || 'No changes made to save.';
  const answer = { status: 'warning', type: 'WARNING', message };
  showResult(answer);
}
