/*
 * Renders the product and service templates in a real page and compares the texts and pictures
 * that appear. The imports of the templates and helpers run for their side effects, and draw then
 * finds a template by its name. Each test draws afresh, replacing the body that the one before
 * left.
 */
import { expect, it } from 'vitest';
import '#kit/templateHelpers/helpers';
import { templates } from '#workspace/templates/engine';
import '../../common/templateHelpers/helpers';
import './Incident_Prod_template.vqtpl';
import './Incident_Service_template.vqtpl';

function draw(name: string, ...records: object[]) {
  // The fallback text contains none of the elements collected below, so a missing template gives
  // empty lists and fails the comparison.
  document.body.innerHTML = templates[`zav/fulfilment/${name}`]?.({ records }) ?? 'no template';
  const pictures = [...document.querySelectorAll('img')];
  return {
    texts: [...document.querySelectorAll('h2, dt, dd, p')].map((one) => one.textContent.trim()),
    pictures: pictures.map((picture) => picture.getAttribute('src')),
  };
}

it('a product shows with its first picture, and no other product does', () => {
  // The title has to come out as literal text: unescaped, its tag would become an element and
  // vanish from textContent. Title, description and category change their capitals, while brand
  // and model stay as written.
  const PRODUCT_DETAILS = {
    title: 'office CHAIR <b>',
    description: 'a chair',
    category: { name: 'chairs' },
    brand: 'aBc',
    model: 's-1',
    images: [{ medium: 'data:,1' }, { medium: 'data:,2' }],
  };
  const other = { PRODUCT_DETAILS: { title: 'Lamp', images: [{ medium: 'data:,3' }] } };
  const labels = ['Description:', 'A chair', 'Sub Category:', 'Chairs', 'Brand:', 'aBc', 'Model:'];
  expect(draw('Incident_Prod_template', { PRODUCT_DETAILS }, other)).toEqual({
    texts: ['Office chair <b>', ...labels, 's-1'],
    pictures: ['data:,1'],
  });
});

it('an empty answer shows that there is no product', () => {
  expect(draw('Incident_Prod_template', { noData: true })).toEqual({
    texts: ['No product is chosen.'],
    pictures: [],
  });
});

it.each([
  [undefined, []],
  [[{ display: 'Shift', value: '8 hours' }], ['Shift:', '8 hours']],
])('a service with the details %j', (SERVICE_OFFER_DETAILS, expected) => {
  // A second service is passed as well, and its name must not appear.
  const service = { service_name: 'guards', seller_name: 'ACME', SERVICE_OFFER_DETAILS };
  expect(draw('Incident_Service_template', service, { service_name: 'Cleaning' })).toEqual({
    texts: ['Guards', 'Seller Name:', 'Acme', ...expected],
    pictures: [],
  });
});
