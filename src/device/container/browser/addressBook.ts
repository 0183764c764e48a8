/*
 * Plays the phone's address book and bar-code reader in a browser. Contacts are read from the
 * simulated phone data, offered in a list picker, and the chosen one goes to the caller's
 * callback. Created contacts are added to the same data, so that they can be picked later.
 */
import type { Contact, Container, Fail, Ok } from '../container';
import { dialogs, listPicker } from './dialogs';
import { later, readPhone, setPhone } from './phoneData';

/**
 * The picker deals in strings, while choices may be objects, so each item carries its position and
 * the answer is turned back into the choice.
 */
function choose<T>(title: string, choices: { text: string; choice: T }[], ok: Ok<T>, fail: Fail) {
  const items = choices.map(({ text }, position) => ({ text, value: String(position) }));
  const cancelled = () => fail('Nothing was chosen.');
  listPicker.show(
    { title, items },
    (position) => {
      const chosen = choices[Number(position)];
      // An empty answer is tested first, since Number('') is 0 and would pick the first entry.
      if (position !== '' && chosen) ok(chosen.choice);
      else cancelled();
    },
    cancelled,
  );
}

const nameOf = ({ displayName = '' }: Contact) => displayName;

export const contacts: NonNullable<Container['contacts']> = {
  pick(ok, fail) {
    const choices = readPhone('contacts').map((choice) => ({ text: nameOf(choice), choice }));
    choose('Contacts', choices, ok, fail);
  },
  pickPhoneNumber(ok, fail) {
    // One entry per number: a contact with a mobile and a work number appears twice, and missing
    // numbers are dropped.
    const choices = readPhone('contacts').flatMap((contact) =>
      [contact.mobileNumber, contact.workNumber, contact.homeNumber]
        .filter((number) => number !== undefined)
        .map((choice) => ({ text: `${nameOf(contact)} ${choice}`, choice })),
    );
    choose('Phone numbers', choices, ok, fail);
  },
  create(contact, ok) {
    setPhone('contacts', [...readPhone('contacts'), contact]);
    later(() => ok(contact));
  },
};

/** A browser has no bar-code reader, so the user types the code. */
export const scanner: NonNullable<Container['scanner']> = {
  scan(ok) {
    // Button 1 is Ok. Any other number, such as 0 for a dismissed prompt, still reports success
    // but with the cancelled flag set.
    const answered = (button: number, text: string) => ok({ text, cancelled: button !== 1 });
    dialogs.prompt('', answered, 'Bar code', ['Ok', 'Cancel'], '');
  },
};
