import '../frame/frame.css';
import '../frame/innerIcon.css';
import '../frame/helpers';
import { Component } from '#core/components/component';
import type { Owner } from '#core/components/lifetime';
import type { Listener } from '#core/events/observable';
import { isFocusQuiet } from '#core/events/quietFocus';
import { publish } from '#core/registries/publish';
import { vq } from '#core/root';
import {
  type CheckRules,
  fitsLength,
  judge,
  type MeasuredItem,
  type Verdict,
} from '#forms/checks/judge';
import { allowsTyping } from '#forms/checks/keyFilter';
import type { FormField } from '#forms/contract/field';
import { VFCR } from '#forms/formComponentRegistry';
import type { WaitingCall } from '#forms/manager/callQueue';
import { isInRow, type ValueAddress } from '#forms/model/modelData';
import { rowOf, storedValue } from '#forms/rows/fieldAddress';
import { datatypeFormatter } from '#forms/values/numbers/datatypeFormatter';
import { emptyText } from '#forms/values/texts/shownText';
import { PageIds } from '#kit/document/elements/pageIds';
import { $ } from '#kit/document/jquery';
import type { TemplateObject } from '#workspace/templates/templateObject';
import type { PlacedField } from '../../forms/placedItem';
import { markers } from '../frame/markers';
import { FieldDrawing } from './fieldDrawing';
import { type FieldEvents, fieldEvents } from './fieldEvents';
import { FieldLabels, type LabelTexts } from './fieldLabels';
import { FieldMarks } from './fieldMarks';
import { type FieldOptions, fieldOptions, type OptionLists } from './fieldOptions';
import { FieldQueue } from './fieldQueue';
import {
  type FieldConfig,
  type FieldPlacement,
  type FieldSettings,
  type FieldTraits,
  settingsOf,
  widthOf,
  widthStyle,
} from './fieldSettings';
import { type FieldStates, fieldStates } from './fieldStates';
import { FieldValues } from './fieldValues';
import { KeyFilter, type TextControl } from './keyFilter';
import { TypedInput, type TypingOptions } from './typedInput';

export interface FormElements
  extends Omit<FieldConfig, keyof FieldSettings | keyof FieldPlacement | keyof LabelTexts>,
    FieldSettings,
    FieldPlacement,
    FieldTraits,
    LabelTexts,
    OptionLists,
    FieldEvents,
    FieldOptions,
    FieldStates {}

/**
 * The base of every field, and the context of its template. A field is drawn while it is constructed, so a subclass sets
 * its members in the hooks below, which it overrides. Only required ones need `declare`.
 */
export class FormElements extends Component implements FormField {
  declare isFormField: boolean;
  declare isValid: boolean;
  declare ErrMsgDetail: string;
  declare initialValue: unknown;
  declare formCompRendered: boolean;
  lastFocussedField?: string;
  /** Names the handler of `DatatypeFormatter` that gives a value its display form. */
  declare formatType: string;
  /** A pause in typing of so many milliseconds raises "valuechange". */
  declare idleWait: number;
  declare func_queue: WaitingCall[];

  declare cell: HTMLElement;
  /** The elements that are named by the item id. There are none until the field is drawn. */
  declare control: JQuery;
  declare pageIds: PageIds;
  declare labels: FieldLabels;
  declare marks: FieldMarks;
  declare values: FieldValues;
  declare private queue: FieldQueue;
  declare private drawings: FieldDrawing;
  private typedInput?: TypedInput;
  private typedKeys?: KeyFilter;
  private ownEmptyValue?: string;

  constructor(config: PlacedField) {
    super(config);
  }

  override initialize(item: FieldConfig): void {
    this.cell = this.parentContainer;
    this.pageIds = new PageIds(this);
    this.queue = new FieldQueue(this);
    this.func_queue = this.queue.calls;
    this.labels = new FieldLabels(this);
    this.marks = new FieldMarks(this);
    this.values = new FieldValues(this);
    this.drawings = new FieldDrawing(this);

    Object.assign(this, settingsOf(item));
    this.getLabel();
    this.getAnchor();
    this.getLabelAlignType();
    this.updateVtype();
    this.massageFieldSpecificMD();
    this.getAdditionalMetadata();
    if (this.visibleInd === 'N') this.setVisibleFields(false);
    this.drawings.start();
  }

  // These are the hooks of a field class.

  /** Builds the label. */
  getLabel(): void {
    this.labels.build();
  }

  /** Settles the width. */
  getAnchor(): void {
    this.anchor = widthOf(this.anchor);
    this.setMinWidth();
  }

  setMinWidth(): void {
    this.anchorStyle = widthStyle(this.anchor, this.itemType);
  }

  /** Settles where the label stands. */
  getLabelAlignType(): void {
    this.labelAlignType ||= this.metadata?.labelAlignType || 'TOP';
  }

  /** Prepares what the template needs, before the first drawing. */
  massageFieldSpecificMD(): void {}

  /** Listens to the new elements, after each drawing. Whatever it opens belongs to `drawing`. */
  generateFieldSpecificEvents(): void {}

  /** Returns the value that the control stands for, in the form in which the model takes it. */
  getFieldValue(): unknown {
    return this.control.val() ?? '';
  }

  /** Only writes a value into the control. It judges nothing and stores nothing. */
  setFieldValue(value: unknown): void {
    const text = String(value ?? '');
    if (this.control.val() !== text) this.control.val(text);
  }

  /** Returns the display form of a valid value. */
  formatValue(value: unknown, currency?: { curr?: string; currAppend?: string }): unknown {
    return datatypeFormatter.getHandler(this.formatType, { ...currency, value }) ?? value;
  }

  getScreenViewData(): unknown {
    return this.getFieldValue();
  }

  /** Picks the shared check that fits this kind of field. */
  judgeValue(value: unknown, rules: CheckRules): Verdict {
    return judge(value, rules);
  }

  /** Says whether a text is neither too short nor too long. */
  doMinMaxValidation(text = String(this.getFieldValue() ?? ''), limits: MeasuredItem = this) {
    return fitsLength(text, limits);
  }

  /** Applies a class's own rule to a value that is not empty. Its message goes to `ErrMsgDetail`. */
  fieldSpecificValidation(_text: string, _value?: unknown): boolean {
    return true;
  }

  allowsTyping(typed: string): boolean {
    return allowsTyping(this.dataType, typed);
  }

  /** Says whether the user has changed the shown value, and not left the control yet. */
  isBeingEdited(): boolean {
    return this.typedInput?.isBeingEdited ?? false;
  }

  /** Stores what the user is still typing, before code locks the control and leaving stores nothing. */
  takeEdit(): void {
    this.typedInput?.takeEdit();
  }

  // These serve the field classes.

  get compRef(): JQuery {
    return $(this.cell);
  }

  /** Most fields of a long form are never typed into, so each gets its filter at its first use. */
  get keyFilter(): KeyFilter {
    this.typedKeys ??= new KeyFilter(this);
    return this.typedKeys;
  }

  /** Owns the listeners, pickers and timers of the present elements. */
  get drawing(): Owner {
    return this.drawings.current;
  }

  /** Stands for no value in view mode. Where the server has no text for that, this is empty. */
  get emptyValue(): string {
    return this.ownEmptyValue ?? emptyText(this.bundleKey, '');
  }

  set emptyValue(text: string) {
    this.ownEmptyValue = text;
  }

  get address(): ValueAddress {
    return { itemId: this.itemId, index: this.multiFormIndex, multiFormId: this.multiformId };
  }

  /** Gives a text control the focus, leaving and key filter that all typed fields share. */
  followTyping(options: TypingOptions = {}): void {
    const [input] = this.control;
    if (input) this.typedInput = new TypedInput(this, input as TextControl, options);
  }

  /** An element that bears the field's id has got the focus. */
  noteFocus(element: Element): void {
    if (element === this.control[0]) this.typedInput?.enter();
    if (!element.matches('input, select, textarea')) return;
    const { itemId, multiFormIndex: index, formId } = this;
    this.lastFocussedField = itemId;
    this.formManager.wrapper.setLastFocussedField?.({ itemId, index, formId });
  }

  /** An element that bears the field's id has lost the focus. */
  noteBlur(): void {}

  /** The user or the browser has put another value into such an element. */
  noteChange(): void {
    this.typedInput?.takeFilled();
  }

  /** Runs a step at once, or in its turn when the field is not drawn or other calls wait. */
  whenDrawn(step: () => void): void {
    if (this.queue.mustWait) this.add_to_queue(step);
    else if (!this.hasEnded) step();
  }

  /** Judges, shows and stores what the user has entered. */
  updateValue(value: unknown): void {
    this.values.update(value);
  }

  /** Takes what the user has picked from a list or a calendar. */
  takePicked(value: unknown): void {
    this.updateValue(value);
    if (!this.hasEnded) this.handleAfterSelectEvent();
  }

  /** Marks an entry that stays out of the model. The field is invalid until it gets another value. */
  refuse(message: string): void {
    this.values.refuse(message);
  }

  /** Draws the field anew. It keeps its state, its label, its waiting calls and its first value. */
  reRender(): void {
    if (!this.hasEnded) this.drawings.start();
  }

  // Values

  /** Without the flag the value is only shown, since the model holds it already. */
  setValue(value: unknown, updatesModel?: boolean): void {
    this.whenDrawn(() => (updatesModel ? this.updateValue(value) : this.values.show(value)));
  }

  showCleared(): void {
    this.whenDrawn(() => this.values.clear());
  }

  reset(): void {
    this.whenDrawn(() => {
      this.updateValue(this.initialValue);
      this.clearInvalid();
    });
  }

  getValue(): unknown {
    const { address } = this;
    const stored = storedValue(this.model.md, address);
    return isInRow(address) ? (stored ?? '') : stored;
  }

  getValueFromModel(): unknown {
    return this.getValue();
  }

  updateModelData(value: unknown): void {
    this.values.store(value);
  }

  updateScreenViewData(): void {
    const { screenView, formId, itemId, address } = this;
    const shown = this.getScreenViewData();
    screenView.updateScreenViewData(formId, itemId, shown, ...rowOf(address));
  }

  setIntialValue(): void {
    this.values.showFirst();
  }

  // Checks and marks

  /** Judges a value, and leaves the message in `ErrMsgDetail`. It marks nothing. */
  validateValue(value: unknown): boolean {
    return this.values.judge(value);
  }

  /** Judges and marks the stored value. A text that is still being typed is taken first. */
  validate(): boolean {
    this.typedInput?.settle();
    return this.values.check();
  }

  setValid(isValid: boolean): void {
    this.isValid = isValid;
  }

  /** Without a message it shows the last one again. */
  markInvalid(message?: string): void {
    const shown = message || this.ErrMsgDetail;
    this.ErrMsgDetail = shown;
    this.whenDrawn(() => {
      this.ErrMsgDetail = shown;
      this.setValid(false);
      this.marks.showError();
    });
  }

  /** Takes the mark away, but leaves `isValid` as it is. */
  clearInvalid(): void {
    this.whenDrawn(() => this.marks.clearError());
  }

  /**
   * The mark goes when the user enters the field, and a screen reader still gets its message until the value changes. If
   * a check has led the user here, they have yet to read the message.
   */
  hideMark(): void {
    this.setValid(true);
    if (isFocusQuiet()) return;
    const message = this.marks.hasError ? this.ErrMsgDetail : '';
    this.clearInvalid();
    if (message) this.marks.describe(message);
  }

  markValid(): void {
    this.whenDrawn(() => this.marks.showSuccess());
  }

  markInvalidField(): void {
    this.marks.showMessage();
  }

  clearInvalidField(): void {
    this.marks.clearMessage();
  }

  showHelpInd(): void {
    this.marks.showHelp();
  }

  /** Returns false for a key that must not enter. */
  keyPressListener(event: JQuery.TriggeredEvent): boolean {
    return this.keyFilter.press(event);
  }

  // Label

  setFieldLabel(label: string): void {
    if (String(label ?? '').trim()) this.labels.replace(String(label));
  }

  appendLabelTitle(): void {
    this.labels.showTitle();
  }

  getMandatorySpan(): string {
    return markers.mandatory;
  }

  getConditionalMandatorySpan(): string {
    return markers.conditional;
  }

  // Drawing

  /** Only a class of amounts shows amounts. A text that is checked as one stays as it is typed. */
  updateVtype(): void {
    const { dataType, vType } = this;
    this.dataType = vType || dataType;
    this.formatType = dataType === 'AMOUNT' || vType === 'AMOUNT' ? dataType : this.dataType;
  }

  getLibLayer(): TemplateObject {
    const file = `fdf/${this.templateName ?? this.xtype}.vqtpl`;
    return vq.templateManager.createTemplate(file, this, vq.util.getFWTemplatePath());
  }

  applyTemplate(markup: string): void {
    this.drawings.place(markup);
    this.postTemplateTask();
  }

  postTemplateTask(): void {
    this.queue.pass(() => this.drawings.finish());
  }

  afterTemplateLoad(): void {
    this.drawings.limitTyping();
  }

  add_to_queue(fn: Listener, scope: unknown = this, args: unknown[] = []): void {
    this.queue.add({ fn, scope, args });
  }

  execute_queue(): void {
    this.queue.replay();
  }

  /** A handler may close the form while the field is at work, which must then be able to finish. */
  protected override forgetMembers(): void {}
}

const defaults: Partial<FormElements> = {
  isFormField: true,
  isValid: true,
  ErrMsgDetail: '',
  control: $(),
  formCompRendered: false,
  idleWait: 0,
  dataType: '',
  additionalMetadataInd: false,
  isContainer: false,
  showsSuccess: false,
};

Object.assign(FormElements.prototype, defaults, fieldEvents, fieldOptions, fieldStates);

publish('vq.lib.FormElements', FormElements);
VFCR.registerFormCmp({ COMP_TYPE: 'FORM_FIELDS' }, FormElements);
