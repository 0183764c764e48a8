import { runSafely } from '#core/log/runSafely';
import { htmlDecode } from '#core/values/texts';
import { type CheckRules, judge, type Verdict } from '#forms/checks/judge';
import type { ItemConfig } from '#forms/contract/itemConfig';
import { VFEC } from '#forms/formEvents';
import { isInRow } from '#forms/model/modelData';
import { FieldValue, type ValuedField, type ValueSteps } from '#forms/values/fieldValue';
import { emptyText } from '#forms/values/texts/shownText';
import { isTypingOutside } from '#kit/document/forms/typingOutside';
import type { ClassOf } from '../../forms/items/formItem';
import { addItemOperations, itemBase, reportVisibility } from '../../forms/items/itemOperations';
import { itemSettings } from '../../forms/items/itemSettings';
import type { Field } from '../../toolkit/fields/field';
import { blockCopying } from './blockCopying';
import { type FieldItem, fieldSettings } from './fieldSettings';

/** Code may mark a field by this class alone. */
const errorClass = 'errorBg';

/**
 * Makes a field of the toolkit one of a form: it shows the model's value, stores what the user enters, and
 * judges it by the shared checks. A class overrides the steps that are marked as its own.
 */
export function formField<Base extends ClassOf<Field>>(Base: Base) {
  class FormField extends itemBase(Base) implements ValuedField, ValueSteps {
    vType?: string;
    minLength?: number;
    maxLength?: number;
    copyPasteInd?: string;
    declare initialValue: unknown;
    declare fieldValue: FieldValue;
    private isTyping?: boolean;

    override construct(item: ItemConfig): void {
      super.construct({ ...item, ...this.settingsOf(item) });
    }

    /** Returns the settings for the toolkit's field. They replace the item's members of the same names. */
    settingsOf(item: ItemConfig) {
      return { ...itemSettings(item), ...fieldSettings(item as FieldItem) };
    }

    override initComponent(): void {
      this.fieldValue = new FieldValue(this, this, { tellsOnce: true });
      this.value = this.fieldValue.begin(this.value);
      super.initComponent();
      reportVisibility(this);
    }

    override afterRender(): void {
      super.afterRender();
      this.updateScreenViewData();
    }

    override initEvents(): void {
      super.initEvents();
      if (this.copyPasteInd === 'Y') blockCopying(this);
    }

    override focus(): void {
      if (this.manager.isOpening && isTypingOutside(this.getFormPanel()?.element)) return;
      super.focus();
    }

    // These steps are a class's own.

    /** Says whether the user types a text, which the form's VALIDATE handler may refuse. */
    get isTyped(): boolean {
      return false;
    }

    /** Says whether each leaving stores the value, and so raises CHANGE, even if it is the old one. */
    get storesOnLeaving(): boolean {
      return this.isTyped && isInRow(this.address);
    }

    /** Says whether a single value that code has set raises CHANGE as one of the user's does. */
    get tellsCodeValue(): boolean {
      return false;
    }

    /** Returns the value on show as the model holds it. */
    get plainValue(): unknown {
      return this.getValue();
    }

    /** Picks the shared check that fits this kind of field. */
    judgeValue(value: unknown, rules: CheckRules): Verdict {
      return judge(value, rules);
    }

    /** A script's own check, which comes before the shared ones. With false, `invalidText` is the message. */
    validator?(value: string, isComplete?: boolean): boolean | string;

    /** Returns the texts of the chosen options. Exports and prints show them, and no keys. */
    getChosenTexts?(): string[];

    getScreenViewData(): unknown {
      const texts = this.getChosenTexts?.();
      return texts ? texts.join(',') || emptyText(this.bundleKey) : this.getValue();
    }

    /**
     * Shows the value again each time that the user has come to the field or left it. Fields with this have another
     * text for those who type.
     */
    showAgain?(): void;

    /** Only shows a value, whoever has chosen it. */
    showValue(value: unknown): void {
      super.setValue(value);
    }

    // These serve the classes and the form.

    get elemLabel(): string {
      return this.fieldLabel ?? '';
    }

    /** With a flag it is the form that sets the value: false only shows it, and true stores it too. */
    override setValue(value: unknown, updatesModel?: boolean): this {
      if (updatesModel === undefined) this.showValue(value);
      else this.setFieldValue(value);
      if (updatesModel) this.syncModelData();
      return this;
    }

    setFieldValue(value: unknown): void {
      this.fieldValue.show(value);
    }

    /** Stores the value on show. With true, CHANGE is raised even if the value is the old one. */
    syncModelData(tellsAlways = this.storesOnLeaving): void {
      this.fieldValue.enter(this.plainValue, tellsAlways);
    }

    /** The form calls this when code has set the value of this field alone. */
    noteCodeValue(): void {
      const { fieldValue } = this;
      if (this.tellsCodeValue && !fieldValue.isStoring) fieldValue.store(fieldValue.stored, true);
    }

    override reset(): void {
      this.fieldValue.reset();
    }

    /** Code often passes a text of the server's, which may have character references. */
    override setFieldLabel(text: string): void {
      super.setFieldLabel(htmlDecode(text));
    }

    // The life of the value takes these steps.

    /** Whatever the user may be typing goes. */
    showGiven(value: unknown): void {
      this.isEdited = false;
      this.showValue(value);
      this.clearInvalid();
    }

    acceptsEntry(value: unknown): boolean {
      return !this.isTyped || this.raiseFormEvent(VFEC.VALIDATE, value) !== false;
    }

    /** An entry has its mark by now, which leaving the field has given it, or typing. */
    showEntry(_value: unknown, _isAccepted: boolean, wasRefused: boolean): void {
      if (wasRefused) super.validate();
    }

    /** The handler that refuses an entry may have marked the field with a message of its own. */
    markRefusal(message = this.getMessage() || this.getInvalidText()): string {
      this.markInvalid(message);
      this.mark.isOwn = true;
      return message;
    }

    /** A text that the user is still typing is stored first. */
    override validate(): boolean {
      if (this.hasFocus && !this.isTyping) this.tellChange();
      // A mark that code has set holds until code takes it away, or the field gets another value.
      return (this.disabled || !this.isMarkedByCode) && super.validate();
    }

    override getErrors(value: unknown): string[] {
      const own = this.askValidator(String(value ?? ''));
      if (own !== true) return [own || this.getInvalidText()];
      const { isValid, message } = this.judgeByForm(value);
      return isValid ? [] : [message];
    }

    /** Judges a value by the rules of the form's definition. */
    protected judgeByForm(value: unknown): Verdict {
      const { fieldLabel, itemType, vType, allowBlank, minLength, maxLength } = this;
      return this.judgeValue(value, {
        elemLabel: fieldLabel,
        itemType,
        dataType: vType,
        allowBlank,
        minLength,
        maxLength,
        standingFault: this.fieldValue.refusal,
      });
    }

    /** A check with a mistake in it must not cost the user the entry. */
    private askValidator(text: string): boolean | string {
      let verdict: boolean | string = true;
      runSafely(() => {
        verdict = this.validator?.(text, !this.isTyping) ?? true;
      });
      return verdict;
    }

    /** Without a message, the mark on show stays. A server's message may have character references. */
    override markInvalid(message?: string): void {
      if (message || !this.getMessage()) super.markInvalid(htmlDecode(message));
    }

    override clearInvalid(): void {
      this.removeClass(errorClass);
      this.input?.classList.remove(errorClass);
      super.clearInvalid();
    }

    getPrintData(): object {
      return { [this.fieldLabel ?? '']: this.getChosenTexts?.().join(',') ?? this.getText() };
    }

    override onFocus(): void {
      const panel = this.manager.wrapper.getFormPanel?.();
      if (panel) panel.lastFocussedField = this.itemId;
      this.showAgain?.();
      super.onFocus();
    }

    override onBlur(): void {
      const isStored = this.isEdited;
      super.onBlur();
      const isDue = this.fieldValue.refusal !== undefined || this.storesOnLeaving;
      if (!isStored && isDue && this.takesInput()) this.syncModelData();
      this.showAgain?.();
    }

    /** The user has entered another value, so nothing that was said of the last one holds. */
    protected override noteEdit(): void {
      this.fieldValue.refusal = undefined;
      if (this.isMarkedByCode) this.clearInvalid();
      this.isTyping = true;
      super.noteEdit();
      this.isTyping = false;
    }

    /** A typed text comes here on leaving. A class whose user chooses a value calls this at once. */
    protected override tellChange(): void {
      if (!this.isEdited) return;
      super.tellChange();
      this.syncModelData();
    }

    private get isMarkedByCode(): boolean {
      const hasClass = [this.element, this.input].some((one) =>
        one?.classList.contains(errorClass),
      );
      return hasClass || (this.getMessage() !== '' && !this.mark.isOwn);
    }
  }

  addItemOperations(FormField);
  return FormField;
}
