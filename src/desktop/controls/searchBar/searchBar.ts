import { LOGGER } from '#core/log/logger';
import { publish } from '#core/registries/publish';
import { frameworkText } from '#core/texts/frameworkText';
import { nameInBundle } from '#core/texts/nameInBundle';
import { id } from '#core/values/ids';
import { isObject } from '#core/values/kinds';
import { htmlDecode } from '#core/values/texts';
import { type SearchItem, searchItems } from '#metadata/holders/searchItems';
import type { DropDown, DropDownSettings } from '../../toolkit/fields/dropDown';
import '../../toolkit/fields/dropDown';
import { SearchHandler } from './searchHandler';
import './searchBar.css';

/** In milliseconds, in which no second item can be chosen while the first one opens. */
const pause = 15;

const names = [
  'TARVO_SEARCH_COMBO',
  'TARVO_SEARCH',
  'ITEM_ID',
  'ITEM_TYPE',
  'WORKSPACE_ID',
  'LAYOUT_ID',
  'WS_MENU_ID',
  'FORM',
  'WIDGET',
];

function nameOf({ ITEM_TYPE, DISPLAY_KEY_NM }: SearchItem): string {
  const key = String(DISPLAY_KEY_NM ?? '');
  if (ITEM_TYPE === 'WIDGET') return nameInBundle('common', key);
  return ITEM_TYPE === 'FORM' ? htmlDecode(key) : '';
}

/** Finds a form or a widget by its name, and opens it. */
export class SearchBar {
  readonly tarvoSearchStore = searchItems.getTarvoMetadata();

  /** Returns the settings of the field, which the caller adds where it needs it. */
  getSearchComp(): DropDownSettings & { xtype: string } {
    return {
      xtype: 'dropdown',
      name: `TARVO_SEARCH_${id()}`,
      cls: 'vq-search-bar',
      width: 200,
      style: '--control: 22px',
      store: this.loadTarvoComboStore(),
      emptyText: nameInBundle('common', 'TARVO_EMPTY_TEXT'),
      listsAll: true,
      findsInside: true,
      noMatchText: frameworkText('LBL_NO_RESULTS', 'No results found'),
      listeners: {
        beforeselect: (field: DropDown) => {
          field.setReadOnly(true);
          field.input.blur();
        },
        select: (field: DropDown) => {
          field.later(pause, () => field.setReadOnly(false));
          this.open(field);
        },
        keydown: (field: DropDown, { key }: KeyboardEvent) => {
          if (key === 'Enter') field.later(0, () => this.openTyped(field));
        },
      },
    };
  }

  /** Returns a row for each item. Its key is the item itself. */
  loadTarvoComboStore(): { key: SearchItem; value: string }[] {
    return this.tarvoSearchStore.map((item) => ({ key: item, value: nameOf(item) }));
  }

  comboClickHandler(field: DropDown): void {
    try {
      new SearchHandler(field);
    } catch (error) {
      LOGGER.error('Widget file has not been loaded.', error);
    }
  }

  private open(field: DropDown): void {
    this.comboClickHandler(field);
    field.clearValue();
  }

  /** Opens the item whose whole name the user has typed. The field has already found it, if there is one. */
  private openTyped(field: DropDown): void {
    if (isObject(field.getValue())) this.open(field);
  }
}

publish('vq.tarvosearch.tarvoSearchBar', SearchBar);
publish('vq.tarvosearch.tarvoSearchHandler', SearchHandler);
publish('vq.tarvosearch.constants', Object.fromEntries(names.map((name) => [name, name])));
