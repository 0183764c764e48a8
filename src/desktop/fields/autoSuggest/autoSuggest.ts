import { publish } from '#core/registries/publish';
import type { ItemConfig } from '#forms/contract/itemConfig';
import type { Option } from '#forms/values/options/optionList';
import { registerType } from '../../toolkit/base/component';
import { ComboBox } from '../comboBox/comboBox';

/** Offers the options that contain the typed text. It stores the chosen text, and not the key. */
export class AutoSuggest extends ComboBox {
  override settingsOf(item: ItemConfig) {
    return {
      ...super.settingsOf({ ...item, includeSelectInd: 'N' }),
      isSelect: false,
      listedOnly: true,
      editable: true,
      findsInside: true,
      minQueryLength: 1,
      listsAll: true,
      hideTrigger: true,
      resizable: true,
    };
  }

  override getValue(): unknown {
    const row = this.rowOf(this.value);
    return row ? this.textOf(row) : super.getValue();
  }

  override storedOf({ rawValue }: Option): unknown {
    return rawValue;
  }

  /** A text that is not offered may be a stored one. */
  override getChosenTexts(): string[] {
    const text = String(this.getValue());
    return text ? [text] : [];
  }

  /** A single blank asks for nothing. */
  override doQuery(text: string, all?: boolean): void {
    if (text !== ' ') super.doQuery(text, all);
  }

  /** Enter must not choose an entry that the user has not marked. */
  override onLoad(): void {
    super.onLoad();
    if (this.isSearching) this.floating?.list.clearSelections(true);
  }

  /** A check may come while the user is still typing. */
  protected override tellChange(): void {
    if (this.isEdited) this.assertValue();
    super.tellChange();
  }
}

registerType('wux-autoSuggest', AutoSuggest);
publish('varnel.formElement.AutoSuggestTextBox', AutoSuggest);
