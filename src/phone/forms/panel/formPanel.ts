/*
 * Builds the outer element of a form and places each form it is given in a cell of that element.
 * `initialize` creates the container first, since the logo and the items are both added to it.
 * `pushForm` takes the same path through `createItems` for a form that comes later, and then
 * triggers a `create` event on the container.
 */
import { Component } from '#core/components/component';
import { VLCR } from '#core/registries/componentRegistry';
import { publish } from '#core/registries/publish';
import type { ItemConfig, ProcessedForm } from '#forms/contract/itemConfig';
import type { FormManager } from '#forms/manager/formManager';
import { $ } from '#kit/document/jquery';
import { pictureAddress } from '#kit/files/pictureAddress';
import { buildItem } from '../buildItem';
import { createCell } from '../cells';
import { itemIndexOf } from '../itemIndex';
import './dateFilter.css';
import './formPanel.css';

/** Creates a form's element, off the page, and builds the form's items in it. */
export class FormPanel extends Component {
  declare scope: FormManager;
  formData?: ItemConfig;
  formLogo?: string;
  declare intialConfig: this;
  declare formManager: FormManager;
  declare formContainer: HTMLElement;

  constructor(config: ProcessedForm) {
    super(config);
  }

  override initialize(): void {
    this.intialConfig = this;
    this.formManager = this.scope;
    // Only a real `form` element can submit by itself, for example at the Enter key. `novalidate`
    // has no effect on a `div`.
    const element = document.createElement(this.scope.lazzyFormPanel ? 'div' : 'form');
    element.className = 'vq-form vq-form-tm';
    element.dataset.itemId = this.formData?.formId;
    element.setAttribute('autocomplete', 'off');
    element.setAttribute('novalidate', '');
    this.formContainer = element;
    this.addItem(element);
    if (pictureAddress(this.formLogo)) this.createFormLogo();
    this.createItems();
  }

  createFormLogo(): void {
    const row = document.createElement('div');
    const picture = document.createElement('img');
    row.className = 'col-lg-12 col-md-12 col-sm-12 col-xs-12 vq-form__logo';
    picture.className = 'img-responsive vq-form__logo-img';
    picture.alt = '';
    picture.src = pictureAddress(this.formLogo);
    row.append(picture);
    this.formContainer.append(row);
  }

  /** Each form gets a cell, so that it can be hidden like any item. */
  createItems(item = this.formData, direction?: 'TOP' | 'BOTTOM'): void {
    // A pushed item is ignored too if the panel has no `formData` of its own.
    if (!item || !this.formData) return;
    const { formManager, formContainer } = this;
    const parentContainer = createCell(item.formId, item.xtype);
    buildItem(item, { formManager, parentContainer, itemIndex: itemIndexOf(formManager) });
    // `insertBefore` fails unless its reference is a direct child, hence `:scope >`. The logo row
    // has no item type, so a form added at the top still lands below it.
    const first = direction === 'TOP' && formContainer.querySelector(':scope > [data-item-type]');
    // With null the cell goes to the end. This covers `BOTTOM`, no direction, and `TOP` when no
    // cell is there yet.
    formContainer.insertBefore(parentContainer, first || null);
  }

  pushForm(item: ItemConfig, direction?: 'TOP' | 'BOTTOM'): void {
    this.createItems(item, direction);
    $(this.formContainer).trigger('create');
  }
}

publish('vq.lib.FormPanel', FormPanel);
VLCR.registerCmp({ COMP_TYPE: 'FORM_PANEL' }, FormPanel);
