import { Component } from '#core/components/component';
import { isTabPanel } from '#forms/checks/formWalk';
import { validateForm } from '#forms/checks/validateItems';
import type { FormField } from '#forms/contract/field';
import type { ItemConfig, ProcessedForm } from '#forms/contract/itemConfig';
import type { TabPanel } from '#forms/contract/panels';
import type { FormManager } from '#forms/manager/formManager';
import { datePickers } from '../../document/calendar/datePickers';
import { element } from '../../document/element';
import { endWith } from '../../document/elements/endWith';
import { pictureAddress } from '../../files/pictureAddress';
import { DrawnItems } from './drawnItems';
import { formPanelClass } from './fieldClasses';
import type { PanelConfig } from './lazyFormPanel';
import './formPanel.css';

/** A scroller that a script adds leaves touches on elements of this class to them. */
const touchedClass = 'vq-form-component';

/** Makes a form's element, off the page, and has the form's items built into it. */
export class FormPanel extends Component {
  declare scope: FormManager;
  formData?: ItemConfig;
  formLogo?: string;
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
    if (pictureAddress(this.formLogo)) this.createFormLogo();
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
  createItems(formData = this.formData): void {
    const Panel = formPanelClass();
    if (!formData || !Panel) return;
    const { formContainer, formManager } = this;
    const given: ItemConfig & Pick<PanelConfig, 'strictMode'> = formData;
    const { mode, strictMode, insertDirection } = given;
    new Panel({
      formPanel: formContainer,
      formData,
      formManager,
      mode: insertDirection === 'TOP' ? insertDirection : mode,
      strictMode,
    });
    formContainer.classList.add(touchedClass);
    // What stands in an editor is the user's own text.
    const parts = formContainer.querySelectorAll(`:not([contenteditable] *, .${touchedClass})`);
    for (const part of parts) {
      // A long form has thousands of elements, and making a list of each one's classes takes its time.
      const classes = part.getAttribute('class');
      part.setAttribute('class', classes ? `${classes} ${touchedClass}` : touchedClass);
    }
  }

  /** Checks all fields, also those in tabs that are not open. The first tab with a fault comes to the front. */
  doValidate(): boolean {
    const isFormValid = validateForm(this.formManager);
    return this.validateTabPanel(this.getTabPanelCmp()) && isFormValid;
  }

  getTabPanelCmp(): TabPanel[] {
    const items: FormField[] = new DrawnItems(this.formContainer, this.formManager).all();
    return items.filter(isTabPanel);
  }

  /** A panel inside a tab opens its own tab first, so that the outer one finds the fault there. */
  validateTabPanel(panels: TabPanel[] = []): boolean {
    return [...panels]
      .reverse()
      .map((panel) => panel.validate?.() !== false)
      .every(Boolean);
  }

  pushForm(formData: ItemConfig): void {
    this.createItems(formData);
  }
}
