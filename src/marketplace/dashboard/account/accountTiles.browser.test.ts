/*
 * Draws the account tiles from their compiled templates in a real page and checks their links and
 * values. User details and settings go in first, because the templates take them from there and
 * not from the records, which stay empty.
 */
import { expect, it } from 'vitest';
import { zavUserDetails } from '#device/startUp/appDetails';
import '#kit/templateHelpers/helpers';
import { templates } from '#workspace/templates/engine';
import '../../common/templateHelpers/helpers';
import './accountTiles';

/**
 * A template that isn't registered draws an empty page, so a wrong name shows up as missing links.
 */
function draw(name: string, userDetails: object, globals = {}): void {
  zavUserDetails({ userDetails, globals });
  document.body.innerHTML = templates[`zav/fulfilment/${name}`]?.({ records: [] }) ?? '';
}

/**
 * Joins the operation of a link with its argument. The trim serves links without an argument, such
 * as `vendor`.
 */
const links = () =>
  [...document.links].map(({ dataset }) => [dataset.zavDo, dataset.zavArg].join(' ').trim());

// The link for managing sellers needs exactly `Y`; a missing value counts like `N`.
it.each([
  ['assessment', 'Y', ['vendor']],
  ['registration', 'Y', ['partner NT_EDIT_PROFILE']],
  ['Template_6', 'Y', ['partner NT_CERTIFICATE_DETAILS', 'partner NT_MANAGE_SELLER']],
  ['Template_6', 'N', ['partner NT_CERTIFICATE_DETAILS']],
  ['Template_6', undefined, ['partner NT_CERTIFICATE_DETAILS']],
])('%s with adminUser %s leads to %j', (name, adminUser, operations) => {
  draw(name, { adminUser });
  expect(links()).toEqual(operations);
});

it('the bar of the registration is filled as far as that has come', () => {
  draw('registration', { regPercentageCompleted: 40 });
  const bar = document.querySelector('[role="progressbar"]');
  expect(document.querySelector('b')?.textContent).toBe('40%');
  expect(bar?.ariaValueNow).toBe('40');
  expect(bar?.querySelector('span')?.style.width).toBe('40%');
});

// The quotes in the address would end the attribute if the template didn't escape them.
it('the certificate has the address of the setting', () => {
  draw('certificateDetails', {}, { NT_CERTIFICATE_DETAILS: 'https://example.org/c?a=1&b="2"' });
  expect(document.links[0]?.getAttribute('href')).toBe('https://example.org/c?a=1&b="2"');
});
