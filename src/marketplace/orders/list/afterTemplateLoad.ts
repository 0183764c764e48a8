import { $ } from '#kit/document/jquery';
import { returnToOrder } from '../../common/orders/placeInList';
import { publishOperations } from '../../common/publishOperations';
import type { DrawnRow, OrderListApp } from './listApp';
import { switchOffering } from './listFilters';
import { attachListenersOnTemplLoad } from './rowControls';

/** The head of the list is drawn together with its first row, anew for each answer. */
function prepareList(this: OrderListApp, row: DrawnRow, appId = this.WIDGET_ID): void {
  if (!row.isLastRecord) return;
  const head = $(this.elem);
  const stages = head.find('[data-item-id="selectionType"]');
  stages.val(stages.attr('data-stage') ?? '');
  head
    .find<HTMLSelectElement>('[data-item-id="offering_type"]')
    .val(appId)
    .off('.orders')
    .on('change.orders', ({ currentTarget }) => {
      const { value } = currentTarget;
      // The list may stay, and the drop-down always names the list that it belongs to.
      currentTarget.value = appId;
      switchOffering(appId, value);
    });
  attachListenersOnTemplLoad(appId, row, this);
  returnToOrder(this.elem);
}

export const { afterTemplateLoadHandler } = publishOperations({
  afterTemplateLoadHandler: prepareList,
});
