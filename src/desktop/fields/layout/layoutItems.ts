import { publish } from '#core/registries/publish';
import type { ItemConfig } from '#forms/contract/itemConfig';
import { childItems } from '#forms/definitions/childItems';
import { formItem } from '../../forms/items/formItem';
import { itemColumns } from '../../forms/items/itemColumns';
import { Component, registerType } from '../../toolkit/base/component';
import { Panel } from '../../toolkit/panel/panel';
import './layoutItems.css';

/** Fills a cell, and shows nothing. What only shapes a form is there unless the server says "N". */
export class EmptyCell extends formItem(Component) {
  override settingsOf(item: ItemConfig) {
    return { ...super.settingsOf(item), hidden: item.hidden ?? item.visibleInd === 'N' };
  }
}

/** Ends the row in which it stands, and leaves a gap below it. */
export class RowClear extends EmptyCell {
  override settingsOf(item: ItemConfig) {
    return { ...super.settingsOf(item), height: 50, anchor: '100%', colspan: 100 };
  }
}

/** Draws a line across its cell. */
export class Line extends EmptyCell {
  override onRender(parent: HTMLElement, before: Node | null): void {
    this.element = document.createElement('div');
    this.element.className = 'x-form-line';
    this.element.append(document.createElement('hr'));
    super.onRender(parent, before);
  }
}

/** Lays out the items that the form's designer has placed in a panel. */
export class ItemWrapper extends formItem(Panel) {
  override settingsOf(item: ItemConfig) {
    return { ...super.settingsOf(item), ...itemColumns(item), items: childItems(item) };
  }
}

registerType('wux-emptycell', EmptyCell);
registerType('wux-emptyfield', EmptyCell);
publish('varnel.formElement.EmptyCell', EmptyCell);
registerType('wux-rowclear', RowClear);
publish('varnel.formElement.RowClear', RowClear);
registerType('wux-line', Line);
publish('varnel.formElement.wuxLine', Line);
registerType('designer-lazzyformpanel', ItemWrapper);
publish('varnel.designer.ItemWrappper', ItemWrapper);
