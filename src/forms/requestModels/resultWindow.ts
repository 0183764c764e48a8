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

export const showResult = (answer: Result): void =>
  modelerWindow('libraryDialog.vqtpl', answer, vq.util.getFWTemplatePath());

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
