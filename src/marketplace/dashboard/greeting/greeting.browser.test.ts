/*
 * Draws the greeting tile with its template, runs the handler that prepares its pop-overs, and
 * checks the name, the stars and the badge. Pop-overs are opened by real clicks, so these tests
 * also cover the attributes that the handler writes. The user's name is shared state outside the
 * page, so a test that changes it has to restore it.
 */
import { beforeAll, expect, it, onTestFinished } from 'vitest';
import { userEvent } from 'vitest/browser';
import { VWEH } from '#core/registries/widgetEventHandlers';
import { VWEC } from '#core/registries/widgetEvents';
import { VRB } from '#core/texts/resourceBundle';
import { zavUserDetails } from '#device/startUp/appDetails';
import '#kit/templateHelpers/helpers';
import { templates } from '#workspace/templates/engine';
import '../../common/templateHelpers/helpers';
import './greeting';

beforeAll(() => {
  // The tag in the name shows that the greeting writes it as text and not as markup.
  zavUserDetails({ userDetails: { firstName: '<i>Asha' } });
  const texts = { HELLO: 'Hello', PARTIAL_RATE: 'Not rated', VENDOR_ASSESST_TOOLTIP: 'Assessed' };
  VRB.addBundle('fulfilment', texts);
});

/**
 * The handler is called by hand, since no widget draws the template here. It must follow the
 * markup, because it searches that for controls.
 */
function draw(records: object[]): void {
  document.body.innerHTML = templates['zav/fulfilment/sellerName']?.({ records }) ?? '';
  VWEH.getHandler('SELLER_APP', VWEC.AFTER_TEMPLATE_LOAD)?.({ elem: document.body });
}

/**
 * The rating is nested in the seller's record as a list of its own.
 */
const rated = (rating: object) => [{ sellerRatingData: { records: [rating] } }];
const all = (selector: string) => [...document.querySelectorAll<HTMLElement>(selector)];
const textsOf = (selector: string) => all(selector).map(({ textContent }) => textContent);

/**
 * None of these names is part of another, so the order of the entries doesn't matter.
 */
const signs = { 'star-filled': '*', 'half-filled-star': '+', 'star-empty': '-' };
/**
 * Turns the images into a short text, such as `***+-` for 3.5. An image with an unknown name adds
 * nothing, so the text gets too short and the test fails.
 */
const starsIn = (selector: string) =>
  all(`${selector} img`)
    .map((star) => Object.entries(signs).find(([name]) => star.outerHTML.includes(name))?.[1])
    .join('');

// A rating above five still gives five stars. The text `0` is a rating with five empty stars,
// whereas the number 0 counts as not rated.
it.each([
  [3.5, '***+-', []],
  [7, '*****', []],
  ['0', '-----', []],
  [0, '', ['Not rated']],
  [undefined, '', ['Not rated']],
])('the rating %j shows as "%s"', (OVERALL_RATING, stars, notes) => {
  draw(rated({ OVERALL_RATING }));
  expect(textsOf('h2')).toEqual(['Hello <i>Asha!']);
  expect([starsIn('.stars'), textsOf('.noStars')]).toEqual([stars, notes]);
});

// Here the note is present but empty, unlike the one for a seller without a rating.
it('without a record there are no stars to tap', () => {
  draw([]);
  expect([textsOf('.stars'), textsOf('.noStars')]).toEqual([[], ['']]);
});

it('before the name is known, the greeting leaves no gap for it', () => {
  zavUserDetails({ userDetails: { firstName: '' } });
  // Registered before the drawing, so the name comes back even if the expectation fails.
  onTestFinished(() => zavUserDetails({ userDetails: { firstName: '<i>Asha' } }));
  draw([]);
  expect(textsOf('h2')).toEqual(['Hello!']);
});

// Of the overall 2.456, the stars show two and a half and the text 2.46. A bar is the rating's
// part of five: 2 gives 40%, and 2.5 gives 50% with the class of the next whole number. The fourth
// rating is missing, so its text is empty and its bar has no width.
it('the pop-over shows the same stars, and a bar for each rating', async () => {
  draw(
    rated({ OVERALL_RATING: 2.456, QUALITY_RATING: 2, COVERAGE_RATING: 2.5, DELIVERY_RATING: 5 }),
  );
  await userEvent.click(all('.stars')[0] as HTMLElement);
  expect(starsIn('.popover')).toBe('**+--');
  expect(textsOf('.popover b:last-child')).toEqual(['2.46', '2', '2.5', '5', '']);
  expect(all('.popover .zav-bar > *').map((bar) => `${bar.className} ${bar.style.width}`)).toEqual([
    'bar-two 40%',
    'bar-three 50%',
    'bar-five 100%',
    'bar-zero 0%',
  ]);
});

it('only the boolean true gives the badge, which explains itself', async () => {
  draw([{ vendorAssessmentCompleted: 'true' }]);
  expect(all('.sellerbadge')).toEqual([]);
  draw([{ vendorAssessmentCompleted: true }]);
  await userEvent.click(all('.sellerbadge')[0] as HTMLElement);
  expect(textsOf('.popover')).toEqual(['Assessed']);
});
