import type { ModelData } from '#forms/model/modelData';
import { isNoChoice } from '#forms/values/options/optionList';
import { isSwitchedOn } from '#forms/values/options/switches';
import { areAlike } from '../../common/templateHelpers/operators';
import type { ProductDetails, ProductSeller } from './productRecord';

/** A fault in one specification of a product. */
export interface SpecificationFault {
  specificationType: string;
  /** The texts that the user has seen for the type and the code. */
  specificationPrimaryName: string;
  specificationName: string;
  specificationCode: string;
  specificationValue: string;
  specificationCorrectValue: string;
}

const faultsIn = (values: ModelData, specifications: SpecificationFault[]) => ({
  imageIssue: isSwitchedOn(values.ISSUE),
  priceIssue: isSwitchedOn(values.PRICE_SECT_TGL),
  specificationIssue: isSwitchedOn(values.SPECIFICATION_TGL),
  categoryIssue: isSwitchedOn(values.WRONG_CATG),
  PRICE_ISSUE_DETAILS: {
    offeringSeller: values.SELLER_NAME,
    offeredPrice: values.OFFERED_PRICE,
    pricefromOtherSource: values.PRICE_SOURCE,
    linkSource: values.LINK_SOURCE,
  },
  SPECIFICATION_ISSUE_DETAILS: specifications,
  expectedCategory: values.EXPECTED_CATEGORY,
  issueDescription: values.ISSUE_DESCRIPTION,
});

/**
 * Returns the fields of a report on a product that are not among the form's values. Without a chosen seller the
 * report is against the first one. If nobody sells the product, it is against no one.
 */
export function reportOn(
  product: ProductDetails,
  sellers: ProductSeller[],
  values: ModelData,
  specifications: SpecificationFault[],
) {
  const { catalog_id, title, category, variants, description, model, brand } = product;
  const sellerId = isNoChoice(values.SELLER_NAME)
    ? (sellers[0]?.seller_details.master_company_id ?? '')
    : values.SELLER_NAME;
  const seller = sellers.find(({ seller_details }) =>
    areAlike(seller_details.company_id, sellerId),
  );
  return {
    PRODUCT_ID: catalog_id,
    INCIDENT_FOR: 'PRODUCT',
    PRODUCT_CATEGORY_ID: category?.category_id,
    PRODUCT_CATEGORY_NAME: category?.name,
    OFFERING_TYPE: 'goods',
    seller_comp_id: sellerId,
    PRODUCT_DETAILS: {
      productId: catalog_id,
      productName: title,
      productCategoryId: category?.category_id,
      productCategoryName: category?.name,
      productPrice: variants?.[0]?.['Offer Price']?.value,
      description,
      model,
      brand,
      oem: seller?.seller_details.oem,
    },
    INCIDENT_DETAILS: faultsIn(values, specifications),
  };
}
