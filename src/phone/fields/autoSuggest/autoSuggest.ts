import './wux-autoSuggest.vqtpl';
import { optionOfLabel, suggestionsFor } from '#forms/values/options/optionList';
import { addSuggestions, type Suggestions } from '#kit/document/controls/suggestions';
import { registerField } from '../base/registerField';
import { ChoiceField } from '../choice/choiceField';

/** Offers the labels that contain the typed text. It stores the label, and not the key. */
export class AutoSuggest extends ChoiceField {
  declare private suggestions: Suggestions;

  override generateFieldSpecificEvents(): void {
    this.followTyping();
    this.suggestions = addSuggestions(this.drawing, this.control[0] as HTMLInputElement, {
      minLength: 1,
      find: (term) => suggestionsFor(this.options, term),
      choose: (label) => this.updateValue(label),
    });
  }

  /** Options often come in answer to typing, and a new drawing would lose the typed text. */
  override showOptions(): void {
    const hasFocus = this.control[0] === document.activeElement;
    if (hasFocus && this.getFieldValue() !== (this.getValue() ?? '')) this.suggestions.open();
    else super.showOptions();
  }

  /** Looks up a label, or else the shown text. Unlike the check, this minds the letter case. */
  getSelectedComboKeyValue(value?: unknown): { rawKey?: string; rawValue: string } {
    const rawValue = String(value || this.getFieldValue());
    return { ...optionOfLabel(this.options, rawValue), rawValue };
  }
}

registerField('vq.lib.AutoSuggest', AutoSuggest, ['wux-autoSuggest']);
