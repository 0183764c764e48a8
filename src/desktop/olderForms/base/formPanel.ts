import { publish } from '#core/registries/publish';
import { registerType } from '../../toolkit/base/component';
import {
  type FormPanelSettings,
  FormPanel as ToolkitFormPanel,
} from '../../toolkit/forms/formPanel';

export interface OlderFormSettings extends FormPanelSettings {
  /** Has the texts of the fields that name no bundle of their own. */
  bundleKey?: string;
}

/** The panel of an older form. Its form goes to the controller. */
export class FormPanel extends ToolkitFormPanel {
  declare bundleKey?: string;

  constructor(settings?: OlderFormSettings) {
    super(settings);
  }
}

registerType('quorvel-formpanel', FormPanel);
publish('vq.formelement.FormPanel', FormPanel);
