import { publish } from '#core/registries/publish';
import { frameworkText } from '#core/texts/frameworkText';
import { columnsOfDesign } from '#kit/designer/savedWorkspace';
import { Label } from '../../toolkit/bars/label';
import '../../toolkit/bars/toolbar';
import { scrollBarWidth } from '../../toolkit/grid/scrollBarWidth';
import { Splitter } from '../editor/splitter';
import type {
  ChosenWidget,
  ColumnCount,
  LayoutData,
  StorePanelSettings,
  StoreWidget,
} from '../storeTypes';
import { chosenCard } from './card/widgetCard';
import { StorePanel } from './storePanel';

/** The width until the panel is in the window. */
const firstWidth = 720;

const caption = (count: string): string =>
  `${frameworkText('LBL_SEL_WIDGETS', 'Selected widgets')} (${count}) `;

/** Shows the chosen widgets in the editor, and their number. */
export class SelectedWidgetPanel extends StorePanel {
  declare count: number;
  declare listView: Splitter;
  declare private caption: Label;
  /** The hint about the lines between columns, which a single column doesn't have. */
  declare private hint: Label;

  protected override derive(settings: StorePanelSettings): object {
    // The columns have their own distance from the edge.
    return { ...super.derive(settings), bodyStyle: 'padding: 0' };
  }

  override initComponent(): void {
    this.count = 0;
    this.caption = new Label({ text: caption(' 0 ') });
    const totalColumns = this.getLayout();
    this.hint = new Label({
      text: frameworkText('LBL_PROPORTION', 'Proportion'),
      hidden: totalColumns === 1,
    });
    this.tbar = [this.caption, '->', this.hint];
    super.initComponent();
    this.listView = new Splitter({
      width: firstWidth,
      containerHeight: 0,
      proportion: this.getProportion(),
      totalColumns,
      tpl: (widget) => chosenCard(widget as StoreWidget),
      listeners: { removewgt: this.removed },
      scope: this,
    });
    this.add(this.listView);
  }

  override afterRender(): void {
    super.afterRender();
    const hint = 'Add widgets from the row above. Here you arrange them.';
    this.body.dataset.emptyText = frameworkText('LBL_STORE_HINT', hint);
  }

  /** The editor fills the panel, except for the width of a scroll bar beside it. */
  override onResize(panelWidth: number, panelHeight: number): void {
    super.onResize(panelWidth, panelHeight);
    const { listView, body } = this;
    const width = this.getInnerWidth() - scrollBarWidth();
    if (width !== listView.width) {
      listView.setWidth(width);
      listView.resetWidth();
    }
    listView.containerHeight = body.clientHeight;
    listView.resetHeight();
  }

  /** Returns the widths of the columns in per cent, from the left. */
  getProportion(): number[] {
    const { dataModel } = this;
    if (!dataModel.isUpdate()) return [33, 33, 34];
    return dataModel.getSelectedWorkspaceLayoutProportion().split(',').map(Number).filter(Boolean);
  }

  /**
   * Returns the number of columns. A new workspace begins with the first layout on offer, whose button is pressed.
   */
  getLayout(): ColumnCount {
    const { dataModel } = this;
    const layoutId = dataModel.isUpdate()
      ? dataModel.getSelectedWorkspaceLayoutCategory()
      : dataModel.getLayoutCategory()[0]?.LAYOUT_ID;
    return (columnsOfDesign(layoutId?.toUpperCase()) || 1) as ColumnCount;
  }

  selWidgetLoader([row, count]: ChosenWidget): void {
    this.listView.addItem(this.listView.panelCreator(row), row.json as StoreWidget);
    this.showCount(count);
  }

  removed(index: number): void {
    this.showCount(this.count - 1);
    this.varnel.communicate('availableWidgetPanel', 'updateFilterItems', [index]);
  }

  convertTo1column(): void {
    this.listView.convertTo1column();
    this.hint.setVisible(false);
  }

  convertTo2column(): void {
    this.listView.convertTo2column();
    this.hint.setVisible(true);
  }

  convertTo3column(): void {
    this.listView.convertTo3column();
    this.hint.setVisible(true);
  }

  getLayoutData(): LayoutData {
    return this.listView.getLayoutData();
  }

  private showCount(count: number): void {
    this.count = count;
    this.caption.setText(caption(String(count)));
  }
}

publish('varnel.appstore.SelectedWidgetPanel', SelectedWidgetPanel);
