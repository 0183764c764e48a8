import { Component } from '#core/components/component';
import type { ItemConfig, ProcessedForm } from '#forms/contract/itemConfig';
import type { FormManager } from '#forms/manager/formManager';
import { datePickers } from '../../document/datePickers';
import { element } from '../../document/element';
import { endWith } from '../../document/endWith';
import { pictureAddress } from '../../document/pictureAddress';
import { formPanelClass } from './fieldClasses';
import './formPanel.css';

/** A list leaves touches on elements of this class to them. */
const touchedClass = 'vq-form-component';

/** Makes a form's element, off the page, and has the form's items built into it. */
export class FormPanel extends Component {
  declare scope: FormManager;
  declare formData?: ItemConfig;
  declare formLogo?: string;
  declare intialConfig: this;
  declare formManager: FormManager;
  declare formContainer: HTMLFormElement;

  constructor(config: ProcessedForm) {
    super(config);
  }

  override initialize(): void {
    this.intialConfig = this;
    this.formManager = this.scope;
    this.formContainer = element('form', {
      id: this.formData?.formId,
      class: 'ui-body ui-body-e',
      novalidate: true,
      autocomplete: 'off',
    });
    this.addItem(this.formContainer);
    endWith(this, this.formContainer);
    this.own(() => {
      datePickers.clearArray();
      globalThis.focusEle = null;
    });
    if (this.formLogo) this.createFormLogo();
    this.createItems();
  }

  createFormLogo(): void {
    const picture = element('img', {
      class: 'formlogo',
      src: pictureAddress(this.formLogo),
      alt: '',
    });
    this.formContainer.append(element('div', { class: 'formlogo-container' }, picture));
  }

  /** Adds a form, which is this panel's own unless another one is given. */
  createItems(formData = this.formData, direction?: 'TOP' | 'BOTTOM'): void {
    const Panel = formPanelClass();
    if (!formData || !Panel) return;
    const { formContainer, formManager } = this;
    new Panel({ formPanel: formContainer, formData, formManager, mode: direction });
    for (const part of [formContainer, ...formContainer.querySelectorAll('*')]) {
      part.classList.add(touchedClass);
    }
  }

  pushForm(formData: ItemConfig, direction?: 'TOP' | 'BOTTOM'): void {
    this.createItems(formData, direction);
  }
}
