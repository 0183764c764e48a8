import type { Owner } from '#core/components/lifetime';
import { orderDetails } from '../../record/orderDetails';
import type { DetailsApp } from '../detailsApp';

/** The tab that was open when a widget's last drawing ended, by the order's number. */
const lastTabs = new WeakMap<DetailsApp, { order: string | null; index: number }>();

/** A user who records several deliveries stays among the shipments when the order is drawn anew. */
export function keepTab(app: DetailsApp, drawing: Owner, screen: HTMLElement): void {
  const tabs = [...screen.querySelectorAll<HTMLElement>('[data-toggle="tab"]')];
  const order = orderDetails.getOrderNumber();
  const last = lastTabs.get(app);
  if (last?.order === order) {
    const { scrollY } = window;
    tabs[last.index]?.click();
    // On a phone, a tap on a tab may also lead to the top of its pane.
    scrollTo({ top: scrollY });
  }
  drawing.own(() => {
    const index = tabs.findIndex((tab) => tab.ariaSelected === 'true');
    lastTabs.set(app, { order, index });
  });
}
