/** What a seller can decide about an order. Scripts of the server reach the same steps. */
export { acceptOrder } from './acceptance/acceptOrder';
export { answerCancellation } from './rejection/answerCancellation';
export { declineOrder } from './rejection/declineOrder';
