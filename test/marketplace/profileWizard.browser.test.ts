import { describe, expect, onTestFinished, test, vi } from 'vitest';
import { page, userEvent } from 'vitest/browser';
import { needs } from '#core/needs';
import { options } from '#core/options';
import { VRB } from '#core/texts/resourceBundle';
import { VFR } from '#forms/definitions/definitionRegistry';
import { updateProfile } from '#marketplace/profile/addresses/addressRows';
import { getInvalidFields } from '#marketplace/profile/wizard/invalidFields';
import '#marketplace/profile/wizard/wizardListener';
import { watchDialogs } from '../market/dialogs';
import { openMarket } from '../market/market';
import { openForm } from '../suites/forms/stage';
import { phone } from '../suites/phone/forms/driver';

const update = { INPUT_ACTION: 'SELLER_UPDATE' };

const press = (name: string, index = 0) =>
  page.getByRole('button', { name, exact: true }).nth(index).click();

const input = (name: string) =>
  document.querySelector(`input[name="${name}"]:not([type="hidden"])`) as HTMLInputElement;

const leave = () => (document.activeElement as HTMLElement).blur();

async function enter(name: string, text: string): Promise<void> {
  await userEvent.fill(input(name), text);
  leave();
}

async function openWizard(tabId?: string, userName?: string) {
  const market = await openMarket({}, userName);
  const wizard = await openForm({ formId: 'SELLER_UPDATE_WIZARD', extraParams: { tabId } });
  await market.untilAnswered();
  const data = wizard.getModelData();
  return {
    market,
    wizard,
    data,
    rows: data.MUL_ADDRSS_FORM as Record<string, string[]>,
    dialogs: watchDialogs(),
    field: (itemId: string, index?: number) => phone.field(wizard, itemId, index),
    step: () => document.querySelector('.vq-wizard__steps .active')?.textContent.trim(),
  };
}

test.each([
  ['2', 'Address'],
  ['4', 'Constitution'],
  ['BANK_DETAILS_FRM', 'Constitution'],
])('the `tabId` %s opens the step %s', async (tabId, label) => {
  expect((await openWizard(tabId)).step()).toBe(label);
});

async function openBankWithoutProfile() {
  const market = await openMarket();
  const dialogs = watchDialogs();
  const open = async () => {
    await openForm({ formId: 'SELLER_UPDATE_WIZARD', extraParams: { tabId: '3' } });
    await market.untilAnswered();
  };
  return { market, dialogs, open };
}

test('a load that is refused is reported once, and nothing can be submitted', async () => {
  const { market, dialogs, open } = await openBankWithoutProfile();
  const refusal = { json: { REPLY_TYPE: 'FAILURE', message: 'Locked' } };
  await market.answer({ INPUT_ACTION: 'SELLER_VIEW' }, refusal);
  await open();
  expect(dialogs).toMatchObject([{ message: 'Locked' }]);
  dialogs.pop()?.okHandler?.();

  for (const name of ['BANK_NAME', 'ACCOUNT_HOLDER', 'ACCOUNT_NUMBER', 'IFSC_CODE']) {
    await enter(name, '12345678901');
  }
  await press('Submit');
  await market.untilAnswered();
  expect(await market.requests(update)).toEqual([]);
  expect(dialogs).toMatchObject([{ message: expect.stringContaining('not loaded') }]);
});

test.each([
  ['offline', 'not loaded'],
  ['dropped', ''],
])('a load that is %s is reported once, and the form stays locked', async (how, text) => {
  const { market, dialogs, open } = await openBankWithoutProfile();
  if (how === 'dropped') await market.answer({ INPUT_ACTION: 'SELLER_VIEW' }, { drop: true });
  else {
    const state = vi.spyOn(needs, 'networkState', 'get').mockReturnValue('INACTIVE');
    onTestFinished(() => state.mockRestore());
  }
  await open();
  expect(dialogs).toMatchObject([{ message: expect.stringContaining(text) }]);
  expect(input('BANK_NAME').closest('[inert]')).not.toBeNull();
});

test('the fields of the profile are marked with icons, and those of later forms as before', async () => {
  const before = { ...options.form };
  const { wizard } = await openWizard();
  expect(options.form).toMatchObject({
    errorLblPosition: 'inline',
    showValidationSuccessIcon: true,
  });
  wizard.destroy();
  expect(options.form).toEqual(before);
});

test("opening a step clears nothing, whatever the server's word for yes", async () => {
  const market = await openMarket();
  const formData = { UDYOG_AADHAAR_IND: 'Y', UDYOG_AAD_MUB: '9000000021', DIPP_TXT: 'D7' };
  await market.answer({ INPUT_ACTION: 'SELLER_VIEW' }, { json: { formData } });
  const extraParams = { tabId: '1' };
  const wizard = await openForm({ formId: 'SELLER_UPDATE_WIZARD', extraParams });
  await market.untilAnswered();
  expect(wizard.getModelData()).toMatchObject(formData);
  expect(phone.field(wizard, 'UDYOG_AAD_MUB').isShown()).toBe(true);
});

describe('a masked contact', () => {
  test('that is only passed or tapped stays as it came, and is not judged as a number', async () => {
    const { data, wizard } = await openWizard();
    input('MOBILE_NUM').focus();
    await userEvent.tab();
    await userEvent.click(input('MOBILE_NUM'));
    expect(input('MOBILE_NUM').value).toBe('');
    leave();
    expect(input('MOBILE_NUM').value).toBe('XXXXXX0001');
    expect(data).toMatchObject({ MOBILE_NUM: 'XXXXXX0001', MOBILE_NUM_UNMASKED: 'N' });
    expect(wizard.isFormValid()).toBe(true);
  });

  test('gives way to a text that is typed without a tap', async () => {
    const { data } = await openWizard();
    input('EMAIL_ID_FLD').focus();
    await userEvent.keyboard('{End}new@example.com');
    leave();
    expect(data).toMatchObject({ EMAIL_ID_FLD: 'new@example.com', EMAIL_ID_FLD_UNMASKED: 'Y' });
  });

  test('that was typed keeps its flag through another tap and another step', async () => {
    const { data } = await openWizard();
    await enter('MOBILE_NUM', '9111112222');
    await press('Next');
    await press('Previous');
    await userEvent.click(input('MOBILE_NUM'));
    leave();
    expect(input('MOBILE_NUM').value).toBe('9111112222');
    expect(data).toMatchObject({ MOBILE_NUM_UNMASKED: 'Y', EMAIL_ID_FLD_UNMASKED: 'N' });
  });

  test.each([
    ['MOBILE_NUM', '12', 'XXXXXX0001'],
    ['ALTERNATIVE_MOB_NUM', '91x', ''],
    ['ALTERNATE_EMAIL', 'asha', ''],
    ['EMAIL_ID_FLD', 'asha', 'as**@example.org'],
  ])('%s holds the step while "%s" is in it, and then is "%s" again', async (id, typed, sent) => {
    const { data, field, step } = await openWizard();
    await enter(id, typed);
    expect(field(id).message()).not.toBe('');
    await press('Next');
    expect(step()).toBe('Constitution');
    await enter(id, '');
    expect([input(id).value, field(id).message()]).toEqual([sent, '']);
    expect(data).toMatchObject({ [id]: sent, [`${id}_UNMASKED`]: 'N' });
    await press('Next');
    expect(step()).not.toBe('Constitution');
  });
});

test('the way back is open from a step with faults', async () => {
  const { step } = await openWizard('3');
  await enter('BANK_NAME', '');
  await press('Previous');
  expect(step()).toBe('Address');
});

test('the fields of Udyog Aadhaar show only for the value true, and lose their values', async () => {
  const { data, field, wizard } = await openWizard('1');
  const shown = () => ['UDYOG_AAD_MUB', 'UAM_TXT_FLD'].map((id) => field(id).isShown());
  expect(shown()).toEqual([true, true]);
  wizard.model.updateValue('UDYOG_AADHAAR_IND', 'Y');
  expect(shown()).toEqual([false, false]);
  expect(data).toMatchObject({ UDYOG_AAD_MUB: '', OWNERSHIP_TYPE: '' });
});

test('a start-up number is taken only once the server has verified it', async () => {
  const { data, field, dialogs, market } = await openWizard('0', 'seller2');
  expect(field('DIPP_CHANGE').isShown()).toBe(false);
  await field('STARTUP_IND').enter('on');
  await press('Enter a DIPP number');
  async function verify(number: string) {
    await enter('DIPP_TXT', number);
    await press('Verify DIPP number');
    await market.untilAnswered();
    dialogs.pop()?.okHandler?.();
    return [data.DIPP_TXT_STATIC, field('DIPP_TXT').isShown()];
  }
  expect(await verify('077')).toEqual([undefined, true]);
  expect(await verify('D77')).toEqual(['D77', false]);
});

test('each check sends its own fields, and that of Aadhaar has texts of its own', async () => {
  const { market, dialogs } = await openWizard('1');
  await enter('AADHAAR_PHONE_NUM', '9000000031');
  for (const name of ['Aadhaar', 'return', 'memorandum']) await press(`Verify ${name}`);
  await market.untilRequested({
    PAGE_CODE_TYPE: 'GET_AADHAR_DETAILS',
    COMAPANY_NAME: '9000000031',
  });
  await market.untilRequested({ INPUT_ACTION: 'VERIFY_MSME', UAM_TXT_FLD: 'MH26A0000001' });
  await market.untilRequested({
    INPUT_ACTION: 'VERIFY_TAX_INFO',
    ITR_TYPE: 'ITR-6',
    ASSESSMENT_YEAR: '2025-26',
    ACKNOWLEDGEMENT_NUMBER: '482910375610925',
    PAN: 'AAAAA0000A',
  });
  await market.untilAnswered();
  expect(dialogs.map(({ message }) => message)).toContain('Aadhar verified  Faild');
});

test('a double tap has a number checked once, and the next tap checks it again', async () => {
  const { market, dialogs } = await openWizard('1');
  const verify = page.getByRole('button', { name: 'Verify CIN' }).element() as HTMLElement;
  verify.click();
  verify.click();
  await market.untilAnswered();
  expect(dialogs).toHaveLength(1);
  verify.click();
  await market.untilAnswered();
  expect(dialogs).toHaveLength(2);
});

describe('the addresses', () => {
  async function edit(index: number): Promise<void> {
    await press('Edit', index);
    await expect.poll(() => input('ADDR_TOWN_CITY')).not.toBeNull();
  }

  test('a valid address is saved into its own row, and is sent without the locality', async () => {
    const { rows, field, market } = await openWizard('2');
    await edit(1);
    await enter('ADDR_TOWN_CITY', '');
    await press('Save');
    expect([phone.containers().length, rows.ADDR_TOWN_CITY]).toEqual([1, ['Pune', 'Surat']]);

    await enter('ADDR_TOWN_CITY', 'Kochi');
    await enter('ADDR_STATE_FLD', '');
    await press('Save');
    await expect.poll(phone.containers).toEqual([]);
    expect(field('FULL_ADDRESS_FLD', 1).shown()).toBe(
      'Warehouse, North Yard, 7 Depot Road, Kochi, India, 395010',
    );

    await press('Next');
    await press('Submit');
    const [request] = await market.untilRequested(update);
    const sent = JSON.parse(request?.fields.JSON_DATA ?? '').commentData.ADDRESS_INFO_MUL_FRM;
    expect(sent).toMatchObject([{ ADDR_TOWN_CITY: 'Pune' }, { ADDR_TOWN_CITY: 'Kochi' }]);
    expect(sent[0]).not.toHaveProperty('ADDR_AREA_LOC');
    await market.untilAnswered();
  });

  /** Presses another button while the window of the first address is on its way, and then lets that come. */
  async function pressMeanwhile(name: string, index: number): Promise<void> {
    const { getFormMetadata } = VFR;
    const definition = vi.spyOn(VFR, 'getFormMetadata').mockReturnValueOnce();
    await press('Edit');
    await expect.poll(() => definition.mock.lastCall).toBeDefined();
    const late = definition.mock.lastCall as Parameters<typeof getFormMetadata>;
    // Web pages don't cover the button for as long as a slow answer takes.
    (page.getByRole('button', { name }).nth(index).element() as HTMLElement).click();
    getFormMetadata(...late);
  }

  test('an address that is deleted before its window comes is not saved over the next one', async () => {
    await openWizard('2');
    await pressMeanwhile('Delete', 0);
    await expect.poll(phone.containers).toEqual([]);
    await edit(0);
    expect(input('ADDR_TOWN_CITY').value).toBe('Surat');
  });

  test('the window shows the address whose button was pressed last, however slow the first one is', async () => {
    await openWizard('2');
    await pressMeanwhile('Edit', 1);
    await expect.poll(phone.containers).toHaveLength(1);
    await expect.poll(() => input('ADDR_TOWN_CITY').value).toBe('Surat');
  });

  test('a double tap deletes one address only', async () => {
    const { rows } = await openWizard('2');
    await page.getByRole('button', { name: 'Delete', exact: true }).first().dblClick();
    expect(rows.ADDR_TOWN_CITY).toEqual(['Surat']);
  });

  test('a deleted row stays away, and the last one leaves a row that asks for an address', async () => {
    const { rows, field, wizard, step } = await openWizard('2');
    await press('Delete');
    await press('Next');
    await press('Previous');
    expect([rows.ADDR_TOWN_CITY, field('OFFICE_TYPE').shown()]).toEqual([['Surat'], 'Warehouse']);
    expect(updateProfile.addressDetails).toMatchObject([{ typeOfAddress: 'Warehouse' }]);
    await press('Delete');
    expect([rows.ADDR_TOWN_CITY, wizard.getNumberOfSubForms('MUL_ADDRSS_FORM')]).toEqual([[], 1]);
    await expect.element(page.getByText('Tap Edit to enter an address.')).toBeVisible();
    // Whether a profile may lack an address is up to the server.
    await press('Next');
    expect(step()).toBe('Bank');
    await press('Previous');

    await edit(0);
    expect(input('ADDR_TOWN_CITY').value).toBe('');
    wizard.destroy();
    await expect.poll(phone.containers).toEqual([]);
  });
});

describe('the submit', () => {
  test('sends nothing while a field fails or a request is out', async () => {
    const { market, wizard, dialogs } = await openWizard('3');
    const release = await market.hold(update);
    await enter('BANK_NAME', '');
    await press('Submit');
    const required = ['BANK_NAME', 'IFSC_CODE'].map((itemId) => ({
      itemId,
      requiredInd: 'Y' as const,
    }));
    expect(getInvalidFields(required, wizard)).toBe('BANK_NAME');

    await enter('BANK_NAME', 'River Bank');
    const submit = page.getByRole('button', { name: 'Submit' }).element() as HTMLElement;
    submit.click();
    submit.click();
    await release();
    await market.untilAnswered();
    const sent = await market.requests(update);
    expect(sent.map(({ fields }) => fields.JSON_DATA)).toEqual([
      expect.stringContaining('River Bank'),
    ]);
    expect(dialogs).toHaveLength(1);
  });

  test.each([
    [{ REPLY_TYPE: 'failure', message: '<b>No' }, 'ERROR', '<b>No'],
    [{ responseCode: 'denied' }, 'ERROR', undefined],
    [{ responseCode: 'SUCCESS' }, 'SUCCESS', 'Profile Updated Successfully.'],
    [{ saved: '' }, 'SUCCESS', 'Profile Updated Successfully.'],
  ])('reports the answer %j as %s', async (json, dialogType, text) => {
    const { market, dialogs } = await openWizard('3');
    await market.answer(update, { json });
    await press('Submit');
    const message = text ?? VRB.getFWBundleValue('SYSERROR');
    await vi.waitFor(() => expect(dialogs).toMatchObject([{ dialogType, message }]));
  });
});
