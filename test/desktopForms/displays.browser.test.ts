/*
 * Opens small forms in a real browser and compares three things: what a read-only field draws,
 * what it returns to code, and what the model keeps. A test usually builds the form with
 * openItems, fetches a display by its id with component, changes a value through the model or the
 * display, and then reads the page again. Options pair rawKeys and rawValues by index, and much of
 * the checking is about when a key turns into its text. The last tests turn to pictures, where
 * clicks and the sources of images matter.
 */
import { expect, test, vi } from 'vitest';
import { page, userEvent } from 'vitest/browser';
import type { DisplayField } from '#desktop/fields/displays/displayField';
import { Image } from '#desktop/fields/image/image';
import type { ImagePanel } from '#desktop/fields/imagePanel/imagePanel';
import { VFEC } from '#forms/formEvents';
import { form, item, rows } from '#server/builders/forms';
import { newFormId } from '../suites/forms/stage';
import { preferDates } from '../suites/forms/userFormats';
import { openItems } from './openItems';

/**
 * Keys and texts belong together by index, so B reads Beta. Z and Y are not among the keys, which
 * makes them the unknown values in the tests below.
 */
const letters = { rawKeys: ['A', 'B', 'C'], rawValues: ['Alpha', 'Beta', 'Gamma'] };

test('a form that is only read shows each value as its user knows it, and keeps it', async () => {
  const days = { rawKeys: ['MO', 'TU', 'WE'], rawValues: ['Mon', 'Tue', 'Wed'] };
  const towns = { rawKeys: ['PN', 'AG'], rawValues: ['Pune', 'Agra'] };
  // The number 0 has to read as a value and not as a missing one, and the tags in NAME show
  // whether a text is drawn as text or as markup.
  const data = {
    NAME: '<b>Asha</b>',
    COUNT: 0,
    PIN: 's3cret',
    TOWN: 'Pune',
    DAYS: ['MO', 'TU'],
    PRICE: '1234.567',
    NOTE: '',
  };
  // The form works on a clone, so the original stays a fixed reference for the comparison with
  // getModelData at the end.
  const { manager, view, field, component } = await openItems(
    [
      item('NAME', 'TEXT'),
      item('COUNT', 'SPINNER'),
      item('PIN', 'PASSWORD'),
      item('TOWN', 'AUTO_SUGGEST', towns),
      item('DAYS', 'CHECKBOX_GROUP', days),
      item('PRICE', 'AMOUNT'),
      item('NOTE', 'TEXT'),
    ],
    structuredClone(data),
    { mode: 'view' },
  );
  const texts = Object.keys(data).map((id) => component<DisplayField>(id).getText());
  // The texts follow the order of the keys in data. The price is cut and not rounded, as 1234.567
  // gives 1,234.56, and the six characters of the PIN become eight dots, so its length does not
  // show either.
  expect(texts).toEqual(['<b>Asha</b>', '0', '••••••••', 'Pune', 'Mon,Tue', '1,234.56', '--']);
  expect(field('NAME').shown()).toBe('<b>Asha</b>');
  expect(view.innerHTML).not.toContain('s3cret');
  const record = JSON.stringify(manager.screenView.getFormScreenView());
  // This text proves that the record really holds what is on show, without which the missing PIN
  // in the next check would mean little.
  expect(record).toContain('Mon,Tue');
  expect(record + JSON.stringify(component('PIN').getPrintData())).not.toContain('s3cret');
  // Showing must not write back: the model still has the keys MO and TU and all three decimals of
  // the price.
  expect(manager.getModelData()).toEqual(data);
  expect([manager.model.dataChanged, manager.isFormValid()]).toEqual([false, true]);
});

// Each row gives a type, the stored value and its text, then a value set later and its text. An
// unknown key in a COMBO reads as two dashes when the form opens, but as itself when code sets it,
// while RADIO_GROUP shows it both times. Check boxes put B,A into the order of the options,
// Alpha,Beta; ITEMSELECTOR keeps the given order, so C and A read Gamma,Alpha, and it also splits
// B?A. The rate 4.1256 is cut to 4.12%. A date that cannot exist reads error, but a word stays as
// it is.
test.each([
  ['COMBO', 'B', 'Beta', 'Z', 'Z'],
  ['COMBO', 'Z', '--', '-1', '--'],
  ['AUTO_SUGGEST', 'Pune', 'Pune', '', '--'],
  ['RADIO_GROUP', 'Z', 'Z', 'C', 'Gamma'],
  ['CHECKBOX_GROUP', 'B,A', 'Alpha,Beta', ['Z'], 'Z'],
  ['CHECKBOX_GROUP', ['Beta', 'A'], 'Alpha,Beta', [], '--'],
  ['MUL_SEL_COMBO', 'C,A', 'Alpha,Gamma', ['Z', 'Y'], 'Z,Y'],
  ['MUL_SEL_COMBO', ['Z'], '--', ['C', 'A'], 'Alpha,Gamma'],
  ['ITEMSELECTOR', ['C', 'A'], 'Gamma,Alpha', null, '--'],
  ['ITEMSELECTOR', undefined, '--', 'B?A', 'Beta,Alpha'],
  ['COLOR_FIELD', '14508C', '14508C', '', '--'],
  ['RATE_FIELD', '4.1256', '4.12%', '', '--'],
  ['DATE', '05/03/2024', '03/05/2024', '31/02/2024', 'error'],
  ['DATE', '', '--', 'soon', 'soon'],
])(
  'a %s with %j reads "%s", and with %j from code "%s"',
  async (type, stored, first, next, then) => {
    // Stored dates have the day first, so with this preference 05/03/2024, the fifth of March, is
    // shown as 03/05/2024.
    preferDates('MM', 'dd', 'yyyy');
    const { manager, component } = await openItems(
      [item('THING', type, letters)],
      { THING: stored },
      { mode: 'view' },
    );
    const thing = component<DisplayField>('THING');
    const { input } = thing;
    expect([input.textContent, thing.getText()]).toEqual([first, first]);
    // The value goes in through the model and not through the display, so the check below also
    // proves that the display listens to its model.
    manager.model.setValue('THING', next);
    expect(input.textContent).toBe(then);
  },
);

test('a script reads the keys of check boxes, and of a value that is not on show', async () => {
  const { component } = await openItems(
    [item('SIZES', 'CHECKBOX_GROUP', letters)],
    { SIZES: 'B,A' },
    { mode: 'view' },
  );
  const sizes = component<DisplayField>('SIZES');
  // The keys come back in their stored order, B before A, whereas the texts are in the order of
  // the options.
  expect([sizes.getValuesArray(), sizes.getItemValue()]).toEqual([['B', 'A'], 'Alpha,Beta']);
  // parseRawData does more than return the keys: it also replaces those that getValuesArray gives
  // afterwards. The order within the array therefore matters.
  expect([sizes.parseRawData('C,Z'), sizes.getValuesArray()]).toEqual([
    ['C', 'Z'],
    ['C', 'Z'],
  ]);
  // The two answers now differ. getItemValue uses the parsed keys, where C becomes Gamma and Z
  // drops out for want of a text, while getText still gives what was drawn before, because parsing
  // does not redraw.
  expect([sizes.getItemValue(), sizes.getText()]).toEqual(['Gamma', 'Alpha,Beta']);
  sizes.setValue('');
  expect([sizes.getValuesArray(), sizes.parseRawData(undefined)]).toEqual([[], []]);
});

test('options that come later give a stored key its text, and no list takes them away', async () => {
  // CITY and TAGS start without options, so their stored keys have no text yet. SIZE has its
  // options from the start.
  const { manager, component } = await openItems(
    [item('CITY', 'COMBO'), item('TAGS', 'MUL_SEL_COMBO'), item('SIZE', 'RADIO_GROUP', letters)],
    { CITY: 'PN', TAGS: ['PN', 'AG'], SIZE: 'A' },
    { mode: 'view' },
  );
  // Reads the page afresh on each call, so the same function serves before and after the options
  // arrive.
  const texts = () =>
    ['CITY', 'TAGS', 'SIZE'].map((id) => component<DisplayField>(id).input.textContent);
  expect(texts()).toEqual(['--', '--', 'Alpha']);
  // SIZE gets a list as well, one that lacks its key A, and must still read Alpha. The empty list
  // that follows must not remove the texts just given.
  for (const id of ['CITY', 'TAGS', 'SIZE']) {
    manager.updateComboRawStore(id, ['AG', 'PN'], ['Agra', 'Pune']);
    component<DisplayField>(id).rePopulateAdditionaldata([]);
  }
  // TAGS stores PN before AG but reads Agra,Pune, as the new options list AG first.
  expect(texts()).toEqual(['Pune', 'Agra,Pune', 'Alpha']);
  const tags = component<DisplayField>('TAGS');
  expect([tags.getScreenViewData(), tags.getItemValue('PN')]).toEqual([['Agra', 'Pune'], ['Pune']]);
});

test('an amount follows its currency, and shows the code beside the number', async () => {
  // Both amounts name CUR as the field of their currency, so one change of that hidden field has
  // to redraw both.
  const linked = { linkedCurrComp: 'CUR', requiredInd: 'Y' };
  const { manager, component } = await openItems(
    [
      item('CUR', 'HIDDEN'),
      item('PRICE', 'AMOUNT', { ...linked, appendCurrMode: 'SUF_CODE' }),
      item('COST', 'AMOUNT', { ...linked, appendCurrMode: 'PRE_CODE' }),
    ],
    { CUR: 'INR', PRICE: '1234.5', COST: '' },
    { mode: 'view' },
  );
  const price = component<DisplayField>('PRICE');
  // The code INR is part of the element's text only; getValue leaves out both the code and the
  // grouping comma.
  expect([price.element.textContent, price.getValue()]).toEqual(['1,234.50INR', '1234.50']);
  // The rupee is shown with two decimals and the Kuwaiti dinar with three, so the same 1234.5 goes
  // from 1,234.50 to 1,234.500.
  manager.model.setValue('CUR', 'KWD');
  expect([price.element.textContent, price.getValue()]).toEqual(['1,234.500KWD', '1234.500']);
  // A new currency changes the look alone: the stored amount is still 1234.5, without added zeros.
  expect(manager.getModelData()).toEqual({ CUR: 'KWD', PRICE: '1234.5', COST: '' });
  // Setting the display's own value does reach the model, and in the format of the currency: 2,000
  // is stored as 2000.000.
  price.setValue('2,000');
  expect([price.element.textContent, manager.model.getValue('PRICE')]).toEqual([
    '2,000.000KWD',
    '2000.000',
  ]);
  const cost = component<DisplayField>('COST');
  expect([cost.element.textContent, cost.getValue()]).toEqual(['KWD--', '']);
  // View mode does not exempt a field from being required, so the empty COST makes the form
  // invalid, and its message names the field.
  expect([manager.isFormValid(), price.getMessage(), cost.getMessage()]).toEqual([
    false,
    '',
    expect.stringContaining('COST'),
  ]);
});

/**
 * Gives undefined when no tip is open. The query fails if several tips match, so each use also
 * checks that there is at most one.
 */
const tip = () => page.getByRole('tooltip').query()?.textContent;

test('a text that is too long is cut to two lines, and is whole in one tip', async () => {
  const { component } = await openItems([item('PLACE', 'DISPLAYFIELD')], { PLACE: 'Pune' });
  const place = component<DisplayField>('PLACE');
  // The narrow width makes the cut happen with short texts: 16 characters still fit into the two
  // lines.
  place.setWidth(80);
  place.setValue('abcdefghijklmnop');
  expect([place.input.textContent, place.input.tabIndex]).toEqual(['abcdefghijklmnop', -1]);
  // These 20 characters are too many, so 13 of them and three dots remain, 16 in all. Both spaces
  // and the tags count and survive as plain text. The tab stop changes from -1 to 0 with the cut,
  // so the keyboard can reach a shortened text.
  place.setValue('Gate  <b>2</b>, Pune');
  expect([place.input.textContent, place.input.tabIndex]).toEqual(['Gate  <b>2</b...', 0]);
  await userEvent.hover(place.input);
  expect(tip()).toBe('Gate  <b>2</b>, Pune');
  // The text changes while its tip is open. The pointer then leaves and returns, and the tip must
  // have the new text instead of the one it was made with.
  place.setValue('Gate  <b>5</b>, Agra');
  await userEvent.unhover(place.input);
  await userEvent.hover(place.input);
  expect(tip()).toBe('Gate  <b>5</b>, Agra');
  // Wide letters need more lines than the estimate.
  place.setValue('MMMM '.repeat(20));
  expect(place.input.getBoundingClientRect().height).toBeLessThan(2 * 20);
  place.setValue('Gate  <b>5</b>, Agra');
  // Widening alone has to undo the cut and remove the tip, without a new value being set.
  place.setWidth(400);
  expect([place.input.textContent, tip()]).toEqual(['Gate  <b>5</b>, Agra', undefined]);
  place.setValue('');
  expect([place.input.textContent, place.input.tabIndex]).toEqual(['--', -1]);
});

test('the tip of a choice and of an amount appears from the length on that may not fit', async () => {
  const { component } = await openItems(
    [item('CITY', 'COMBO'), item('PRICE', 'AMOUNT')],
    {},
    { mode: 'view' },
  );
  const [city, price] = [component<DisplayField>('CITY'), component<DisplayField>('PRICE')];
  for (const display of [city, price]) display.setWidth(190);
  // At a width of 190 the limit lies between 25 and 26 characters. The tab stop serves as the sign
  // that a tip exists, which saves hovering over each text.
  const tabStops = ['x'.repeat(25), 'x'.repeat(26)].map((text) => {
    city.setValue(text);
    return city.input.tabIndex;
  });
  expect(tabStops).toEqual([-1, 0]);
  // A JavaScript number cannot hold these 21 digits exactly, so the tip is right only if the
  // amount is handled as text throughout.
  price.setValue('123456789012345678901');
  await userEvent.hover(price.input);
  expect(tip()).toBe('123456789012345678901.00');
});

// The limit is the product of the given lines and characters: 3 times 40 is 120. Fifteen lines are
// drawn as ten, yet still allow 15 times 10, or 150 characters. Zero lines give four without a
// limit. With ignoreMaxLines there is no limit either, and the number 20 sets the lines, while the
// last row, with the text '20' beside maxNumLines, stays at two.
test.each<[properties: object, lines: number, limit?: number]>([
  [{ maxNumLines: 3, maxCharsPerLine: 40 }, 3, 120],
  [{ maxNumLines: 15, maxCharsPerLine: 10 }, 10, 150],
  [{ maxNumLines: 0, maxCharsPerLine: 10 }, 4],
  [{ ignoreMaxLines: true, newMaxLines: 20 }, 20],
  [{ maxNumLines: 2, ignoreMaxLines: true, newMaxLines: '20' }, 2],
])(
  'the display of a long text with %j has %i lines for %s characters',
  async (properties, lines, limit) => {
    const row = form(newFormId(), [item('MEMO', 'TEXTAREA', properties)]);
    // The first row has 65 short lines, 195 characters with the breaks and 130 without them. That
    // lies between the limits 120 and 150, so one is exceeded and the other is not.
    const data = { [row.id]: { MEMO: ['xy\n'.repeat(65), 'Pune'] } };
    const { manager } = await openItems([rows(row, 2)], data, { forms: [row], mode: 'view' });
    const memo = manager.findField('MEMO', 0, row.id) as unknown as DisplayField;
    expect([memo.lineCount, memo.maxLength]).toEqual([lines, limit]);
    // An upper bound for the visible part: for three lines it must stay below 70 pixels, however
    // long the text is.
    expect(memo.input.clientHeight).toBeLessThan(lines * 18 + 16);
    // Line breaks are not counted.
    expect(memo.isValid()).toBe(!limit || limit > 130);
    // The keyboard reaches only what has to be scrolled.
    expect(manager.findField('MEMO', 1, row.id)).toMatchObject({
      value: 'Pune',
      input: { tabIndex: -1 },
    });
    // The tab stop of the long text is awaited, not read at once, so it may appear after the first
    // drawing.
    await expect.poll(() => memo.input.tabIndex).toBe(0);
  },
);

/**
 * The picture is contained in its own address, so the tiles need no request to a server.
 */
const dot =
  'data:image/png;base64,iVBORw0KGgoAAAANSUhEUgAAAAEAAAABCAQAAAC1HAwCAAAAC0lEQVR42mNkYAAAAAYAAjCB0C8AAAAASUVORK5CYII=';

test('a user scrolls to the last picture of a panel and chooses it, also among new ones', async () => {
  const properties = {
    rawKeys: ['A+B'],
    rawValues: [dot],
    containerHeight: 200,
    hideLabelInd: 'Y',
  };
  // Both panels get the same properties object, so new pictures for LOOKS would show up in OTHERS
  // if a panel changed what it was given.
  const { manager, component, view } = await openItems(
    [item('LOOKS', 'IMAGEPANEL', properties), item('OTHERS', 'IMAGEPANEL', properties)],
    { LOOKS: '<b>Our range</b><img src="x" onerror="document.title = 1">' },
  );
  const clicked = vi.fn();
  manager.registerHandler(VFEC.CLICK, 'LOOKS', (_form, _event, ...given) => clicked(...given));
  const { element } = component<ImagePanel>('LOOKS');
  const tiles = () => [...element.querySelectorAll<HTMLElement>('.ipItems-cls')];
  expect(element).toHaveTextContent('Our range');
  // The heading is drawn as markup, but the handler inside it must be gone from the page.
  expect(view.querySelector('[onerror]')).toBeNull();
  expect([tiles()[0]?.offsetHeight, element.querySelector('img.x, .div-img-wrap img')]).toEqual([
    195,
    expect.objectContaining({ offsetHeight: 160, alt: 'A+B' }),
  ]);
  // This click comes before the pictures are exchanged, and its call is checked at the end
  // together with the later one.
  tiles()[0]?.click();

  const keys = Array.from({ length: 20 }, (_, index) => `P${index}`);
  // Twenty keys without any sources are no usable list, so the panel keeps its one tile.
  manager.updateComboRawStore('LOOKS', keys, []);
  expect(tiles()).toHaveLength(1);
  manager.updateComboRawStore(
    'LOOKS',
    keys,
    keys.map(() => dot),
  );
  // Twenty new tiles and the single one of the other panel make 21.
  expect(view.querySelectorAll('.ipItems-cls')).toHaveLength(21);
  // The tiles are looked up again, since those found before the update are no longer the ones on
  // show.
  const last = tiles().at(-1) as HTMLElement;
  const on = element.querySelector('.vq-scroll-on') as HTMLElement;
  await expect.poll(() => on.checkVisibility()).toBe(true);
  last.focus();
  await userEvent.keyboard('{Enter}');
  // A handler gets the key and the source joined by a dollar sign. Enter on a focused tile counts
  // as a click.
  expect(clicked.mock.calls).toEqual([
    ['LOOKS', `A+B$${dot}`],
    ['LOOKS', `P19$${dot}`],
  ]);
});

test('a double click on a picture spares the one in its place, and a disabled panel takes none', async () => {
  const properties = { rawKeys: ['WOOD'], rawValues: ['wood.png?a=1&amp;b=2'] };
  const { manager, component } = await openItems([item('LOOKS', 'IMAGEPANEL', properties)]);
  // The handler replaces the picture during the first click, so the second half of the double
  // click lands on OAK. That half must not choose it.
  const chosen = vi.fn((_picture: string) => manager.updateComboRawStore('LOOKS', ['OAK'], [dot]));
  manager.registerHandler(VFEC.CLICK, 'LOOKS', (_form, _event, _id, picture) => chosen(picture));
  const { element } = component<ImagePanel>('LOOKS');
  const tile = () => element.querySelector('.ipItems-cls') as HTMLElement;
  await userEvent.dblClick(tile());
  // One call only, and the source has a plain ampersand where the options had an entity.
  expect(chosen.mock.calls).toEqual([['WOOD$wood.png?a=1&b=2']]);
  manager.setEnabledFields(['LOOKS'], false);
  tile().click();
  expect(chosen).toHaveBeenCalledOnce();
});

test('code shows a picture, and hears what the user does with it', () => {
  // This image has no form or model around it; the test renders it and must destroy it itself.
  const picture = new Image({ itemId: 'FACE', plainLbl: 'Asha', visibleInd: 'Y' } as never);
  const clicked = vi.fn();
  picture.on('click', clicked);
  picture.render(document.body);
  const image = picture.element.querySelector('img') as HTMLImageElement;
  expect(image).toMatchObject({ alt: 'Asha', width: 147, height: 147 });
  picture.setSrc(dot);
  expect(image.src).toBe(dot);
  // A script address is not taken over: the image shows an inline GIF instead, and still reports
  // clicks.
  picture.setSrc('javascript:alert(1)');
  expect(image.src).toMatch(/^data:image\/gif/);
  image.click();
  expect(clicked).toHaveBeenCalledOnce();
  picture.destroy();
});
