import { publish } from '#core/registries/publish';
import { isArray } from '#core/values/kinds';
import { decodeIfText } from '#core/values/texts';
import { MultiSelect } from '../../controls/multiSelect/multiSelect';
import { registerType } from '../../toolkit/base/component';
import { olderField } from '../base/olderField';

/** Offers a list of entries, of which the user selects any number. */
export class OlderMultiSelect extends olderField(MultiSelect, 'multiSelect') {
  /** The texts of a screen's own entries may have character references. */
  override initComponent(): void {
    const given: unknown = this.store;
    if (isArray(given)) {
      const entries = given.map((entry) =>
        isArray(entry) ? [entry[0], decodeIfText(entry[1])] : entry,
      );
      Object.assign(this, { store: entries });
    }
    super.initComponent();
  }
}

registerType('quorvel-multiselect', OlderMultiSelect);
publish('vq.formelement.MultiSelect', OlderMultiSelect);
