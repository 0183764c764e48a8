import { publish } from '#core/registries/publish';
import { frameworkText } from '#core/texts/frameworkText';
import { dropSecondTap } from '#kit/document/gestures/dropSecondTap';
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

/** Offers the widgets of one category, without those that the user has chosen already. */
export class AvailableWidgetPanel extends StorePanel {
  /** The numbers of the chosen widgets of all categories. */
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

  /** Passes the stored widgets on before the editor is drawn, so that each gets its own column. */
  override afterRender(): void {
    super.afterRender();
    if (this.dataModel.isUpdate()) this.afterLoading();
  }

  /** Passes on the widgets of the workspace that the user is changing, whatever their category. */
  afterLoading(): void {
    const stored = new Store({ data: this.dataModel.getSelectedWorkspaceLayoutwidget() });
    for (const row of stored.rows) this.choose(row);
    stored.destroy();
    this.showOffer();
  }

  /**
   * Adds the widget when the card's tool is clicked. Ignores the second press of a hasty user, which may hit the next
   * card.
   */
  onAdd(offer: OfferRow, position: number, card: HTMLElement, event: MouseEvent): void {
    const row = this.store.getAt(position);
    if (!row || toolOf(event) !== 'quorvelAdd') return;
    this.choose(row);
    const next = offer.fade(card, () => this.showOffer());
    if (next) next.querySelector('button')?.focus();
    else this.filterField.focus();
    dropSecondTap();
  }

  /** Shows the widgets of a category without the chosen ones. */
  categoryLoader([{ typeIndex }]: [ChoiceButton, Event?]): void {
    this.filterField.setValue('');
    this.loadCategory(typeIndex);
  }

  /** Offers a widget again that was chosen until now. */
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

  /** Reads the text of the filter again, since typing alone filters nothing. */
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
