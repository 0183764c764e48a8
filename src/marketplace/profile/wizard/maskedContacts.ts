import { isTabPanel } from '#forms/checks/formWalk';
import type { FormField } from '#forms/contract/field';
import { VFEC } from '#forms/formEvents';
import { $ } from '#kit/document/jquery';
import { ids } from '../ids';
import { setFormOptions } from './formOptions';
import type { WizardForm } from './loadedProfile';

interface Contact {
  itemId: string;
  /** The name of the masked value in `dataVal1`. */
  storedAs: string;
  isNumber?: true;
}

const contacts: Contact[] = [
  { itemId: 'MOBILE_NUM', storedAs: 'mobileNumber', isNumber: true },
  { itemId: 'ALTERNATIVE_MOB_NUM', storedAs: 'useraltmobile', isNumber: true },
  { itemId: 'EMAIL_ID_FLD', storedAs: 'emailAddress' },
  { itemId: 'ALTERNATE_EMAIL', storedAs: 'u_alt_email' },
];

const ownEvents = '.maskedContact';

/** The types of the fields by the metadata. They only hold for what the seller types. */
const ownTypes = new WeakMap<FormField, string>();

const textOf = (value: unknown) => String(value ?? '');

const maskOf = ({ dataValues }: WizardForm, { itemId, storedAs }: Contact) =>
  textOf(dataValues?.formData?.[itemId] || dataValues?.dataVal1?.[storedAs]);

/** The server only stores a contact with the flag "Y", so a mask is never stored. */
function holdValue(form: WizardForm, contact: Contact, field: FormField, value: string): void {
  const { itemId, isNumber } = contact;
  if (!ownTypes.has(field)) ownTypes.set(field, field.dataType ?? '');
  const typedType = isNumber ? 'NUMERIC' : ownTypes.get(field);
  const isTyped = value !== maskOf(form, contact);
  form.model.updateField(`${itemId}_UNMASKED`, isTyped ? 'Y' : 'N');
  field.dataType = isTyped ? typedType : '';
  // The field checks the value again when it shows it, this time by the right type.
  if (value) form.model.setValue(itemId, value, true);
}

/** A mask can't be edited, so a tap or a key clears the input. An empty entry restores what the server has sent. */
function followContact(form: WizardForm, contact: Contact): void {
  const field = form.findField(contact.itemId);
  if (!field) return;
  const takeValue = () => {
    const value = textOf(form.model.getValue(contact.itemId)).trim();
    holdValue(form, contact, field, value || maskOf(form, contact));
  };
  takeValue();
  form.registerHandler(VFEC.CHANGE, contact.itemId, takeValue);

  const input = $(field.getComponentDOM?.() as HTMLElement).find('input');
  if (contact.isNumber) input.attr('inputmode', 'numeric');
  // In a text that the user has typed, a tap only moves the caret.
  const clearMask = () => {
    if (input.val() === maskOf(form, contact)) input.val('');
  };
  input
    .off(ownEvents)
    .on(`click${ownEvents} beforeinput${ownEvents}`, clearMask)
    // Not every field takes a text that the user has only emptied.
    .on(`blur${ownEvents}`, () => {
      if (input.val() === '') input.val(maskOf(form, contact));
    });
}

/** Prepares the masked contacts if the open step contains them. */
export function validateOrgDetails(form: WizardForm): void {
  setFormOptions(form);
  const steps = form.findField(ids.steps);
  if (!isTabPanel(steps) || steps.activeTabId !== ids.constitutionStep) return;
  for (const contact of contacts) followContact(form, contact);
}

Object.assign(globalThis, { validateOrgDetails });
