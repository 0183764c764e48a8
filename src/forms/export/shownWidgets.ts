import { drawnInForm, type WalkedForm } from '../checks/formWalk';

/**
 * The user may have filtered or sorted a list in the form since the last export, so its panel
 * records the request for its rows anew.
 */
export function reportWidgets(form: WalkedForm): void {
  for (const { field } of drawnInForm(form)) {
    if (field.xtype === 'wux-widgetpanel') field.updateScreenViewData?.();
  }
}
