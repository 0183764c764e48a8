import { plainText } from '#core/dialogs/plainText';
import { bundleText } from '#core/texts/bundleText';
import { VRB } from '#core/texts/resourceBundle';
import { htmlDecode } from '#core/values/texts';
import type { Content } from '../../toolkit/base/setContent';
import { type EntryFields, type EntrySource, openEntries } from '../../toolkit/data/entries';
import type { Store } from '../../toolkit/data/store';
import type { ColumnSettings } from '../../toolkit/grid/column';
import { enterColumn, TypedColumn } from './typedColumn';

/** Separates the id of a column from the value that a group shares. */
const groupMark = '::::';

/** Shows the value that the records of a group have in common. */
class GroupColumn extends TypedColumn {
  /** The key of the bundle with the labels. */
  rbKey?: string;

  protected override showValue(value: unknown): Content {
    const [columnId = '', ...rest] = String(value).split(groupMark);
    const label = bundleText(this.rbKey, `LBL_${columnId}`);
    const shared = htmlDecode(rest.join(groupMark));
    return `${label || `?${columnId}?`} : ${shared}`;
  }
}

/** Shows the text that a bundle has for a code. */
class TranslatedValueColumn extends TypedColumn {
  rbKey?: string;

  protected override showValue(value: unknown): Content {
    const texts = VRB.getBundle(this.rbKey ?? '') ?? VRB.getFWBundle();
    const key = `LBL_${value}`;
    const text = texts?.[key];
    return text ? plainText(text) : `?${key}?`;
  }
}

/** Shows the text that a list of choices has for a value. The list has the format of a drop-down's. */
class ComboListColumn extends TypedColumn {
  store?: EntrySource;
  valueField?: string;
  displayField?: string;
  declare private entries: EntryFields & { store: Store };

  override construct(settings?: ColumnSettings): void {
    super.construct(settings);
    const { store, valueField, displayField } = this;
    this.entries = openEntries(this, store, { valueField, displayField });
  }

  protected override showValue(value: unknown): Content {
    const { store, valueField, displayField } = this.entries;
    return htmlDecode(store.find(valueField, value)?.get(displayField) ?? value);
  }
}

enterColumn('varnelgroupcolumn', 'groupColumn', GroupColumn);
enterColumn('varneltranslatedvalue', 'translatedValueColumn', TranslatedValueColumn);
enterColumn('varnelcombolist', 'combolistcolumn', ComboListColumn);
