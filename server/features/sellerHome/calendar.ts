import { inlineTemplate, widget } from '../../builders/widgets';
import type { Context } from '../../core/marketplace';
import type { Fields } from '../../core/transport/request';
import type { Order } from '../orders/records/order';
import { isBeingFulfilled } from '../orders/records/orderState';
import { firstDelivery } from '../orders/records/shipments';
import { ordersFor } from '../orders/state';
import { dayFrom } from './days';
import { tenderDays } from './tenders';

const hint = '<p class="zav-tile__empty">{{getBundleValue "fulfilment" "TAP_A_DAY"}}</p>';

const colors = { order: '#14508c', tender: '#1b7f4b' };

const dayOfTime = (time: string): string => dayFrom(new Date(time), 0);

/** Returns the day that counts for an open order: that of its arrival or, until it is accepted, of its placing. */
function orderDay(order: Order) {
  const { contract_number, wfStage, created_at, confirmed_at } = order;
  if (wfStage === 'OrderPlaced') {
    return [{ DATE: dayOfTime(created_at ?? confirmed_at), TEXT: `${contract_number} was placed` }];
  }
  const due = isBeingFulfilled(order) && firstDelivery(order, 'ShipmentOpen', 'ShipmentDispatched');
  return due ? [{ DATE: dayOfTime(due), TEXT: `${contract_number} has to arrive` }] : [];
}

/** Returns one record for each day, since the notes show a single one. */
function deadlines(_: Fields, context: Context) {
  const events = [
    ...ordersFor(context)
      .flatMap(orderDay)
      .map((event) => ({ ...event, COLOR: colors.order })),
    ...tenderDays(context.now()).map((event) => ({ ...event, COLOR: colors.tender })),
  ];
  return [...new Set(events.map(({ DATE }) => DATE))].map((DATE) => ({
    DATE,
    EVENTS: events.filter((event) => event.DATE === DATE),
  }));
}

/** The app draws the notes when the user taps a day. */
export const calendarTiles = [
  widget('DEADLINES_APP', 'CALENDAR', {
    view: { VIEW_DISPLAY_NM: 'LBL_DEADLINES_APP' },
    records: deadlines,
  }),
  widget('EVENT_NOTES_APP', 'TEMPLATE', {
    view: {
      VIEW_DISPLAY_NM: 'LBL_EVENT_NOTES_APP',
      TEMPLATE_CONFIG: inlineTemplate(`<div class="zav-tile">${hint}</div>`),
    },
  }),
];
