import { Component } from '#core/components/component';
import { plainText } from '#core/dialogs/plainText';
import { htmlDecode, markupOf } from '#core/values/texts';
import { judgedText } from '#forms/checks/judge';
import type { FormField } from '#forms/contract/field';
import { VFEC } from '#forms/formEvents';
import type { FormManager } from '#forms/manager/formManager';
import type { FormModel } from '#forms/model/formModel';
import { isInRow, type ValueAddress } from '#forms/model/modelData';
import { raiseFieldEvent, rowOf } from '#forms/rows/fieldAddress';
import type { FormScreenView } from '#forms/screenView/formScreenView';
import { FieldValue, type ValuedField, type ValueSteps } from '#forms/values/fieldValue';
import { screenViewData } from '#forms/values/texts/shownText';
import { element } from '../../document/element';
import { endWith } from '../../document/elements/endWith';
import { PageIds } from '../../document/elements/pageIds';
import { isTypingOutside } from '../../document/forms/typingOutside';
import { $ } from '../../document/jquery';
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
  /** "S" for a class that only shows something. Its label has no mark. */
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
 * The base of every field. A field is drawn while it is constructed, so a subclass sets its members in the steps below,
 * which it overrides. Only required ones need `declare`. It never calls the model by itself.
 */
// biome-ignore lint/suspicious/noUnsafeDeclarationMerging: The prototype gets the operations below.
export class Field extends Component implements FormField, OperableField, ValuedField, ValueSteps {
  declare config: FieldConfig;
  declare xtype: string;
  declare itemId: string;
  itemType?: string;
  declare formId: string;
  declare bundleKey: string;
  declare mode: FieldConfig['mode'];
  declare formManager: FormManager;
  declare model: FormModel;
  declare screenView: FormScreenView;
  /** These name the row of a repeated sub-form. The index changes when an earlier row goes. */
  index?: number;
  multiFormId?: string;

  /** The label without its stars, as the server has written it or as code has set it. */
  declare label: string;
  declare labelMarkup: string;
  /** What the label shows. */
  declare captionMarkup: string;
  blankText?: string;
  declare allowBlank: boolean;
  declare hidden: boolean;
  declare disabled: boolean;
  declare isReadOnly: boolean;
  declare isValid: boolean;
  validationHolder?: HTMLElement;
  /** The message of the last check that failed. */
  declare ErrMsgDetail: string;
  declare value: unknown;
  declare initialValue: unknown;
  declare protected fieldValue: FieldValue;

  /** The element around the whole field. Its id is the item id, which each row repeats. */
  declare wrapper: HTMLElement;
  declare pageIds: PageIds;
  labelPart?: FieldLabel;
  declare private formField: JQuery;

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
    // A script may name the form alone, and for a label not even that.
    this.model ??= fm?.model;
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
    this.fieldValue = new FieldValue(this, this);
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

  /** Says whether the user has changed the value on show, and the model doesn't have it yet. */
  isBeingEdited(): boolean {
    return false;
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

  /** The label may have character references. */
  setFieldLabel(label: string): void {
    this.label = htmlDecode(label);
    this.labelMarkup = markupOf(label);
    this.captionMarkup = this.labelMarkup;
    this.labelPart?.showMarkup(this.labelMarkup);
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
    this.fieldValue.show(value);
    if (updatesModel) this.fieldValue.store(value, this.tellsAlways);
  }

  setFieldValue(value: unknown): void {
    this.setValue(value);
  }

  /** Stores the value on show, unless the form's VALIDATE handler refuses it by returning false. */
  syncModelData(): void {
    this.fieldValue.enter(this.getValue(), this.tellsAlways);
  }

  /** A class may judge or announce a value from code, but the first one comes back without a mark or an event. */
  reset(): void {
    if (this.hasValue) this.fieldValue.reset(this.tellsAlways);
    else this.clearInvalid();
  }

  protected get storedValue(): unknown {
    return this.fieldValue.stored;
  }

  /** In a row, each entry counts as a change, even if the value is the old one. */
  private get tellsAlways(): boolean {
    return isInRow(this.address);
  }

  protected showFirst(): void {
    this.value = this.fieldValue.begin(this.ownValue());
    this.showValue(this.value);
    this.updateScreenViewData();
  }

  // These steps in the life of the value are the same for all fields.

  showGiven(value: unknown): void {
    this.value = value;
    this.showValue(value);
    this.clearInvalid();
  }

  acceptsEntry(value: unknown): boolean {
    return this.raiseFormEvent(VFEC.VALIDATE, value) !== false;
  }

  /** The mark goes first, since a handler of the change may mark the field anew. */
  showEntry(value: unknown): void {
    this.clearInvalid();
    this.value = value;
  }

  /** What the form has refused is marked when the user leaves. */
  markRefusal(message?: string): string {
    const marks = marksOf(this);
    if (message !== undefined) marks.show(message, false);
    return marks.message;
  }

  updateScreenViewData(): void {
    const { screenView, formId, itemId, address } = this;
    const shown = this.getScreenViewData();
    screenView?.updateScreenViewData(formId, itemId, shown, ...rowOf(address));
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

  focus(): void {
    const { isOpening, wrapperPanel } = this.formManager;
    if (isOpening && isTypingOutside(wrapperPanel)) return;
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

  /** The user has entered the field, by a tap or by key. */
  findLastFocussedField(): void {
    const { itemId, index, formId } = this;
    globalThis.focusEle = this;
    this.formManager.wrapper.setLastFocussedField?.({ itemId, index, formId });
  }

  getCompositeWidth(anchor = this.config.anchor): string | undefined {
    return anchor;
  }

  /** A handler may close the form while the field is at work, which must then be able to finish. */
  protected override forgetMembers(): void {}

  private findFault(): string | undefined {
    const { refusal } = this.fieldValue;
    const value = this.getValue();
    if (refusal !== undefined) return refusal;
    if (this.isBlank(value)) return this.allowBlank ? undefined : blankMessage(this);
    return this.faultOf(value);
  }
}

addFieldOperations(Field);
