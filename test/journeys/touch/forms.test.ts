/*
 * Fills in the sample's product, warehouse and quote forms by touch, and compares what the server
 * receives with what was entered. Each test opens its own program through `openTouchForms`, which
 * also arranges for it to be closed, so no state passes between tests. The usual path is to fill
 * the fields, press the button, acknowledge the message and then read the request with `sent`.
 * Several tests end by checking that the page has reported no errors.
 */
import { expect, it } from 'vitest';
import { photo } from '../photo';
import { tapPause } from '../tapPause';
import { openTouchForms } from './formStage';

it('a seller lists a product, and looks at a preview with its photo first', async () => {
  const { page, atRest, widget, acknowledge, sent, errors } = await openTouchForms();
  const form = widget('PRODUCT_FORM_APP');
  await form.input('Title').fill('Garden chair');
  await atRest();
  await form.list('Category').tap();
  await page.waitForTimeout(tapPause);
  // Safari would take a share of the dialog's height, as in `flex: 1`, for none, and hide the entries.
  const basis = (list: Element) => String(list.computedStyleMap().get('flex-basis'));
  expect(await page.getByRole('listbox', { name: 'Category' }).evaluate(basis)).toBe('auto');
  await page.getByRole('option', { name: 'Furniture' }).tap();
  await form.input('Materials').fill('woo');
  await page.getByRole('option', { name: 'Wood' }).tap();
  await form.choose('Used');
  await form.input('Flaws').fill('A scratch');
  await form.input('Price').fill('1234.5');
  await form.area.locator('[data-item-id="PHOTO"] input[type=file]').setInputFiles(photo);

  // The check opens the field set with the missing value.
  await form.press('List the product');
  await form.list('State').selectOption('Kerala');
  // The cities arrive after a state is chosen, so the test waits for the one it needs before it
  // selects it.
  await expect
    .poll(() => form.list('City').locator('option').allInnerTexts())
    .toContain('Kozhikode');
  await form.list('City').selectOption('Kozhikode');

  await form.press('Preview');
  const preview = page.locator('.form-container', { hasText: 'Preview' });
  // The preview shows the texts of the entries, such as Furniture and Kerala, while the request
  // further down carries their codes, `FU` and `KL`. The exact match keeps a longer text that
  // merely contains the word from counting.
  for (const text of ['Furniture', 'Wood', 'Used', 'Indian rupee', 'Kerala', 'Kozhikode']) {
    await preview.getByText(text, { exact: true }).waitFor();
  }
  // The same price has three forms: it is typed as 1234.5, shown as 1,234.50 and sent as 1234.5,
  // without the grouping.
  await preview.getByText('1,234.50').waitFor();
  const picture = preview.locator('[data-item-id="PHOTO"] img');
  // The source is a data URL, so the picture is there before the product has been sent.
  expect(await picture.getAttribute('src')).toMatch(/^data:image\/png/);
  // The back key must close just the preview. The form beneath keeps its values, as the request
  // after the second press shows.
  await page.goBack();
  await preview.waitFor({ state: 'detached' });

  await form.press('List the product');
  await acknowledge('Your product is listed.');
  expect(sent('LIST_PRODUCT')).toMatchObject({
    ...{ TITLE: 'Garden chair', CATEGORY: 'FU', CONDITION: 'USED', FLAWS: 'A scratch' },
    ...{ MATERIALS: ['Wood'], CURRENCY: 'INR', PRICE: '1234.5', STATE: 'KL' },
  });

  expect(errors).toEqual([]);
});

it('the next product is not listed with the description of the last one, which stands in a closed tab', async () => {
  const { page, widget, acknowledge, sent } = await openTouchForms();
  const form = widget('PRODUCT_FORM_APP');
  // Serves both rounds. It leaves out the flaws and the description, so that whatever the second
  // request holds for them can't come from the second round.
  const fillIn = async (title: string, condition: string) => {
    await form.input('Title').fill(title);
    await form.choose(condition);
    await form.input('Price').fill('1234.5');
    const state = form.list('State');
    // The field set with the state may be open or closed, depending on what came before. Choosing
    // Delivery while it is open could close it, so its visibility decides.
    if (!(await state.isVisible())) await form.choose('Delivery');
    await state.selectOption('Kerala');
    await form.list('City').selectOption('Kozhikode');
  };
  await fillIn('Garden chair', 'Used');
  await form.input('Flaws').fill('A scratch');
  await form.choose('In full');
  await page.locator('[data-item-id="DESCRIPTION"] [contenteditable="true"]').fill('Made of oak');
  // Going back to the first tab hides the description before the form is sent, and it has to be
  // sent all the same.
  await form.choose('In short');
  await form.press('List the product');
  await acknowledge('Your product is listed.');
  expect(sent('LIST_PRODUCT')).toMatchObject({ DESCRIPTION: 'Made of oak', FLAWS: 'A scratch' });

  await fillIn('Garden hose', 'New');
  await form.press('List the product');
  await acknowledge('Your product is listed.');
  // A description that is absent counts as an empty one. `FLAWS` has no such default and must be
  // sent as an empty text. The currency, which the test does not enter, has to be there for the
  // second product too.
  const { TITLE, DESCRIPTION = '', FLAWS, CURRENCY } = sent('LIST_PRODUCT');
  expect([TITLE, DESCRIPTION, FLAWS, CURRENCY]).toEqual(['Garden hose', '', '', 'INR']);
});

it('an empty step of the warehouse wizard refuses the next one', async () => {
  const { atRest, widget, acknowledge, errors } = await openTouchForms();
  const form = widget('WAREHOUSE_FORM_APP');
  // The text of the selected tab names the current step, and is read anew at each call.
  const step = () => form.area.getByRole('tab', { selected: true }).innerText();
  await form.input('Name').waitFor();
  // If a load starts in the middle of a tap, its loading sign receives the tap.
  await atRest();
  await form.press('Next');
  // The refusal shows in two ways: the empty field is marked as invalid, and the wizard stays on
  // its first step.
  expect(await form.input('Name').getAttribute('aria-invalid')).toBe('true');
  expect(await step()).toBe('Place');
  await form.input('Name').fill('North yard');
  await form.list('State').selectOption('Kerala');
  await form.input('Postcode').fill('682001');
  // Enter on the focused button takes the way of the keyboard, where browsers draw focus outlines
  // that a tap may not bring up.
  await form.area.getByRole('button', { name: 'Next' }).press('Enter');
  // `and` keeps the panel only if it has the focus itself. If the focus stayed on the button, the
  // locator would find nothing and `evaluate` would time out.
  const focused = form.area.getByRole('tabpanel').and(form.area.locator(':focus'));
  expect(await focused.evaluate((panel) => getComputedStyle(panel).outlineStyle)).toBe('none');
  await form.input('Area in square metres').fill('200');
  await form.press('Next');
  await form.choose('Mon');
  await form.input('E-mail').fill('yard@example.com');
  await form.press('Submit');
  await acknowledge('Your warehouse is added.');
  expect(errors).toEqual([]);
});

it('a seller adds a row to the quote, attaches a file and sends it', async () => {
  const { atRest, widget, acknowledge, sent, errors } = await openTouchForms();
  const form = widget('QUOTE_FORM_APP');
  // The form opens with a line already in its fields. Adding a row before these values have
  // arrived would mix the new row with the loading ones.
  await expect.poll(() => form.input('Item').inputValue()).toBe('Desk lamp');
  await atRest();
  await form.press('Add Next');
  // Two rows come with the form, so the new one is the third. The fields are filled after the
  // count has changed, to reach the new row and not the one before.
  await form.rows('Item', 3);
  await form.input('Item').fill('Chair');
  await form.input('Unit price').fill('900');
  await form.press('Add a delivery');
  await form.rows('Place', 3);
  await form.input('Place').fill('Agra');
  await form.addFile('Signed quote', 'quote.pdf');
  await form.press('Send the quote');
  await acknowledge('Your quote is sent.');
  // The two tables are sent in different shapes: the lines as a list with an object for each row,
  // the deliveries as one object with a list for each column.
  expect(sent('SEND_QUOTE')).toMatchObject({
    QUOTE_LINE: [{ ITEM: 'Pencil' }, { ITEM: 'Desk lamp' }, { ITEM: 'Chair', UNIT_PRICE: '900' }],
    QUOTE_DELIVERY: { PLACE: ['Nashik', 'Pune', 'Agra'] },
  });
  expect(errors).toEqual([]);
});

it('a list that replaces the one of another field gives its row to its own field', async () => {
  const { page, atRest, widget, errors } = await openTouchForms();
  const form = widget('PRODUCT_FORM_APP');
  await atRest();
  await form.press('Delivery');
  const [sample, returned] = [form.input('Parcel with a sample'), form.input('Parcel for returns')];
  // The text opens a list as soon as the finger leaves its field for the next one.
  await sample.fill('N-00');
  // The search button is looked up in the parent of the second field, because the first field has
  // a button of the same kind.
  await returned.locator('..').getByRole('button', { name: 'Search' }).tap();
  await atRest();
  await page.getByRole('dialog').getByText('N-002', { exact: true }).tap();
  await expect.poll(() => returned.inputValue()).toBe('N-002');
  // The first field keeps the unfinished text. A row given to the wrong field would have replaced
  // it with N-002.
  expect(await sample.inputValue()).toBe('N-00');
  expect(errors).toEqual([]);
});
