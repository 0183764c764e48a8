import { afterEach, expect, test, vi } from 'vitest';
import { contacts } from './contacts/contacts';
import { deviceInfo } from './deviceInfo/deviceInfo';
import { listPicker } from './listPicker/listPicker';
import { registerHandlers } from './registerHandlers';
import { local, session } from './storage/webStorage';

afterEach(() => {
  localStorage.clear();
  sessionStorage.clear();
});

test('the device record is what the phone last said', () => {
  expect(deviceInfo.getInfo()).toEqual({});
  const device = { container: '1', model: 'A&B 1', platform: 'Android', uuid: 'u', version: '10' };
  localStorage.setItem('phone.device', JSON.stringify({ ...device, manufacturer: 'Acme' }));
  registerHandlers();
  expect(deviceInfo.getInfo()).toEqual(device);
  deviceInfo.infoReceived({});
  deviceInfo.infoReceived({ version: '11' });
  expect(deviceInfo.getInfo()).toEqual({ ...device, version: '11' });
});

test('stored values are the texts that the rest of the page sees', () => {
  registerHandlers();
  local.setItem({ key: 'theme', value: 'fulfilment' });
  local.setItem({ value: 'swapped', key: 'by position' });
  session.setItem({ key: 'flag', value: false });
  expect({ ...localStorage }).toEqual({ theme: 'fulfilment', swapped: 'by position' });
  expect([session.getItem('flag'), local.getItem('flag')]).toEqual(['false', null]);
});

test('the user picks from the contacts and from a list of the phone', async () => {
  registerHandlers();
  const [done, failed] = [vi.fn(), vi.fn()];
  const contact = { displayName: 'VQ', mobileNumber: '123' };
  contacts.create({ ...contact }, done, failed);
  await vi.waitFor(() => expect(done).toHaveBeenCalledWith(contact));

  const press = (label: string) => {
    const buttons = [...document.querySelectorAll<HTMLElement>('dialog button')];
    buttons.find(({ textContent }) => textContent === label)?.click();
  };
  const list = { title: 'Loans', items: [{ text: 'Home Loan', value: 'home loan' }] };
  for (const [open, answer] of [
    [() => contacts.pickPhoneNumbers(done, failed), '123'],
    [() => contacts.pickContact(done, failed), contact],
    [() => listPicker.showPicker(list, done, failed), 'home loan'],
  ] as const) {
    open();
    press('Done');
    await vi.waitFor(() => expect(done).toHaveBeenLastCalledWith(answer));
  }
  expect(failed).not.toHaveBeenCalled();
  listPicker.showPicker(list, done, failed);
  press('Cancel');
  await vi.waitFor(() => expect(failed).toHaveBeenCalledOnce());
});
