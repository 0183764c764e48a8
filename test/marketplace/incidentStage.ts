/*
 * Helpers that act on the incident windows and forms as a user would, and prepare the incident
 * that they are about. Windows are looked up in the page at each call, in document order, and the
 * last one counts as the newest. Forms are reached through the elements of their fields, and
 * values go through the form's model and its event handler. The imports without names load the
 * windows and the action handlers that the helpers rely on.
 */
import '#phone/windows/dialog';
import '#phone/windows/window';
import { expect, onTestFinished, vi } from 'vitest';
import { zavUserDetails } from '#device/startUp/appDetails';
import type { FormManager } from '#forms/manager/formManager';
import type { ModelData } from '#forms/model/modelData';
import '#marketplace/incidents/actions/actionHandlers';
import type { IncidentRecord } from '#marketplace/incidents/incidentRecord';
import { widgets } from '#workspace/widgets/widgets';
import { type Market, openMarket } from '../market/market';
import { openForm as drawForm } from '../suites/forms/stage';

export const windows = () => [
  ...document.querySelectorAll<HTMLElement>('#FOOTER_DIV [data-modal-id]'),
];

export const titles = () => windows().map((one) => one.querySelector('h2')?.textContent);

export const untilTitles = (...expected: string[]) =>
  vi.waitFor(() => expect(titles()).toEqual(expected));

export const button = (id: string) => {
  const found = document.querySelector<HTMLButtonElement>(`button[name="${id}"]`);
  if (!found) throw new Error(`There is no button ${id}.`);
  return found;
};

/**
 * Both clicks happen without a pause, so no answer can arrive between them. The button is looked
 * up again for the second click, which throws if the first one removed it.
 */
export const tapTwice = (id: string) => {
  button(id).click();
  button(id).click();
};

/**
 * A missing button throws inside the callback, so waitFor tries again in that case too.
 */
export const isUsable = (id: string) => vi.waitFor(() => expect(button(id).disabled).toBe(false));

/** Closes the message on top and returns its text. */
export async function readMessage(title: string): Promise<string> {
  await vi.waitFor(() => expect(titles().at(-1)).toBe(title));
  const message = windows().at(-1) as HTMLElement;
  const text = message.querySelector('.vq-modal__text')?.textContent ?? '';
  message.querySelector<HTMLElement>('.modal-footer button')?.click();
  return text;
}

/** Enters the values as a user does, in the newest form that has the field. */
export async function enter(values: ModelData): Promise<FormManager> {
  // The first key chooses the form, and the remaining values go into that same form.
  const [first = ''] = Object.keys(values);
  const form = await vi.waitFor(() => {
    const cells = document.querySelectorAll(`#FOOTER_DIV [data-item-id="${first}"]`);
    const field = [...cells].at(-1)?.parentCt as { formManager: FormManager } | undefined;
    // Fails while the field is missing as well as while its form is still starting, and either way
    // waitFor retries.
    expect(field?.formManager.isInitialized).toBe(true);
    return field?.formManager as FormManager;
  });
  for (const [id, value] of Object.entries(values)) {
    // The model is set before the event, so a handler that reads the model finds the new value.
    form.model.setValue(id, value);
    form.handlerEvent('wuxchange', id, value);
  }
  return form;
}

/** Records which widgets are refreshed. */
export function watchRefreshes(): string[] {
  const refreshed: string[] = [];
  // Any identifier yields a widget here, even one that is not on the page. The spy is removed when
  // the test finishes, so this must be called within a test.
  const spy = vi
    .spyOn(widgets, 'getWidget')
    .mockImplementation((id) => ({ refresh: () => refreshed.push(id), widgetObject: {} }) as never);
  onTestFinished(() => spy.mockRestore());
  return refreshed;
}

/** Selects an incident, which the sample may not know. */
export async function select(market: Market, incident: IncidentRecord): Promise<void> {
  const json = { INCIDENT_DATA: [incident] };
  // The answer is registered before the click that requests it.
  await market.answer({ INPUT_ACTION: 'INCIDENT_VIEW_DETAIL' }, { json });
  await globalThis.triggerRowClick(incident.INCIDENT_ID);
}

/**
 * CREATED_BY is U2 while openActions signs in as U1, so by default the user did not raise the
 * incident.
 */
export const incident: IncidentRecord = {
  INCIDENT_ID: '7',
  STATUS: 'EscalatedToZav',
  RAISED_AGAINST_ROLE: 'SELLER',
  CREATED_BY: 'U2',
  ORDER_NO: 'CN-1',
  PRODUCT_CATEGORY_ID: '10',
  PRODUCT_CATEGORY_NAME: 'Lighting',
};

/** Draws the form for actions, as this type of user sees it for the incident. */
export async function openActions(userType: string, record = incident): Promise<Market> {
  // User types other than admin start as seller1. The next line then sets the wanted type, so it
  // must come after openMarket.
  const market = await openMarket({}, userType === 'admin' ? 'admin2' : 'seller1');
  zavUserDetails({ userDetails: { userType, userId: 'U1' } });
  // The form is drawn before the incident is selected, so it has to take up a selection made
  // later.
  await drawForm({ formId: 'INCIDENT_ACTION_FM' });
  await select(market, record);
  return market;
}
