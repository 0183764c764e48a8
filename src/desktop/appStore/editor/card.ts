import { Component } from '../../toolkit/base/component';
import '../../toolkit/layouts/flowLayouts';
import { Panel } from '../../toolkit/panel/panel';
import type { PanelSettings } from '../../toolkit/panel/panelTypes';
import type { EditorSettings, StoreWidget } from '../storeTypes';

export const cardHeight = 100;

/** Shows one widget that the user has chosen. */
export class Card extends Panel {
  declare itemId: string;
  categoryId?: string;
  declare widgetIndx: number | string;

  constructor(settings: PanelSettings & Pick<Card, 'categoryId' | 'widgetIndx'>) {
    super(settings);
  }
}

/** Makes a card. The callback gets the card's view, the index and element of the entry in it, and the event. */
export function createCard(
  widget: StoreWidget,
  tpl: EditorSettings['tpl'],
  onClick: (view: Component, index: number, entry: Element | null, event: MouseEvent) => void,
): Card {
  const { WIDGET_ID, PRODUCT_CATEGORY, WGT_INDEX } = widget;
  const view = new Component({ tpl, data: widget });
  view.on('render', ({ element }: Component) => {
    view.listen(element, 'click', (event) =>
      onClick(view, 0, element.querySelector('.template-wrap'), event),
    );
  });
  return new Card({
    itemId: WIDGET_ID,
    categoryId: PRODUCT_CATEGORY,
    widgetIndx: WGT_INDEX,
    height: cardHeight,
    layout: 'fit',
    items: [view],
  });
}
