import { isEmpty } from '#core/values/kinds';
import { htmlEncode } from '#core/values/texts';
import { controlAt } from '#kit/document/markup/controls';
import { CellMarkup } from '#kit/lists/cells';
import type { Content } from '../base/setContent';
import { cellElement, tipAttributes } from './cellElement';
import { Column, type ColumnSettings, type Renderer, registerColumnType } from './column';
import '../styles/pictures.css';
import './actionColumn.css';

export interface ActionItem {
  /** The address of a picture. Without one, the class names an icon. */
  icon?: string;
  iconCls?: string;
  altText?: string;
  tooltip?: string;
  /** Returns more classes for the icon of a record. */
  getClass?: Renderer;
  handler?(grid: unknown, row: number, column: number, item: ActionItem, event: Event): void;
  scope?: unknown;
}

/** Shows a value, followed by an icon for each action of the record. */
export class ActionColumn extends Column {
  declare items: ActionItem[];
  altText?: string;

  override construct(settings?: ColumnSettings): void {
    super.construct(settings);
    this.align = 'center';
    // A column with one icon may describe it in its own settings.
    this.items ??= [this as ActionItem];
    this.renderer = (...given) => this.showIcons(...given);
  }

  override processEvent(
    name: string,
    event: Event,
    grid: unknown,
    row: number,
    column: number,
  ): boolean | undefined {
    const icon = controlAt(event.target as Element, '[data-action-item]');
    const item = icon && this.items[Number(icon.dataset.actionItem)];
    if (item && name === 'click') {
      item.handler?.call(item.scope ?? this.scope ?? this, grid, row, column, item, event);
    }
    // A click on an icon has done its work, so a hasty second one must not also open the record.
    return item && name === 'dblclick' ? false : undefined;
  }

  private showIcons(...given: Parameters<Renderer>): Content {
    const [value, cell] = given;
    cell.css += ' x-action-col-cell';
    const text = isEmpty(value) ? '' : String(value);
    const icons = this.items.map((item, index) => this.drawIcon(item, index, given));
    return new CellMarkup(htmlEncode(text) + icons.join(''), text);
  }

  private drawIcon(item: ActionItem, index: number, given: Parameters<Renderer>): string {
    const { icon, iconCls = '', tooltip, altText = this.altText, getClass } = item;
    const own = getClass?.apply(item.scope ?? this.scope ?? this, given) ?? '';
    const classes = `${iconCls} ${own}`;
    const picture = icon
      ? cellElement('img', { src: icon, alt: '', class: classes })
      : cellElement('span', { class: `vq-picture ${classes}`, 'aria-hidden': 'true' });
    const attributes = {
      type: 'button',
      class: `x-action-col-icon x-action-col-${index}`,
      'data-action-item': String(index),
      'aria-label': altText || tooltip || this.header,
      ...tipAttributes(tooltip),
    };
    return cellElement('button', attributes, picture);
  }
}

registerColumnType('actioncolumn', ActionColumn);
