/** The records carry money as rupees with two decimals, as text. */
export interface Amount {
  value: string;
  currency: string;
}

export interface Buyer {
  name: string;
  departmentName: string;
  address: string;
  city: string;
  phone_number: string;
}

/** A parameter says what a service is made of, or how a consignee uses it. */
export interface Parameter {
  type?: string;
  display: string;
  values: string[];
  /** Has all values in one text, for the earlier layouts. */
  value?: string;
}

/** The seller fills these fields for each person or vehicle that serves a contract. */
export interface UnitField {
  code: string;
  display_name: string;
  data_type: 'string' | 'integer';
}

export interface OrderItem {
  /** Shipment items refer to it by the same value and type. */
  id: string | number;
  title: string;
  image_url: string;
  hsn_code: string;
  unit_price: Amount;
  quantity: number;
  total: Amount;
  acceptedQty: number;
  dispatchedQty: number;
  receivedQty: number;
  max_delivery_date?: string;
  rejectedReason?: string;
  offer_params?: Parameter[];
  isFulfilmentRequired?: 'true' | 'false';
  log_level?: string;
  version?: string;
  billing_cycle?: string;
  service_start_date?: string;
  service_end_date?: string;
  consumable_unit_fields?: { elements: UnitField[] };
}

/** An invoice keeps the taxes and the freight of an item under the ids of its form, as typed. */
export interface ItemAmounts {
  CGST?: string;
  GST_TYPE?: string;
  GST?: string;
  CESS?: string;
  FREIGHT?: string;
  FREIGHT_CGST?: string;
  FREIGHT_GST_TYPE?: string;
  FREIGHT_GST?: string;
  FREIGHT_CESS?: string;
}

export interface ShipmentItem extends ItemAmounts {
  order_item_id: string | number;
  quantity: number;
  dispatchedQty: number;
  acceptedQty?: number;
  rejectedQty?: number;
  expected_delivery_date?: string;
  /** In a parent shipment, an invoice for this item starts from this number. */
  number?: string;
  service_params?: { usage: Parameter[] };
  /** What the consignee's share of a service costs in all. */
  totalPrice?: Amount;
}

export interface Shipment {
  number: string;
  /** -1 marks the parent shipment: the consignee's whole allotment. */
  parentShipmentNumber: string | -1;
  wfStatus: string;
  wfStage?: string;
  sellerInvoiceNo?: string;
  zavInvoiceNo?: string;
  invoiceDate?: string;
  shipped_at?: string;
  deliveryDate?: string;
  acceptanceDate?: string;
  total?: Amount;
  dispatchMode?: string;
  tracking_code?: string;
  tracking_url?: string;
  /** The position of the billing address among those of the seller. */
  BILL_ADDR?: string;
  paymentType?: string;
  paymentDataJson?: Record<string, string>;
  shipment_items: ShipmentItem[];
}

export interface Place {
  post_id: string;
  qev_user_id: string;
  shipping_address: {
    name: string;
    address: string;
    city: string;
    state: string;
    zip: string;
    country: string;
    mobile: string;
  };
}

export interface Consignee extends Place {
  orderNumber: string;
  shipments: Shipment[];
  service_start_date?: string;
  service_end_date?: string;
}

export interface GuaranteeTerms {
  bg_percentage_required: string;
  advicory_bnk: string;
  advicory_bnk_name: string;
  advicory_bnk_ifsc: string;
}

export interface Order {
  contract_number: string;
  number: string;
  /** Only contracts for services have dates. They are "" while the seller has set none. */
  contract: { number: string; start_date?: string; end_date?: string };
  stageCaption: string;
  statusCaption?: string;
  wfStage: string;
  wfStatus: string;
  order_type: string;
  offering_type: string;
  bid_number?: string;
  created_at?: string;
  /** The seller's time to accept runs from here. */
  confirmed_at: string;
  serviceStartDate?: string;
  /** The id is "-1" while nothing is paid. */
  paymentId: string;
  paymentTransactionCharge: string;
  isBidEpbgEnable: string;
  is_bidEpbg_issuer_Detail_filled: string;
  tender_details?: { epbg_details?: GuaranteeTerms };
  amended: string;
  cancellation_requested: string;
  cancellation_reason: string;
  seller: { qev_seller_id: string; name?: string };
  buyer: Buyer;
  total: Amount;
  totalQuantity: number;
  order_items: OrderItem[];
  consignees: Consignee[];
}
