import type { OptionRow } from '#forms/contract/definition';
import {
  chosenOptions,
  type Option,
  optionsOf,
  optionsOfLists,
  optionsOfRows,
  translated,
} from '#forms/values/options/optionList';
import { screenViewData, shownText } from '#forms/values/texts/shownText';
import { StaticField } from './staticField';

/** The labels of these may be keys of a bundle, whenever they come. */
const groups = ['RADIO_GROUP', 'CHECKBOX_GROUP'];

/** Shows the labels of what has been chosen. Options may also come after the value. */
export class StaticChoice extends StaticField {
  addData?: OptionRow[];
  /** Replace those of the item. */
  private laterOptions?: Option[];

  protected override build(): void {
    super.build();
    this.getControl()?.classList.add('wux-staticradtiogroup');
  }

  /** Returns the empty text for a value that is not offered. */
  getItemValue(value: unknown): string {
    const isOffered = chosenOptions(this.options, value).length > 0;
    return isOffered ? shownText(value, this.settings) : '';
  }

  updateComboRawStore(keys?: unknown[] | null, labels?: unknown[] | null): void {
    this.offer(optionsOfLists(keys ?? [], labels ?? []));
  }

  rePopulateAdditionaldata(rows: OptionRow[]): void {
    this.offer(optionsOfRows(rows));
  }

  override getScreenViewData(): unknown {
    return screenViewData(this.value, this.settings);
  }

  protected override showValue(value: unknown): void {
    this.getFormField().text(shownText(value, this.settings));
  }

  private get options(): Option[] {
    const options = this.laterOptions ?? optionsOf(this.config);
    return groups.includes(this.itemType ?? '') ? translated(options, this.bundleKey) : options;
  }

  private get settings() {
    return { ...this.config, options: this.options, storesTexts: true };
  }

  private offer(options: Option[]): void {
    this.laterOptions = options;
    this.addData = options;
    this.showValue(this.value);
    this.updateScreenViewData();
  }
}
