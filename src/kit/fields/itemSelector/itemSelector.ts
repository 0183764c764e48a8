import { frameworkText } from '#core/texts/frameworkText';
import { chosenTexts, inStoredOrder } from '#forms/values/options/chosenTexts';
import { type Option, optionOfLabel, suggestionsFor } from '#forms/values/options/optionList';
import { element } from '../../document/element';
import { $ } from '../../document/jquery';
import { listen } from '../../document/listen';
import { addSuggestions } from '../../document/suggestions';
import { ChoiceField } from '../choice/choiceField';
import { Chips } from './chips';
import './itemSelector.css';

/** Lets the user choose several options by typing, and stores the list of their texts. */
export class ItemSelector extends ChoiceField {
  declare private chosen: string[];
  /** These can still be chosen. */
  declare private source: Option[];
  declare private input: HTMLInputElement;
  /** Only tells other code what is chosen. */
  declare private valueText: HTMLInputElement;
  declare private chips: Chips;
  declare private count: HTMLElement;
  declare private emptyNote: HTMLElement;
  declare private noResults: HTMLElement;
  declare private addAllButton: HTMLElement;
  declare private clearButton: HTMLElement;

  protected override build(): void {
    this.createitemselector();
    this.listen();
    this.showChosen([]);
  }

  createitemselector(): void {
    const { itemId, pageIds } = this;
    const valueId = `${itemId}_field`;
    this.input = this.createControl('input', {
      type: 'text',
      class: 'wux-textbox',
      autocomplete: 'off',
    });
    this.valueText = element('input', { type: 'hidden', id: pageIds.of(`${valueId}_value`) });
    this.chips = new Chips(this, pageIds.of(`${valueId}_selectedItemsContent`), (index) =>
      this.take(this.chosen.toSpliced(index, 1)),
    );
    const box = element(
      'div',
      { class: 'vq-field__box vq-item-selector__box' },
      ...[this.chips.element, this.input, this.valueText],
    );
    this.setFormField($(box));

    this.count = element('b', this.named('selectedItemsCount'));
    this.emptyNote = element(
      'span',
      { class: 'selectedItemsemptyMgs' },
      frameworkText('LBL_NONE_CHOSEN', 'Nothing chosen yet'),
    );
    this.noResults = element('span', { ...this.named('empty-message'), role: 'status' });
    this.addAllButton = this.createButton(
      'itemselectorAddallbut',
      frameworkText('LBL_ADD_ALL', 'Add all'),
    );
    this.clearButton = this.createButton(
      'itemselectorClrbut',
      frameworkText('LBL_CLEAR_FILTER', 'Clear'),
    );
    // The suggestions open below the input, and must not cover the buttons.
    const head = element(
      'div',
      { class: 'vq-item-selector__head' },
      ...[this.createLabel(), this.addAllButton, this.clearButton],
    );
    const countText = element('span', {}, `${frameworkText('LBL_CHOSEN_COUNT', 'Chosen')} `);
    countText.append(this.count);
    const notes = element(
      'div',
      { class: 'vq-item-selector__notes' },
      ...[this.noResults, this.emptyNote, countText],
    );
    this.wrapper.append(head, box, notes);
  }

  override getControl(): HTMLElement {
    return this.input;
  }

  /** A list without a choice has one empty entry. */
  override getValue(): string[] {
    return this.chosen.length > 0 ? [...this.chosen] : [''];
  }

  getKeyValue(text: string): string | undefined {
    return optionOfLabel(this.options, text)?.rawKey;
  }

  /** Offers all options but these, and empties the input. */
  massageSearchContent(chosen: readonly string[]): void {
    this.source = this.options.filter(({ rawValue }) => !chosen.includes(rawValue));
    this.input.value = '';
    this.noResults.textContent = '';
  }

  /** Takes away options and chips, but leaves the model as it is. */
  override removeComboStore(): void {
    super.removeComboStore();
    this.showChosen([]);
  }

  protected override listOptions(): void {
    this.showChosen([]);
  }

  protected override showValue(value: unknown): void {
    this.showChosen(chosenTexts(this.options, value));
  }

  private named(id: string) {
    return { id: this.pageIds.of(id), 'data-item-id': id };
  }

  private createButton(id: string, text: string): HTMLElement {
    return element('button', { ...this.named(id), type: 'button', class: 'vq-text-button' }, text);
  }

  private listen(): void {
    const { input, addAllButton, clearButton } = this;
    addSuggestions(this, input, {
      minLength: 1,
      find: (term) => this.findTexts(term),
      choose: (text) => {
        this.take([...this.chosen, text]);
        input.blur();
      },
    });
    listen(this, input, 'focus', () => this.findLastFocussedField());
    listen(this, input, 'input', () => {
      const isUnknown = input.value !== '' && this.findTexts(input.value).length === 0;
      this.noResults.textContent = isUnknown
        ? frameworkText('LBL_NO_RESULTS', 'No results found')
        : '';
    });
    // A text that is left in the input would look like a choice.
    listen(this, input, 'blur', () => this.massageSearchContent(this.chosen));
    listen(this, input, 'keydown', ({ key }) => {
      const isLast = key === 'Backspace' && input.value === '' && this.chosen.length > 0;
      if (isLast) this.take(this.chosen.slice(0, -1));
    });
    // The typed text says which ones are added, so the input keeps the focus and its text.
    listen(this, addAllButton, 'mousedown', (event) => event.preventDefault());
    listen(this, addAllButton, 'click', () => {
      for (const text of this.findTexts(input.value)) this.take([...this.chosen, text]);
    });
    listen(this, clearButton, 'click', () => {
      for (const text of this.chosen) this.take(this.chosen.filter((one) => one !== text));
    });
  }

  private findTexts(term: string): string[] {
    return [...new Set(suggestionsFor(this.source, term.trim()))];
  }

  private take(chosen: string[]): void {
    if (this.isDisabled()) return;
    this.showChosen(inStoredOrder(chosen));
    this.syncModelData();
  }

  private showChosen(chosen: string[]): void {
    const { length } = chosen;
    this.chosen = chosen;
    this.chips.show(chosen);
    this.valueText.value = chosen.join(',');
    this.count.textContent = String(length);
    this.emptyNote.hidden = length > 0;
    (this.count.parentElement as HTMLElement).hidden = length === 0;
    this.clearButton.hidden = length === 0;
    this.massageSearchContent(chosen);
    this.addAllButton.hidden = this.source.length === 0;
    if (this.isDisabled()) this.showState();
  }
}
