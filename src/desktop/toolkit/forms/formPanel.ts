/*
 * Joins a panel, laid out as a form, to the object that finds, checks and sends its fields. The
 * panel makes that form while it initializes and hands it out through `getForm`.
 */
import { registerType } from '../base/component';
import { Panel } from '../panel/panel';
import type { PanelSettings } from '../panel/panelTypes';
import { formPrintData } from '../panel/printData';
import { Form } from './form';
import type { FieldLabelSettings } from './formLayout';
import './formLayout';
import './formPanel.css';

export interface FormPanelSettings extends PanelSettings, FieldLabelSettings {}

/** A panel of labelled fields. */
export class FormPanel extends Panel {
  declare private form: Form;

  constructor(settings?: FormPanelSettings) {
    super(settings);
  }

  protected override derive(settings: object): object {
    // Placed last, so a layout named in the settings is overridden.
    return { ...super.derive(settings), layout: 'form' };
  }

  override initComponent(): void {
    super.initComponent();
    // The form searches the panel anew on each call, so fields added later need no registration.
    this.form = new Form({ container: this });
    this.own(() => this.form.destroy());
    this.addClass('vq-form-panel');
  }

  getForm(): Form {
    return this.form;
  }

  override getPrintData(): unknown {
    return formPrintData(this);
  }
}

registerType('formpanel', FormPanel);
