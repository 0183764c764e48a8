import type { MultiSelect, MultiSelectSettings } from '../../controls/multiSelect/multiSelect';
import type { Entry } from './viewColumns';

const height = 155;

/** The width for the text. The title bar needs the rest. */
const roomBelowTitle = 124;

export const listOf = (entries: Entry[], singleSelect = false) =>
  ({
    width: 177,
    height,
    singleSelect,
    store: entries.map(({ key, label }) => [key, label]),
  }) satisfies MultiSelectSettings;

/** Shows a text in the title bar of a list, in place of the number of its entries. */
export function describeList(list: MultiSelect, title: string): void {
  list.frame.setTitle(title);
  list.countBar.hide();
  list.listPanel.setHeight(title ? roomBelowTitle : height);
}
