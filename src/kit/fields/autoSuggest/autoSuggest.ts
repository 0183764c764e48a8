import { frameworkText } from '#core/texts/frameworkText';
import { enteredTextFault, typingMask } from '#forms/checks/enteredText';
import {
  isNoChoice,
  type Option,
  optionOfLabel,
  suggestionsFor,
} from '#forms/values/options/optionList';
import '../../document/forms/blockInput';
import { addSuggestions, type Suggestions } from '../../document/controls/suggestions';
import { element } from '../../document/element';
import { listen } from '../../document/listen';
import type { Typing } from '../base/typing';
import { ChoiceField } from '../choice/choiceField';
import { createTextButton } from '../textButton/textButton';
import './autoSuggest.css';

/** Gives the user time to type on before the list changes. */
const suggestionDelay = 250;

/** Takes any text, and suggests those of its options that contain it. */
export class AutoSuggest extends ChoiceField {
  declare private input: HTMLInputElement;
  private typing?: Typing;
  declare private suggestions: Suggestions;

  protected override build(): void {
    this.createAutoSuggestBox();
    this.typing = this.registerDefaultValidation(this);
    // The message was about the earlier text. The new one is judged when the user leaves.
    listen(this, this.input, 'input', () => {
      if (this.input.value.trim()) this.clearInvalid();
    });
    const regex = typingMask(this.config);
    if (regex) this.getFormField().blockInput({ regex });
  }

  createAutoSuggestBox(): void {
    const input = this.createControl('input', this.getFieldConfig());
    this.input = input;
    this.suggestions = addSuggestions(this, input, {
      listId: this.pageIds.of(`${this.itemId}_searched_field`),
      minLength: 1,
      delay: suggestionDelay,
      find: (term) => [...new Set(suggestionsFor(this.options, term.trim()))],
      choose: (text) => {
        this.take(text);
        input.blur();
      },
    });
    const box = element('div', { class: 'vq-field__box vq-auto-suggest' }, input);
    box.append(this.createClearButton());
    this.wrapper.append(this.createLabel(), box);
  }

  /** Returns the attributes of the input. The styles tell by the placeholder whether it is empty. */
  getFieldConfig(): Record<string, string> {
    return { type: 'text', class: 'wux-textbox', autocomplete: 'off', placeholder: ' ' };
  }

  /** Returns a text, or else the present one, with the key of the option that has it. */
  getSelectedComboKeyValue(text: unknown = this.input.value): Partial<Option> {
    const rawValue = String(text);
    return { rawKey: optionOfLabel(this.options, rawValue)?.rawKey, rawValue };
  }

  override isBeingEdited(): boolean {
    return this.typing?.isEdited ?? false;
  }

  override takeEdit(): void {
    this.typing?.take();
  }

  /** The text stays, since it may be any. Options often come in answer to typing. */
  protected override offer(options: Option[]): void {
    this.options = options;
    this.addData = options;
    this.listOptions();
  }

  protected override listOptions(): void {
    const { input } = this;
    if (input === document.activeElement && input.value) this.suggestions.open();
  }

  protected override showValue(value: unknown): void {
    super.showValue(isNoChoice(value, this.options) ? '' : value);
    this.typing?.forget();
  }

  protected override faultOf(value: unknown): string | undefined {
    return enteredTextFault(String(value), { ...this.config, label: this.labelMarkup });
  }

  private createClearButton(): HTMLElement {
    const text = frameworkText('LBL_CLEAR_FILTER', 'Clear');
    const clear = createTextButton(this.pageIds, 'inputElementClear', text);
    // Who clears the text while typing goes on typing.
    listen(this, clear, 'mousedown', (event) => event.preventDefault());
    listen(this, clear, 'click', () => {
      this.input.value = '';
      // The open suggestions and the filter of the keys only follow the input.
      this.input.dispatchEvent(new Event('input', { bubbles: true }));
      this.take('');
    });
    return clear;
  }

  private take(text: string): void {
    if (this.isDisabled()) return;
    this.showValue(text);
    this.syncModelData();
    if (!this.hasEnded) this.validate();
  }
}
