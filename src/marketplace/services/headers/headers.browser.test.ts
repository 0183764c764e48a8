/*
 * Draws two templates of the services diary from a sample contract and checks the text that a user
 * would read. The imports without names bring in the templates and their helpers. `draw` replaces
 * the whole page body on each call, so a check on the document refers to the latest drawing.
 */
import { expect, it } from 'vitest';
import '#kit/templateHelpers/helpers';
import { templates } from '#workspace/templates/engine';
import '../../common/templateHelpers/helpers';
import './LogDiaryDetails.vqtpl';
import './servicesDiaryApp.vqtpl';

/**
 * The title mixes an encoded ampersand with a bare tag, and the tests expect "Cleaning & <b>care"
 * as visible text. One of the two parameters has the type `core`, so "material" must stay out of
 * the diary's head.
 */
const cleaning = {
  title: 'Cleaning &amp; <b>care',
  hsn_code: '9985',
  offer_params: [
    { type: 'core', display: 'rhythm', value: 'daily' },
    { display: 'material', value: 'included' },
  ],
  billing_cycle: 'monthly',
  service_start_date: '2026-01-01T12:00:00+05:30',
  service_end_date: '2026-10-31T12:00:00+05:30',
  quantity: 10,
  unit_price: { value: '1250', currency: 'INR' },
  total: { value: '12500', currency: 'INR' },
};

const contract = {
  contract: { number: 'CN-1' },
  confirmed_at: '2025-12-29T11:00:00+05:30',
  buyer: { name: 'Roads &amp; bridges', departmentName: '' },
  seller: { name: 'Sample Traders' },
  consignees: [{ shipping_address: { name: 'Store One' } }],
  order_items: [cleaning],
};

/** Returns the text of the screen, as one line. */
function draw(name: string, record: object): string {
  // A template that isn't registered gives the text "undefined", so the expectations fail instead
  // of the call.
  document.body.innerHTML = String(
    templates[`zav/fulfilment/services/${name}`]?.({ records: [record] }),
  );
  return document.body.textContent.replace(/\s+/g, ' ');
}

it('the head of a diary lists the services with their core parameters', () => {
  const plain = { title: 'Lift', offer_params: [], quantity: 1 };
  const text = draw('LogDiaryDetails', { ...contract, order_items: [cleaning, plain] });
  expect(text).toContain('CONTRACT # CN-1 Contract Date 29/12/2025 Cleaning & <b>care #9985');
  expect(text).toContain('rhythm: Daily Billing Cycle: Monthly Service Start Date: 01/01/2026');
  expect(text).toContain('Total Quantity: 10 nos Lift Billing Cycle:');
  expect(text).not.toMatch(/material/i);
  // Without services the text ends at the contract date, give or take one space.
  expect(draw('LogDiaryDetails', { ...contract, order_items: [] })).toMatch(/29\/12\/2025 ?$/);
});

it('the services diary takes each name and figure from the contract, or says that it is missing', () => {
  const text = draw('servicesDiaryApp', contract);
  expect(text).toContain('Contract Period: 01/01/2026 to 31/10/2026');
  expect(text).toContain('Buyer: Roads & bridges');
  expect(text).toContain('Department: NA');
  expect(text).toContain('Service provider: Sample Traders');
  expect(text).toMatch(/Store One.*Payment Cycle: -- Billing Cycle: Monthly/);
  expect(text).toContain('Unit Price: 1,250.00 Total Quantity: 10 nos Total Value: 12,500.00');
  const bare = draw('servicesDiaryApp', { contract: { number: 'CN-2' } });
  expect(bare).toContain('Unit Price: -- Total Quantity: -- nos Total Value: --');
  // The button belongs to the second drawing, whose contract has nothing but a number.
  expect(document.querySelector('button')?.disabled).toBe(true);
});
