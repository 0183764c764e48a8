import { publish } from '#core/registries/publish';
import { registerType } from '../../toolkit/base/component';
import { FormPanel, type FormPanelSettings } from '../../toolkit/forms/formPanel';
import { askAboutValues } from './enteredValues';

export interface OlderFormSettings extends FormPanelSettings {
  /** The bundle for fields without one of their own. */
  bundleKey?: string;
}

/** The panel of an older form, which sends its values to the controller. */
export class OlderFormPanel extends FormPanel {
  bundleKey?: string;

  constructor(settings?: OlderFormSettings) {
    super(settings);
  }

  override afterRender(): void {
    super.afterRender();
    askAboutValues(this);
  }
}

registerType('quorvel-formpanel', OlderFormPanel);
publish('vq.formelement.FormPanel', OlderFormPanel);
