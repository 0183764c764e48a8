export type { Order } from './order';
export { Orders, type Outcome } from './orders';
export { RequestFault } from './requestFault';
export { selectRecords } from './selectRecords';
