/*
 * Takes sellers through the marketplace forms: a wizard for the profile, a bank guarantee with a
 * document, and two dialogs that the footer opens. Each test names the workspace it needs and gets
 * a fresh program for it. Functions of `widget` look inside one widget, whereas `input`, `press`
 * and `list` are those of the program's forms, for the dialogs that open on top.
 */
import { expect, it } from 'vitest';
import { openTouchForms } from './formStage';

it('a seller changes an address in the wizard for the profile', async () => {
  const { widget, input, press, acknowledge, errors } = await openTouchForms('MARKET_FORMS_WS');
  const wizard = widget('UPDATE_USER_PROFILE_APP');
  await wizard.input('Mobile number').waitFor();
  await wizard.press('Next');
  await wizard.press('Next');
  await wizard.press('Edit');
  // The address opens in a form of its own, so its field and its Save button are not looked up in
  // the wizard.
  await input('Town').fill('Kochi');
  await press('Save');
  // The wizard must show the new town before it goes on, which proves that the saved address has
  // come back to it.
  await wizard.area.getByText(/Kochi/).waitFor();
  await wizard.press('Next');
  await wizard.press('Submit');
  await acknowledge('Profile Updated Successfully.');
  expect(errors).toEqual([]);
});

it('a seller sends the bank guarantee of an order with its document', async () => {
  const { page, widget, acknowledge, errors } = await openTouchForms('MARKET_FORMS_WS');
  await page.getByRole('tab', { name: 'Bank guarantee' }).tap();
  const form = widget('EPBG_DETAILS_APP');
  await form.input('Reference number of the guarantee').fill('BG-7');
  await form.input('Issuing bank').fill('Sample Bank');
  await form.input('Branch').fill('Pune');
  await form.input('IFSC of the branch').fill('PQRS0123456');
  await form.input('Name of the branch manager').fill('K. Iyer');
  await form.input('E-mail of the branch manager').fill('k@example.org');
  await form.addFile('The guarantee (PDF, JPG or PNG)', 'guarantee.pdf');
  await form.press('Upload');
  // The document is sent by its own button, apart from the form. Submit has to wait until the
  // upload is confirmed.
  await form.area.getByText('Uploaded').waitFor();
  await form.press('Submit');
  await acknowledge('Details submitted.');
  expect(errors).toEqual([]);
});

it('the footer opens the forms for a contact and for a range of dates', async () => {
  const { page, press, list, errors } = await openTouchForms('LISTS_WS', 'touch2');
  await page.locator('.form1').tap();
  const dialog = page.getByRole('dialog', { name: 'Add Contact' });
  await dialog.getByLabel('Telephone').waitFor();
  await press('OK');
  await page.locator('.form2').tap();
  // The exact label leaves out other fields whose labels merely contain the word Range.
  await page.getByRole('dialog', { name: 'Filter' }).getByLabel('Range', { exact: true }).waitFor();
  await expect.poll(() => list('Range').locator('option').allInnerTexts()).toContain('This month');
  expect(errors).toEqual([]);
});
