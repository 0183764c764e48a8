/*
 * Builds the facts of sample incidents about offers, for goods and for services. Each is put
 * together from a fault, the offer and the parties, all picked by one index, so the result is the
 * same every time. Later spreads replace earlier ones, which is how a fault or a single sample
 * overrides the general values. Numbers and days are not set here.
 */
import { SERVICES } from '../../orders/records/offers';
import { BUYERS, MEHTA, SELLER } from '../../orders/records/parties';
import type { Severity } from '../incident';
import { CATALOGUE, productDetailsOf, QUICK_SUPPLIES } from '../records/catalogue';
import { byBuyer, byFirstBuyer, byFirstSeller } from '../records/makers';
import { CATEGORIES, nameOfCategory } from '../records/officers';
import { against, inTurn, type SampleFacts, sellers, statusAgainst } from './people';

/**
 * What a fault leaves out keeps the value from `onOffer`, such as the severity `MILD`.
 */
interface Fault {
  REASON: string;
  ADMIN_SEVERITY?: Severity;
  INCIDENT_DETAILS?: Record<string, unknown>;
}

/**
 * Has a name of its own because `watchListing` uses it too, whatever its place in `faults`.
 */
const falseClaim: Fault = {
  REASON: 'False claim',
  ADMIN_SEVERITY: 'SEVERE',
  INCIDENT_DETAILS: {
    specificationIssue: 'true',
    SPECIFICATION_ISSUE_DETAILS: [
      {
        specificationType: 'MATERIAL',
        specificationPrimaryName: 'Material',
        specificationCode: 'FRAME',
        specificationName: 'Frame',
        specificationValue: 'Steel',
        specificationCorrectValue: 'Plastic',
      },
    ],
  },
};

/** These reasons are no longer among those that a report can choose. */
const faults: Fault[] = [
  {
    REASON: 'Wrong price',
    INCIDENT_DETAILS: {
      priceIssue: 'true',
      PRICE_ISSUE_DETAILS: {
        offeredPrice: 'INR 2500',
        pricefromOtherSource: '2100',
        linkSource: 'https://example.org/prices',
      },
    },
  },
  {
    REASON: 'Wrong category',
    INCIDENT_DETAILS: { categoryIssue: 'true', expectedCategory: 'Desks' },
  },
  falseClaim,
  { REASON: 'Wrong price' },
  { REASON: 'Wrong picture', INCIDENT_DETAILS: { imageIssue: 'true' } },
  { REASON: 'Duplicate offer' },
];

/**
 * `fault` is spread last so that its severity wins: a false claim becomes `SEVERE`, and the others
 * stay `MILD`. `REASON` is taken out first because the title and the description need it.
 */
const onOffer = ({ REASON, ...fault }: Fault, title: string): SampleFacts => ({
  INCIDENT_FOR: 'CATALOG',
  ORDER_NO: '',
  ADMIN_SEVERITY: 'MILD',
  REASON,
  TITLE: `${REASON}: ${title}`,
  INCIDENT_DESC: `The offer "${title}" has a fault: ${REASON.toLowerCase()}.`,
  ...fault,
});

/** Buyers report offers, and sellers report those of one another. */
function madeBy(isSeller: boolean, index: number): SampleFacts {
  // No buyer takes part when one seller reports another, so the buyer's fields are blanked
  // explicitly.
  if (isSeller) return { ...byFirstSeller, BUYER_NAME: '', BUYER_DEPARTMENT: '' };
  const buyer = inTurn(BUYERS, index);
  // This compares objects, not names, so `BUYERS` has to contain `MEHTA` itself.
  const maker = buyer === MEHTA ? byFirstBuyer : byBuyer(buyer.name);
  return { ...maker, BUYER_NAME: buyer.name, BUYER_DEPARTMENT: buyer.departmentName };
}

/**
 * Every fourth incident comes from the first seller, unless it is the accused. Index 3 accuses the
 * fourth seller and is made by the first. Index 11 would be too, but 11 % 5 = 1 is the first
 * seller itself, so a buyer reports it. The accused also limits the status: 11 % 6 = 5 gives
 * `Rejected` from the shorter list.
 */
function parties(index: number): SampleFacts {
  const seller = inTurn(sellers, index);
  return {
    ...against(seller),
    ...madeBy(seller !== SELLER && index % 4 === 3, index),
    INCIDENT_STATUS: statusAgainst(seller, index),
  };
}

/**
 * The title and the product fields come from the same catalogue entry, so they agree with each
 * other.
 */
function onProduct(fault: Fault, index: number): SampleFacts {
  const product = productDetailsOf(inTurn(CATALOGUE, index));
  return {
    ...onOffer(fault, product.productName),
    PRODUCT_ID: product.productId,
    PRODUCT_CATEGORY_ID: product.productCategoryId,
    PRODUCT_CATEGORY_NAME: product.productCategoryName,
    PRODUCT_DETAILS: product,
  };
}

/**
 * Index 7 combines the fault at 7 % 6 = 1, `Wrong category`, with the seller at 7 % 5 = 2.
 */
export const onGoods = (count: number): SampleFacts[] =>
  Array.from({ length: count }, (_, index) => ({
    ...onProduct(inTurn(faults, index), index),
    ...parties(index),
  }));

export const onServices = (count: number): SampleFacts[] =>
  Array.from({ length: count }, (_, index) => {
    const { title, offer_params } = inTurn(SERVICES, index);
    const fault = inTurn(faults, index);
    // `INCIDENT_DETAILS` replaces the one from `onOffer`, so the fault's details have to be spread
    // into it again or they would be lost. A fault without details adds nothing. The number in
    // `PRODUCT_ID` wraps round together with `inTurn`, so a service keeps its id when it comes up
    // again, and the first is `SV1`.
    return {
      ...onOffer(fault, title),
      ...parties(index),
      OFFERING_TYPE: 'services',
      PRODUCT_ID: `SV${(index % SERVICES.length) + 1}`,
      PRODUCT_CATEGORY_ID: CATEGORIES.services.id,
      PRODUCT_CATEGORY_NAME: nameOfCategory(CATEGORIES.services),
      PRODUCT_DETAILS: { productName: title },
      INCIDENT_DETAILS: {
        ...fault.INCIDENT_DETAILS,
        SERVICE_OFFER_DETAILS: offer_params.map(({ display, values }) => ({
          display,
          value: values.join(', '),
        })),
      },
    };
  });

/** Because of this incident, the second seller is on the watch list. */
export const watchListing: SampleFacts = {
  ...onProduct(falseClaim, 0),
  INCIDENT_DESC: 'The offer shows a quality mark without a licence.',
  ...against(QUICK_SUPPLIES),
  ...byFirstBuyer,
  INCIDENT_STATUS: 'TOOK_ACTION',
};
