interface SpecificationValue {
  code: string;
  /** Both texts are written with character references. */
  display_string: string;
  value: string;
}

/** A specification of a product, such as its size, with the values that it can have. */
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
  /** Undefined while the seller doesn't offer the product. */
  offer_price?: { currency: string; value: number | string };
}

/** A product as the server sends it. The record for an empty answer has neither member. */
export interface ProductRecord {
  PRODUCT_DETAILS?: ProductDetails;
  SELLERS?: ProductSeller[];
}
