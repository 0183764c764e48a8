/*
 * Turns the form about a faulty offer into the fields of an incident, or into a text that says why
 * it cannot be raised. The offer, the reason and the seller are checked in this order, and the
 * first failure ends the reading. Product and seller names come from the catalogue, while the
 * description and the details of the faults come from the form.
 */
import { detailOf, hasRole } from '../../../core/sessions/roles';
import type { User } from '../../../core/sessions/user';
import { findOffer, productDetailsOf } from '../records/catalogue';
import { nameOfUser } from '../state';
import { type StepData, textIn } from '../steps/step';
import { NO_REASON, type ReadReport, reasonFacts } from './report';

/** The app sends the flags of the faults as booleans, but its templates read texts. */
const withTextFlags = (details: unknown) =>
  Object.fromEntries(
    Object.entries((details ?? {}) as StepData).map(([name, value]) => [
      name,
      typeof value === 'boolean' ? String(value) : value,
    ]),
  );

/**
 * The empty texts matter for other roles: without them makeIncident would fill in its default
 * buyer.
 */
const buyerFacts = (user: User) =>
  hasRole(user, 'buyer')
    ? {
        BUYER_NAME: nameOfUser(user),
        BUYER_DEPARTMENT: detailOf(user, 'departmentName') || detailOf(user, 'primaryOrgName'),
      }
    : { BUYER_NAME: '', BUYER_DEPARTMENT: '' };

/** Whatever has no place of its own in an incident stands in its description. */
function descriptionIn(data: StepData): string {
  const [detail, given, correct] = ['PRODUCT_NAME', 'PRODUCT_VALUE', 'PRODUCT_CORRECT_VALUE'].map(
    (name) => textIn(data, name),
  );
  // The name "Width" with the value "60 cm" and no correction gives "Width: 60 cm, correct is -".
  // Without a name both values are dropped.
  const fault = detail && `${detail}: ${given || '-'}, correct is ${correct || '-'}`;
  const texts = [textIn(data, 'OTHER_REASON'), fault, textIn(data, 'ISSUE_DESCRIPTION')];
  return texts.filter(Boolean).join(' | ');
}

/** An offer can be reported even if nobody sells it any more. */
export const onOffer: ReadReport = (data, { user }) => {
  const offer = findOffer(data.PRODUCT_ID);
  if (!offer) return `There is no offer "${textIn(data, 'PRODUCT_ID')}".`;
  const product = productDetailsOf(offer);
  const reason = reasonFacts('OFFER', data.REASON, product.productName);
  if (!reason) return NO_REASON;
  const sellerId = textIn(data, 'seller_comp_id');
  const seller = offer.SELLERS.map((one) => one.seller_details).find(
    ({ company_id }) => company_id === sellerId,
  );
  // The seller is optional, so a blank id passes and leaves the name empty. If nobody sells the
  // offer, every id that is given is refused.
  if (sellerId && !seller) return `${product.productName} is not sold by "${sellerId}".`;
  return {
    ...reason,
    ...buyerFacts(user),
    INCIDENT_FOR: 'CATALOG',
    ORDER_NO: '',
    PRODUCT_ID: product.productId,
    PRODUCT_CATEGORY_ID: product.productCategoryId,
    PRODUCT_CATEGORY_NAME: product.productCategoryName,
    RAISED_AGAINST_ROLE: 'SELLER',
    SELLER_ORG_ID: sellerId,
    SELLER_NAME: seller?.name ?? '',
    INCIDENT_DESC: descriptionIn(data),
    INCIDENT_DETAILS: withTextFlags(data.INCIDENT_DETAILS),
    PRODUCT_DETAILS: product,
  };
};
