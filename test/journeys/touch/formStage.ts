import { onTestFinished } from 'vitest';
import { openApp } from '../app';
import { formIn, formsOn } from '../formActions';

/** Opens a workspace of the sample on a phone, with the touch screens. */
export async function openTouchForms(workspaceId = 'FORMS_WS', userName = 'touch1') {
  const app = await openApp({}, { hasTouch: true });
  onTestFinished(app.close);
  await app.startAtHome({}, `#WORKSPACE_ID=${workspaceId}`, userName);
  const forms = formsOn(app);
  return {
    ...app,
    ...forms,
    /** Finds the form of a widget. */
    widget: (id: string) => formIn(app.page, `#${id}`),
  };
}
