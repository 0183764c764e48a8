/** The server sends ids as numbers or as texts. */
export type Id = string | number;

export interface Amount {
  value?: string;
  currency?: string;
}

export interface OrderItem {
  id: Id;
  title?: string;
  unit_price?: Amount;
  quantity?: Id;
  total?: Amount;
  rejectedReason?: string;
  /** "consumable_unit" for a service whose persons or vehicles are recorded one by one. */
  log_level?: string;
  /** The fields that are recorded for each of them. */
  consumable_unit_fields?: { elements?: UnitField[] };
}

export interface UnitField {
  code: string;
  display_name: string;
  data_type: string;
}

export interface ShipmentItem {
  order_item_id: Id;
  quantity?: Id;
  dispatchedQty?: Id;
  acceptedQty?: Id;
  rejectedQty?: Id;
  expected_delivery_date?: string;
  /** The price of the consignee's share of a service. */
  totalPrice?: Amount;
}

export interface Shipment {
  number?: Id;
  /** -1 for the parent shipment, which holds the consignee's whole quantity. */
  parentShipmentNumber?: Id;
  wfStatus?: string;
  wfStage?: string;
  sellerInvoiceNo?: string;
  zavInvoiceNo?: string;
  invoiceDate?: string;
  shipped_at?: string;
  deliveryDate?: string;
  total?: Amount;
  dispatchMode?: string;
  tracking_code?: string;
  tracking_url?: string;
  shipment_items?: ShipmentItem[];
  /** 1 for a parent shipment that is still open. */
  isDispatchCompleted?: 1 | null;
  /** Set when a shipment is selected: the consignee's ids, which are sent with an invoice. */
  post_id?: Id;
  qev_user_id?: Id;
}

export interface Consignee {
  post_id?: Id;
  qev_user_id?: Id;
  orderNumber?: string;
  shipping_address?: Record<string, string>;
  shipments?: Shipment[];
  parentShipment?: Shipment;
}

/** An order as the server sends it. Templates read further fields. */
export interface OrderRecord {
  number?: string;
  /** Only contracts for services have dates. */
  contract?: { number?: string; start_date?: string; end_date?: string };
  seller?: { name?: string };
  confirmed_at?: string;
  offering_type?: string;
  wfStage?: string;
  wfStatus?: string;
  order_items?: OrderItem[];
  consignees?: Consignee[];
  /** The number again, under the name that the requests use. */
  orderNo?: string;
  LoggingEnabled?: boolean;
}
