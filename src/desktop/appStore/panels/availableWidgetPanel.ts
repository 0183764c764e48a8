import { isSecondTap } from '#core/events/secondTap';
import { publish } from '#core/registries/publish';
import { frameworkText } from '#core/texts/frameworkText';
import type { Row } from '../../toolkit/data/row';
import { Store } from '../../toolkit/data/store';
import '../../toolkit/bars/toolbar';
import { TextField } from '../../toolkit/fields/textField';
import type { ChosenWidget } from '../storeTypes';
import { toolOf } from './card/widgetCard';
import type { ChoiceButton } from './choices';
import { OfferRow } from './offerRow';
import { StorePanel } from './storePanel';

const numberOf = (row: Row): number => Number(row.get('WGT_INDEX'));

/** Offers the widgets of one category, but for those that the user has chosen already. */
export class AvailableWidgetPanel extends StorePanel {
  /** Has the numbers of the chosen widgets, of all categories. */
  declare filteredItems: number[];
  declare store: Store;
  declare private filterField: TextField;
  declare private offer: OfferRow;

  override initComponent(): void {
    const goText = frameworkText('LBL_GO', 'Go');
    this.filteredItems = [];
    this.store = new Store();
    this.own(() => this.store.destroy());
    const filterText = frameworkText('TOOLTIP_FILTER', 'Filter');
    this.filterField = new TextField({
      name: 'filterValue',
      fieldLabel: filterText,
      emptyText: filterText,
      width: 160,
    });
    this.listen(this.filterField, 'keydown', (_field, event: KeyboardEvent) => {
      if (event.key === 'Enter') this.showOffer();
    });
    this.tbar = [
      frameworkText('LBL_AVAIL_WIDGETS', 'Available widgets'),
      '->',
      this.filterField,
      { text: goText, tip: goText, handler: () => this.showOffer() },
    ];
    super.initComponent();
    this.offer = new OfferRow({
      store: this.store,
      emptyText: frameworkText('LBL_NO_WIDGETS', 'No widgets to choose'),
      listeners: { click: this.onAdd },
      scope: this,
    });
    this.add(this.offer);
    this.loadCategory(0);
  }

  /** The editor has not been drawn yet, so it shows the stored widgets as they are. */
  override afterRender(): void {
    super.afterRender();
    if (this.dataModel.isUpdate()) this.afterLoading();
  }

  /** Hands over the widgets of the workspace that is being changed, whatever their category. */
  afterLoading(): void {
    const placed = new Store({ data: this.dataModel.getSelectedWorkspaceLayoutwidget() });
    for (const row of placed.rows) this.choose(row);
    placed.destroy();
    this.showOffer();
  }

  /** Only the card's tool adds the widget. The second click of a double one may hit the next card. */
  onAdd(offer: OfferRow, position: number, card: HTMLElement, event: MouseEvent): void {
    const row = this.store.getAt(position);
    if (!row || toolOf(event) !== 'quorvelAdd' || isSecondTap(event)) return;
    this.choose(row);
    const next = offer.fade(card, () => this.showOffer());
    if (next) next.querySelector('button')?.focus();
    else this.filterField.focus();
  }

  /** The chosen widgets of all categories stay out. */
  categoryLoader([{ typeIndex }]: [ChoiceButton, Event?]): void {
    this.filterField.setValue('');
    this.loadCategory(typeIndex);
  }

  /** A widget that was chosen is on offer again. */
  updateFilterItems([index]: [number]): void {
    this.filteredItems = this.filteredItems.filter((other) => other !== index);
    this.showOffer();
  }

  private loadCategory(index: number): void {
    this.store.loadData(this.dataModel.getProductCategory()[index]?.WIDGETS ?? []);
    this.showOffer();
    this.body?.scrollTo(0, 0);
  }

  private choose(row: Row): void {
    this.filteredItems.push(numberOf(row));
    const chosen: ChosenWidget = [row, this.filteredItems.length];
    this.varnel.communicate('selectedWidgetPanel', 'selWidgetLoader', chosen);
  }

  /** Typing alone filters nothing, so this reads the text of the filter anew. */
  private showOffer(): void {
    const sought = this.filterField.getText().toLowerCase();
    this.store.filterBy(
      (row) =>
        !this.filteredItems.includes(numberOf(row)) &&
        String(row.get('WIDGET_NAME') ?? '')
          .toLowerCase()
          .includes(sought),
    );
  }
}

publish('varnel.appstore.AvailableWidgetPanel', AvailableWidgetPanel);
