import './wux-autoSuggest.vqtpl';
import { isEmpty } from '#core/values/kinds';
import { optionOfLabel, suggestionsFor } from '#forms/values/options/optionList';
import { addSuggestions } from '#kit/document/suggestions';
import { registerField } from '../base/registerField';
import { ChoiceField } from '../choice/choiceField';

/** Offers the labels that contain the typed text. It stores the label, and not the key. */
export class AutoSuggest extends ChoiceField {
  override generateFieldSpecificEvents(): void {
    this.followTyping();
    addSuggestions(this.drawing, this.control[0] as HTMLInputElement, {
      minLength: 1,
      find: (term) => suggestionsFor(this.options, term),
      choose: (label) => this.updateValue(label),
    });
  }

  /** Looks up a label, or else the shown text. Unlike the check, this minds the letter case. */
  getSelectedComboKeyValue(value?: unknown): { rawKey?: string; rawValue: string } {
    const rawValue = String(value || this.getFieldValue());
    const option = isEmpty(rawValue) ? undefined : optionOfLabel(this.options, rawValue);
    return { ...option, rawValue };
  }
}

registerField('vq.lib.AutoSuggest', AutoSuggest, ['wux-autoSuggest']);
