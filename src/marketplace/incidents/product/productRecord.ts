interface SpecificationValue {
  code: string;
  /** Both texts are written with character references. */
  display_string: string;
  value: string;
}

/** Names what a product is specified by, such as its size, and holds the values that belong to it. */
export interface Specification {
  code: string;
  display_string: string;
  sub_specs?: SpecificationValue[];
}

export interface ProductDetails {
  catalog_id: string;
  title: string;
  description?: string;
  model?: string;
  brand?: string;
  category?: { category_id: string; name: string };
  variants?: { 'Offer Price'?: { value: number | string } }[];
  technical_specifications?: Specification[];
}

export interface ProductSeller {
  seller_details: { company_id: string; name: string; master_company_id: string; oem?: string };
  /** Is missing while the seller offers none of the product. */
  offer_price?: { currency: string; value: number | string };
}

/** Is how the server tells of a product of the catalogue. The record for an empty answer has neither. */
export interface ProductRecord {
  PRODUCT_DETAILS?: ProductDetails;
  SELLERS?: ProductSeller[];
}
