import { frameworkText } from '#core/texts/frameworkText';
import { checkMessage } from '#forms/checks/judge';
import { chosenTexts, inStoredOrder } from '#forms/values/options/chosenTexts';
import {
  type Option,
  optionOfLabel,
  suggestionsFor,
  withTyped,
} from '#forms/values/options/optionList';
import { addSuggestions } from '../../document/controls/suggestions';
import { element } from '../../document/element';
import { $ } from '../../document/jquery';
import { listen } from '../../document/listen';
import { ChoiceField } from '../choice/choiceField';
import { createTextButton } from '../textButton/textButton';
import { Chips } from './chips';
import { ChoiceNotes } from './choiceNotes';
import './itemSelector.css';

/** Lets the user choose several options by typing, and stores the list of their texts. */
export class ItemSelector extends ChoiceField {
  /** The chosen texts. */
  declare selectedItems: string[];
  /** These can still be chosen. */
  declare private source: Option[];
  declare private input: HTMLInputElement;
  /** Only tells other code what is chosen. */
  declare private valueText: HTMLInputElement;
  declare private chips: Chips;
  declare private notes: ChoiceNotes;
  declare private addAllButton: HTMLElement;
  declare private clearButton: HTMLElement;

  protected override build(): void {
    this.createitemselector();
    this.showChosen([]);
    this.followTyping();
    this.followButtons();
  }

  createitemselector(): void {
    const { pageIds, itemId } = this;
    this.input = this.createControl('input', {
      type: 'text',
      class: 'wux-textbox',
      autocomplete: 'off',
      placeholder: frameworkText('LBL_SEARCH', 'Search'),
    });
    const idOf = (part: string) => pageIds.of(`${itemId}_field_${part}`);
    this.valueText = element('input', { type: 'hidden', id: idOf('value') });
    this.chips = new Chips(this, idOf('selectedItemsContent'), (text) => this.drop(text));
    this.notes = new ChoiceNotes(pageIds);
    const addAllText = frameworkText('LBL_ADD_ALL', 'Add all');
    this.addAllButton = createTextButton(pageIds, 'itemselectorAddallbut', addAllText);
    const clearText = frameworkText('LBL_CLEAR_FILTER', 'Clear');
    this.clearButton = createTextButton(pageIds, 'itemselectorClrbut', clearText);

    // The suggestions open below the input, and must not cover the buttons.
    const head = element('div', { class: 'vq-item-selector__head' });
    head.append(this.createLabel(), this.addAllButton, this.clearButton);
    const box = element('div', { class: 'vq-field__box vq-item-selector__box' });
    box.append(this.chips.element, this.input, this.valueText);
    this.setFormField($(box));
    this.wrapper.append(head, box, this.notes.element);
  }

  override getControl(): HTMLElement {
    return this.input;
  }

  /** Without a choice, the list has one empty entry. */
  override getValue(): string[] {
    return this.selectedItems.length > 0 ? [...this.selectedItems] : [''];
  }

  getKeyValue(text: string): string | undefined {
    return optionOfLabel(this.options, text)?.rawKey;
  }

  /** Offers all options but these, and empties the input. */
  massageSearchContent(chosen: readonly string[]): void {
    const taken = new Set(chosen);
    this.source = this.options.filter(({ rawValue }) => !taken.has(rawValue));
    this.addAllButton.hidden = this.source.length === 0;
    this.input.value = '';
    this.notes.showFound(true);
  }

  /** Chooses the entry that the user has typed, or refuses the text. */
  override takeEdit(): void {
    const { input, options, selectedItems } = this;
    const chosen = withTyped(selectedItems, input.value, options, 'rawValue');
    if (!chosen) {
      this.fieldValue.refuse(checkMessage('ERR_VALID_SELECT', this.labelMarkup));
      return;
    }
    // A text that is left in the input would look like a choice.
    this.massageSearchContent(selectedItems);
    if (chosen !== selectedItems) this.take(chosen);
    else if (this.fieldValue.isRefusing) this.setValue(this.storedValue);
  }

  /** New options are a new question, so the chosen ones go. Those that a form opens with only complete it. */
  override updateComboRawStore(keys?: unknown[] | null, texts?: unknown[] | null): void {
    const isAnswered = !this.formManager.isOpening && !this.isBlank(this.storedValue);
    if (isAnswered) this.setValue([], true);
    super.updateComboRawStore(keys, texts);
  }

  /** Takes away options and chips, but leaves the model as it is. */
  override removeComboStore(): void {
    super.removeComboStore();
    this.showChosen([]);
  }

  protected override listOptions(): void {
    this.massageSearchContent([]);
  }

  protected override showValue(value: unknown): void {
    this.showChosen(chosenTexts(this.options, value));
  }

  private followTyping(): void {
    const { input } = this;
    addSuggestions(this, input, {
      minLength: 1,
      find: (term) => this.findTexts(term),
      choose: (text) => {
        this.take([...this.selectedItems, text]);
        input.blur();
      },
    });
    listen(this, input, 'focus', () => this.findLastFocussedField());
    listen(this, input, 'input', () => {
      this.clearInvalid();
      this.notes.showFound(input.value === '' || this.findTexts(input.value).length > 0);
    });
    listen(this, input, 'keydown', ({ key }) => {
      const last = this.selectedItems.at(-1);
      if (key === 'Backspace' && input.value === '' && last !== undefined) this.drop(last);
    });
    listen(this, input, 'blur', () => this.takeEdit());
  }

  /**
   * Adds or removes the entries one by one, so that the form's code hears of each. Afterwards the other button lies
   * under the finger of a hasty user.
   */
  private followButtons(): void {
    const { addAllButton, clearButton, input } = this;
    // The typed text says which entries are added, so the input must keep it.
    listen(this, addAllButton, 'mousedown', (event) => event.preventDefault());
    listen(this, addAllButton, 'click', () => {
      for (const text of this.findTexts(input.value)) this.take([...this.selectedItems, text]);
      input.blur();
    });
    listen(this, clearButton, 'click', () => {
      for (const text of this.selectedItems) this.drop(text);
    });
  }

  private findTexts(term: string): string[] {
    return [...new Set(suggestionsFor(this.source, term.trim()))];
  }

  private drop(text: string): void {
    this.take(this.selectedItems.filter((one) => one !== text));
  }

  private take(chosen: string[]): void {
    if (this.isDisabled()) return;
    this.showChosen(inStoredOrder(chosen));
    this.syncModelData();
  }

  private showChosen(chosen: string[]): void {
    this.selectedItems = chosen;
    this.chips.show(chosen);
    this.valueText.value = chosen.join(',');
    this.notes.showCount(chosen.length);
    this.clearButton.hidden = chosen.length === 0;
    this.massageSearchContent(chosen);
    if (this.isDisabled()) this.showState();
  }
}
