import { html } from '../../core/transport/page';

export const backToOrders = html`<p><a href="/VQHome.html#WORKSPACE_ID=ORDERS_WS">Back to the orders</a></p>`;
