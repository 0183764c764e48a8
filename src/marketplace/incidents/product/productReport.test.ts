/*
 * Checks the two functions behind a complaint about a product, without a form or a server. The
 * first group gives viewFor a reason code and compares the parts shown, the parts hidden and the
 * toggles switched on. The second group gives reportOn a product, its sellers and the form's
 * values, and compares the fields that go out. The groups share no state, so either can change
 * alone.
 */
import { describe, expect, it } from 'vitest';
import type { ProductDetails, ProductSeller } from './productRecord';
import { viewFor } from './reasons';
import { reportOn } from './report';

// Ids are sorted before comparing, since only membership matters for what is shown.
describe('what the form shows for a reason', () => {
  const toggles = ['ISSUE', 'PRICE_SECT_TGL', 'SPECIFICATION_TGL', 'WRONG_CATG'];
  const priceFields = ['SELLER_NAME', 'OFFERED_PRICE', 'PRICE_SOURCE', 'LINK_SOURCE'];
  const others = ['OTHER_REASON', 'PRICE_SECTION', 'SPECIFICATION', 'EXPECTED_CATEGORY'];
  const all = [...toggles, ...priceFields, ...others].sort();

  // Codes come as text and as numbers because viewFor turns each into text first. Neither '7' nor
  // undefined matches a rule, so both fall back to the price fields.
  it.each([
    ['1988', ['PRICE_SECTION', 'SELLER_NAME']],
    [2034, ['PRICE_SECTION', 'SELLER_NAME']],
    ['1986', ['OTHER_REASON', ...priceFields]],
    ['2038', ['PRICE_SECT_TGL', 'PRICE_SECTION', ...priceFields]],
    [1989, ['PRICE_SECT_TGL', 'PRICE_SECTION', ...priceFields]],
    ['1993', [...toggles, ...priceFields]],
    ['1987', ['ISSUE', 'SPECIFICATION_TGL', 'WRONG_CATG', ...priceFields]],
    ['7', priceFields],
    [undefined, priceFields],
  ])('%s', (reason, expected) => {
    const { shown, hidden } = viewFor(reason);
    expect([...shown].sort()).toEqual([...expected].sort());
    // Shown and hidden together must give all twelve ids exactly once, so an id that is forgotten
    // or listed on both sides fails here.
    expect([...shown, ...hidden].sort()).toEqual(all);
  });

  // A toggle starts on only if the reason shows both PRICE_SECT_TGL and PRICE_SECTION. Reason 1993
  // shows the toggle without the section, so everything stays off.
  it.each([
    ['2038', ['PRICE_SECT_TGL']],
    ['1993', []],
    ['', []],
  ])('of the toggles, %s switches on %j', (reason, expected) => {
    const states = viewFor(reason).toggles;
    expect(states.map(({ id }) => id)).toEqual(toggles);
    expect(states.flatMap(({ id, isOn }) => (isOn ? id : []))).toEqual(expected);
  });
});

describe('what a report says', () => {
  const chair: ProductDetails = {
    catalog_id: 'P1',
    title: 'Office chair',
    brand: 'Sample',
    category: { category_id: '7', name: 'Chairs' },
    variants: [{ 'Offer Price': { value: 2500 } }, { 'Offer Price': { value: 1 } }],
  };

  // The oem is built from the company id, so the result tells which seller was found.
  const seller = (company_id: string, master_company_id: string): ProductSeller => ({
    seller_details: {
      company_id,
      master_company_id,
      name: company_id,
      oem: `oem of ${company_id}`,
    },
    offer_price: { currency: 'INR', value: 1 },
  });

  const group = [seller('A', 'M'), seller('B', 'M')];

  // With no choice, the id is the first seller's master company. For the group that is M, which
  // matches no company_id, so there is no oem.
  it.each([
    ['the chosen seller', group, 'B', 'B', 'oem of B'],
    ['the master company of the first one', group, '', 'M', undefined],
    ['a first one that is its own master company', [seller('A', 'A')], '', 'A', 'oem of A'],
    ['nobody, when nobody sells it', [], undefined, '', undefined],
  ])('it is raised against %s', (_, sellers, SELLER_NAME, seller_comp_id, oem) => {
    const report = reportOn(chair, sellers, { SELLER_NAME }, []);
    expect(report).toMatchObject({ seller_comp_id, PRODUCT_DETAILS: { oem } });
  });

  it('it names the product, and every fault under the name that the details read', () => {
    const values = {
      ISSUE: '',
      PRICE_SECT_TGL: true,
      WRONG_CATG: false,
      SELLER_NAME: 'A',
      OFFERED_PRICE: 'INR 2500',
      PRICE_SOURCE: '900',
      LINK_SOURCE: 'example.org',
      EXPECTED_CATEGORY: 'Desks',
      ISSUE_DESCRIPTION: 'Too much',
    };
    // toEqual ignores undefined members, so the chair's absent description and model need no
    // mention. The price is 2500, from the first variant. The expected category goes out although
    // WRONG_CATG is off.
    expect(reportOn(chair, group, values, [])).toEqual({
      PRODUCT_ID: 'P1',
      INCIDENT_FOR: 'PRODUCT',
      PRODUCT_CATEGORY_ID: '7',
      PRODUCT_CATEGORY_NAME: 'Chairs',
      OFFERING_TYPE: 'goods',
      seller_comp_id: 'A',
      PRODUCT_DETAILS: {
        productId: 'P1',
        productName: 'Office chair',
        productCategoryId: '7',
        productCategoryName: 'Chairs',
        productPrice: 2500,
        brand: 'Sample',
        oem: 'oem of A',
      },
      INCIDENT_DETAILS: {
        imageIssue: false,
        priceIssue: true,
        specificationIssue: false,
        categoryIssue: false,
        PRICE_ISSUE_DETAILS: {
          offeringSeller: 'A',
          offeredPrice: 'INR 2500',
          pricefromOtherSource: '900',
          linkSource: 'example.org',
        },
        SPECIFICATION_ISSUE_DETAILS: [],
        expectedCategory: 'Desks',
        issueDescription: 'Too much',
      },
    });
  });
});
