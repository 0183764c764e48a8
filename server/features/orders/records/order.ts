/** An amount in rupees, as text with two decimals. */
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

/** A parameter describes a part of a service, or its use by a consignee. */
export interface Parameter {
  type?: string;
  display: string;
  values: string[];
  /** All values in one text, for the earlier layouts. */
  value?: string;
}

/** A field that the seller fills in for each person or vehicle. */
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

/** The taxes and the freight of an item, as they were typed. They have the ids of the invoice's form. */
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
  /** In a parent shipment: the number of an invoice for this item. */
  number?: string;
  service_params?: { usage: Parameter[] };
  /** The total price of the consignee's share of a service. */
  totalPrice?: Amount;
}

export interface Shipment {
  number: string;
  /** -1 for the parent shipment, which is the consignee's whole quantity. */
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
  /** The index of the billing address among the seller's addresses. */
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
  /** Only contracts for services have dates. They are "" until the seller has set them. */
  contract: { number: string; start_date?: string; end_date?: string };
  stageCaption: string;
  statusCaption?: string;
  wfStage: string;
  wfStatus: string;
  order_type: string;
  offering_type: string;
  bid_number?: string;
  created_at?: string;
  /** The time from which the seller's period for accepting is counted. */
  confirmed_at: string;
  serviceStartDate?: string;
  /** "-1" until something is paid. */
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
