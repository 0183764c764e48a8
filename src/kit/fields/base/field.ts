import { Component } from '#core/components/component';
import { plainText } from '#core/dialogs/plainText';
import { isEmpty } from '#core/values/kinds';
import { htmlEncode } from '#core/values/texts';
import { judgedText } from '#forms/checks/judge';
import type { FormField } from '#forms/contract/field';
import { VFEC } from '#forms/formEvents';
import type { FormManager } from '#forms/manager/formManager';
import type { FormModel } from '#forms/model/formModel';
import { isInRow, type ValueAddress } from '#forms/model/modelData';
import { raiseFieldEvent, rowOf, storedValue, storeValue } from '#forms/rows/fieldAddress';
import type { FormScreenView } from '#forms/screenView/formScreenView';
import { notifyAmounts } from '#forms/values/numbers/linkedCurrency';
import { startValue } from '#forms/values/startValue';
import { screenViewData } from '#forms/values/texts/shownText';
import { element } from '../../document/element';
import { endWith } from '../../document/endWith';
import { $ } from '../../document/jquery';
import { PageIds } from '../../document/pageIds';
import { FieldLabel } from '../label/fieldLabel';
import { type FieldConfig, isYes, startsHidden, startsReadOnly } from './fieldConfig';
import { marksOf } from './fieldMarks';
import {
  addFieldOperations,
  blankMessage,
  type FieldOperations,
  isOnShow,
  lockControls,
  type OperableField,
} from './fieldOperations';
import './field.css';

/** Says what kind of field a class is. */
export interface FieldTraits {
  /** The form marks, clears and focuses only such a field. */
  isFormField: boolean;
  canValidate: boolean;
  /** The field shows a value of the model, at its own address. */
  hasValue: boolean;
  /** Is "S" for a class that only shows something. Its label has no mark. */
  eleType: 'N' | 'S';
  isContainer?: boolean;
  invalidClass?: string;
}

const usualTraits: FieldTraits = {
  isFormField: true,
  canValidate: true,
  hasValue: true,
  eleType: 'N',
};

export interface Field extends FieldOperations, FieldTraits {}

/**
 * Is the base of every field. A field is drawn while it is constructed, so a subclass writes its members with
 * `declare`, and overrides the steps below. It never calls the model by itself.
 */
// biome-ignore lint/suspicious/noUnsafeDeclarationMerging: The prototype gets the operations below.
export class Field extends Component implements FormField, OperableField {
  declare config: FieldConfig;
  declare xtype: string;
  declare itemId: string;
  declare itemType?: string;
  declare formId: string;
  declare bundleKey: string;
  declare mode: FieldConfig['mode'];
  declare formManager: FormManager;
  declare model: FormModel;
  declare screenView: FormScreenView;
  /** These name the row of a repeated sub-form. The index changes when an earlier row goes. */
  declare index?: number;
  declare multiFormId?: string;

  /** Is the label without its stars, as the server has written it or as code has set it. */
  declare label: string;
  declare labelMarkup: string;
  /** Is what the label shows. */
  declare captionMarkup: string;
  declare blankText?: string;
  declare allowBlank: boolean;
  declare hidden: boolean;
  declare disabled: boolean;
  declare isReadOnly: boolean;
  declare isValid: boolean;
  declare validationHolder?: HTMLElement;
  /** Holds the message of the last check that failed. */
  declare ErrMsgDetail: string;
  declare value: unknown;
  /** Is what `reset` returns to. */
  declare initialValue: unknown;

  /** Is the element around the whole field. Its id is the item id, which each row repeats. */
  declare wrapper: HTMLElement;
  declare pageIds: PageIds;
  declare labelPart?: FieldLabel;
  declare private formField: JQuery;
  /** Holds the message for an entry that stands in the field, and that the form has refused to store. */
  declare private refusal?: string;

  constructor(config: FieldConfig) {
    super(config);
  }

  override initialize(config: FieldConfig): void {
    const { fm = config.manager, itemId = '', requiredInd, allowBlank } = config;
    Object.assign(this, usualTraits, this.traits);
    this.setEleType(this.eleType, config);
    this.config = config;
    this.xtype ??= '';
    this.bundleKey ??= '';
    this.itemId = itemId;
    this.formManager = fm;
    this.allowBlank = !isYes(requiredInd) && allowBlank !== false;
    this.ErrMsgDetail = '';
    this.isValid = true;
    this.disabled = config.disabled === true;
    this.isReadOnly = startsReadOnly(config);
    const caption = this.getDisplayNameKey(config);
    this.label = caption.replaceAll('*', '');
    this.captionMarkup = caption;
    this.labelMarkup = this.label;
    this.pageIds = new PageIds(this);
    this.formField = $();
    this.wrapper = this.createWrapper();
    this.build();
    this.addItem(this.wrapper);
    endWith(this, this.wrapper);
    this.hidden = startsHidden(config);
    if (this.hidden) this.hideItem();
    if (this.hasValue) this.showFirst();
    if (this.disabled || this.isReadOnly) this.showState();
  }

  // These steps are a class's own.

  /** Returns what differs from the usual field. */
  protected get traits(): Partial<FieldTraits> {
    return {};
  }

  /** Makes the element around the field. */
  protected createWrapper(): HTMLElement {
    return element('div', { id: this.itemId, 'data-item-id': this.itemId, class: 'vq-field' });
  }

  /** Fills the wrapper, and listens to the new elements. */
  protected build(): void {}

  /** Returns the value on show as the model holds it. */
  getValue(): unknown {
    return this.getControl()?.matches('input, textarea, select') ? this.getFormField().val() : '';
  }

  /** Only writes a value of the model into the field. */
  protected showValue(value: unknown): void {
    this.getFormField().val(String(value ?? ''));
  }

  /** Returns the message for a value that is not empty, and breaks a rule of this class. */
  protected faultOf(_value: unknown): string | undefined {
    return undefined;
  }

  /** Says whether a mandatory field still has to be filled. */
  protected isBlank(value: unknown): boolean {
    return judgedText(value) === '';
  }

  /** Shows whether the field takes input. */
  showState(): void {
    lockControls(this);
  }

  /** Stores what the user has not left yet. */
  takeEdit(): void {}

  /** Returns what the item itself gives for an empty model. */
  protected ownValue(): unknown {
    return this.config.value;
  }

  /** Returns what an export prints. */
  getScreenViewData(): unknown {
    return screenViewData(this.value, this.config);
  }

  // Elements

  getComponentDOM(): HTMLElement {
    return this.wrapper;
  }

  setFormField(field: JQuery): void {
    this.formField = field;
  }

  getFormField(): JQuery {
    return this.formField;
  }

  /** Returns the element that a screen reader announces as the field. */
  getControl(): HTMLElement | undefined {
    return this.formField[0];
  }

  getValidationField(): Element | undefined {
    return this.getControl()?.parentElement ?? undefined;
  }

  /** Makes the element that holds the value, under the names by which scripts and labels find it. */
  protected createControl<Tag extends keyof HTMLElementTagNameMap>(
    tag: Tag,
    attributes: Parameters<typeof element>[1] = {},
  ): HTMLElementTagNameMap[Tag] {
    const control = element(tag, {
      id: this.pageIds.of(`${this.itemId}_field`),
      name: this.itemId,
      'wux-type': `formField_${this.itemType}`,
      ...attributes,
    });
    this.setFormField($(control as HTMLElement));
    return control;
  }

  /** Returns the item's label for the control with this id. */
  protected createLabel(controlId = this.pageIds.of(`${this.itemId}_field`)): HTMLElement {
    this.labelPart = new FieldLabel(this.config, this.captionMarkup, controlId);
    return this.labelPart.element;
  }

  setFieldLabel(label: string): void {
    this.label = label;
    this.labelMarkup = htmlEncode(label);
    this.captionMarkup = this.labelMarkup;
    this.labelPart?.replace(label);
  }

  /** Returns the label as the user reads it, without its mark. */
  get labelText(): string {
    return plainText(this.labelMarkup);
  }

  // Values

  get address(): ValueAddress {
    return { itemId: this.itemId, index: this.index, multiFormId: this.multiFormId };
  }

  /** Shows a value that code has chosen, in place of what the user has entered. With true it is stored, too. */
  setValue(value: unknown, updatesModel?: boolean): void {
    this.refusal = undefined;
    this.value = value;
    this.showValue(value);
    this.clearInvalid();
    this.updateScreenView();
    if (updatesModel) this.store(value);
  }

  setFieldValue(value: unknown): void {
    this.setValue(value);
  }

  /** Stores the value on show, unless the form's VALIDATE handler refuses it by returning false. */
  syncModelData(): void {
    const value = this.getValue();
    this.refusal = undefined;
    if (this.raiseFormEvent(VFEC.VALIDATE, value) === false) {
      this.refusal = marksOf(this).message;
      return;
    }
    if (this.hasEnded) return;
    // A handler of the change may mark the field anew.
    this.clearInvalid();
    this.value = value;
    this.store(value);
  }

  /** Keeps an entry out of the model. The field is not valid until another value takes its place. */
  protected refuse(message: string): void {
    this.refusal = message;
    marksOf(this).show(message, false);
  }

  /** An item that has never had a value stays out of the form's data. */
  reset(): void {
    const { initialValue, storedValue: stored } = this;
    if (!this.hasValue) {
      this.clearInvalid();
      return;
    }
    // A class may judge or announce a value from code, but the first one comes back without a mark or an event.
    const isStored = !isEmpty(initialValue) || !isEmpty(stored);
    Field.prototype.setValue.call(this, initialValue, isStored);
  }

  // Checks

  /** Judges the value on show, and marks it if it is wrong. The user could not mend one that takes no mark. */
  validate(): boolean {
    if (!this.canValidate) return true;
    this.takeEdit();
    const marks = marksOf(this);
    const fault = marks.isByCode ? marks.message : this.findFault();
    this.ErrMsgDetail = fault ?? '';
    if (fault === undefined) this.clearInvalid();
    else marks.show(fault, marks.isByCode);
    return fault === undefined;
  }

  /** The user can't get at a field that is locked, so it is not checked. */
  isDisabled(): boolean {
    return this.disabled || this.isReadOnly;
  }

  isVisible(): boolean {
    return isOnShow(this.wrapper);
  }

  /** A form that opens as it loads takes the keyboard from nobody who types in another one. */
  focus(): void {
    const { isOpening } = this.formManager;
    const typedInto = document.activeElement?.closest('input, textarea');
    if (isOpening && typedInto && !this.formManager.wrapperPanel.contains(typedInto)) return;
    this.getControl()?.focus({ preventScroll: isOpening });
  }

  addClass(className: string): void {
    $(this.wrapper).addClass(className);
  }

  removeClass(className: string): void {
    $(this.wrapper).removeClass(className);
  }

  // Events

  /** Runs the form's handler for an event of this field, and returns its answer. */
  raiseFormEvent(event: string, ...values: unknown[]): unknown {
    return raiseFieldEvent(this.formManager, event, this.address, ...values);
  }

  /** Is called when the user gets into the field, by a tap or by key. */
  findLastFocussedField(): void {
    const { itemId, index, formId } = this;
    globalThis.focusEle = this;
    this.formManager.wrapper.setLastFocussedField?.({ itemId, index, formId });
  }

  getCompositeWidth(anchor = this.config.anchor): string | undefined {
    return anchor;
  }

  protected get storedValue(): unknown {
    return storedValue(this.model.md, this.address);
  }

  /** A handler may close the form while the field is at work, which must then be able to finish. */
  protected override forgetMembers(): void {}

  private findFault(): string | undefined {
    const value = this.getValue();
    if (this.refusal !== undefined) return this.refusal;
    if (this.isBlank(value)) return this.allowBlank ? undefined : blankMessage(this);
    return this.faultOf(value);
  }

  /** In a row, each entry counts as a change, even if the value is the old one. */
  private store(value: unknown): void {
    const { model, address } = this;
    if (isInRow(address)) model.updateValue(address.itemId, value, false, ...rowOf(address));
    else storeValue(model, address, value);
    this.updateScreenView();
  }

  /** The item's own value fills a gap in the model, which does not mark the form as changed. */
  protected showFirst(): void {
    const { model, address, storedValue: stored } = this;
    const value = startValue(stored, this.ownValue());
    this.initialValue = value;
    this.value = value;
    if (isEmpty(stored) && !isEmpty(value)) {
      model.updateField(address.itemId, value, ...rowOf(address));
      notifyAmounts(model, address.itemId);
    }
    this.showValue(value);
    this.updateScreenView();
  }

  protected updateScreenView(): void {
    const { screenView, formId, itemId, address } = this;
    const shown = this.getScreenViewData();
    screenView?.updateScreenViewData(formId, itemId, shown, ...rowOf(address));
  }
}

addFieldOperations(Field);
