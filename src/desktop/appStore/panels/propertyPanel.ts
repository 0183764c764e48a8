/*
 * Asks for the name of a workspace in a form with a single text field. The field is created
 * together with the panel, takes the stored name when the data model is about an update and is
 * empty otherwise, and holds the text that callers read back.
 */
import { publish } from '#core/registries/publish';
import { frameworkText } from '#core/texts/frameworkText';
import { TextField } from '../../toolkit/fields/textField';
import '../../toolkit/forms/formLayout';
import type { StorePanelSettings } from '../storeTypes';
import { StorePanel } from './storePanel';

/** The panel with the name of the workspace. */
export class PropertyPanel extends StorePanel {
  declare private nameField: TextField;

  protected override derive(settings: StorePanelSettings): object {
    // The settings of the base come first, so the form layout joins its class, border and
    // scrolling instead of replacing them.
    return {
      ...super.derive(settings),
      layout: 'form',
      layoutConfig: { labelAlign: 'top' },
    };
  }

  override initComponent(): void {
    super.initComponent();
    const { dataModel } = this;
    this.nameField = new TextField({
      fieldLabel: frameworkText('LBL_WS_NAME', 'Name of the workspace'),
      marker: 'required',
      labelSeparator: '',
      width: 200,
      maxLength: 20,
      value: dataModel.isUpdate() ? dataModel.getSelectedWorkspaceDisplayName() : '',
    });
    this.add(this.nameField);
  }

  /** Returns the name as typed. The server checks its length. */
  getWorkspaceName(): string {
    return this.nameField.getText();
  }
}

publish('varnel.appstore.PropertyPanel', PropertyPanel);
