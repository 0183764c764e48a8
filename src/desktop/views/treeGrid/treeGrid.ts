import { isSecondTap } from '#core/events/secondTap';
import { takeStep } from '#core/leaving/leaving';
import { publish } from '#core/registries/publish';
import { frameworkText } from '#core/texts/frameworkText';
import { controlAt } from '#kit/document/markup/controls';
import { registerType } from '../../toolkit/base/component';
import { createPicture } from '../../toolkit/base/picture';
import { setText } from '../../toolkit/base/setContent';
import type { Row } from '../../toolkit/data/row';
import type { Column } from '../../toolkit/grid/column';
import { sideStep } from '../../toolkit/keys/moveFocus';
import { ListGrid } from '../list/grid/listGrid';
import { ListViewPanel } from '../list/panel/listViewPanel';
import type { GridStoreSettings } from '../list/store/gridStore';
import { registerView } from '../registerView';
import { TreeStore } from './treeStore';
import './treeGrid.css';

/** Shows the records of a widget as a tree with columns. */
export class TreeGrid extends ListGrid {
  declare store: TreeStore;

  override initComponent(): void {
    super.initComponent();
    const first = this.cm.columns.find(({ hidden, fixed }) => !hidden && !fixed);
    if (first) this.growIn(first);
  }

  /** Lets the side arrows open and close the row that has the focus. */
  override initEvents(): void {
    super.initEvents();
    this.on('keydown', (event: KeyboardEvent) => {
      const line = event.target as HTMLElement;
      const row = line.matches('tr') && this.view.rowOf(line);
      const record = row === false ? undefined : this.store.getAt(row);
      const step = sideStep(event);
      if (!record || !step || this.store.stateOf(record).isOpen === step > 0) return;
      event.preventDefault();
      this.toggle(record);
    });
  }

  /** Opens or closes a row for the user. This draws all rows anew, so they are asked before it costs what stands there. */
  private toggle(record: Row): void {
    takeStep(() => this.store.toggle(record), this.element, true);
  }

  protected override createStore(settings: GridStoreSettings): TreeStore {
    return new TreeStore(settings);
  }

  /** Indents the cells of a column of any type by the depth of their record. */
  private growIn(column: Column): void {
    // Without this column the user couldn't open a row.
    column.hideable = false;
    const draw = column.draw.bind(column);
    const processEvent = column.processEvent.bind(column);
    column.draw = (...given) => {
      const [, , record] = given;
      const cell = document.createElement('div');
      const content = document.createElement('span');
      cell.className = 'vq-tree-cell';
      cell.style.setProperty('--depth', String(this.store.stateOf(record).depth));
      setText(content, draw(...given));
      cell.append(this.createSign(record), content);
      return cell;
    };
    column.processEvent = (name, event, grid, row, index) => {
      const record = this.store.getAt(row);
      if (!record || !controlAt(event.target as Element, '.vq-tree-sign')) {
        return processEvent(name, event, grid, row, index);
      }
      // A hasty second click would close the row again.
      if (name === 'click' && !isSecondTap(event as MouseEvent)) this.toggle(record);
      return false;
    };
  }

  private createSign(record: Row): HTMLElement {
    const { isLeaf, isOpen } = this.store.stateOf(record);
    const sign = document.createElement('button');
    sign.type = 'button';
    sign.className = 'vq-tree-sign';
    sign.tabIndex = -1;
    sign.disabled = isLeaf;
    sign.ariaExpanded = isLeaf ? null : String(isOpen);
    sign.ariaLabel = isOpen
      ? frameworkText('LBL_COLLAPSE', 'Collapse')
      : frameworkText('LBL_EXPAND', 'Expand');
    sign.append(createPicture(''));
    return sign;
  }
}

registerType('varneltreegrid', TreeGrid);
registerView('TREEGRID', ListViewPanel);
publish('varnel.listview.treegrid', TreeGrid);
