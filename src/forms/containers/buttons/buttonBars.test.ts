import { expect, test, vi } from 'vitest';
import { VABR } from '#core/registries/handlerRegistries';
import { publish } from '#core/registries/publish';
import { VRB } from '#core/texts/resourceBundle';
import { entitlements } from '#metadata/holders/entitlements';
import type { ActionEntry, ContainerMetadata, OpeningConfig } from '../../contract/container';
import type { FormManager } from '../../manager/formManager';
import { buttonBars } from './buttonBars';

VRB.addBundle('framework', { TFD_CLOSE: 'Close', TFD_CANCEL: 'Cancel', LBL_BACK: 'Back' });
VRB.addBundle('shop', { LBL_SAVE: 'Save it' });

const form = { formId: 'F' } as FormManager;
const containerWith = (ACTIONS: ActionEntry[], more = {}): ContainerMetadata => ({
  CONTAINER_ID: 'C',
  BUNDLE_KEY: 'shop',
  ACTIONS,
  ...more,
});
const textsOf = (metadata: ContainerMetadata, config?: OpeningConfig) =>
  buttonBars.getBbarMenu(metadata, form, config).map(({ text }) => text);

test('buttons stand by position, with their labels, and without those that the user may not use', () => {
  entitlements.setEntitlementMetadata([{ PRODUCT: 'P', SUBPROD: 'S', FUNCTION: 'MINE' }]);
  const codes = { PRODUCT_CODE: 'P', SUB_PROD_CODE: 'S' };
  const metadata = containerWith([
    { ACTION_ID: 'LAST', ...codes },
    { ACTION_ID: 'X|BACK', POSITION: '10' },
    { ACTION_ID: 'SAVE', POSITION: '9', ...codes, FUNCTION_CODE: 'MINE' },
    { ACTION_ID: 'FORBIDDEN', POSITION: 1, ...codes, FUNCTION_CODE: 'THEIRS' },
  ]);
  expect(textsOf(metadata)).toEqual(['Save it', 'Back', 'LAST', 'Close']);
});

test.each([
  [undefined, undefined, ['Close']],
  ['CANCEL', undefined, ['Cancel']],
  ['CUSTOM', undefined, []],
  ['CUSTOM', 'CANCEL', ['Cancel']],
])('the exit %s with %s from the caller gives %j', (own, given, texts) => {
  expect(textsOf(containerWith([], { EXIT_ACTION: own }), { EXIT_ACTION: given })).toEqual(texts);
});

test('a request model picks its actions, and nothing of it stays for the next opening', () => {
  const metadata = containerWith([{ ACTION_ID: 'M|SAVE', POSITION: 0 }, { ACTION_ID: 'M|DROP' }]);
  const modelerActions = ['M|SAVE', 'REQ_MODEL_ACTION|CANCEL', 'REQ_MODEL_ACTION|BACK'];
  const config = { modelerActions, EXIT_ACTION: 'CUSTOM' };
  textsOf(metadata, config);
  expect(textsOf(metadata, config)).toEqual(['Back', 'Save it', 'CANCEL']);
  expect(textsOf(metadata)).toEqual(['Save it', 'DROP', 'Close']);
});

test("a caller's actions replace the container's, and keep its sides", () => {
  const metadata = containerWith([{ ACTION_ID: 'OWN' }], { BTN_POSN: { SAVE: 'LEFT' } });
  const ACTIONS = { SAVE: { EVENT_PRE_PROCESSORS: { PRE_CONFIRM_IND: 'Y' as const } }, MORE: {} };
  expect(buttonBars.getBbarMenu(metadata, form, { ACTIONS, EXIT_ACTION: 'CUSTOM' })).toMatchObject([
    { buttonId: 'SAVE', containerId: 'C', btnPosition: 'LEFT', preconfirmReqdInd: true },
    { buttonId: 'MORE', preconfirmReqdInd: false },
  ]);
});

test('only an action with an event and no handler goes to the default submit', () => {
  const submit = vi.fn();
  const handler = vi.fn();
  publish('vq.formcontainer.defaultActionBtnHandler', submit);
  VABR.registerHandler('HANDLED', 'C', handler);
  const actions = [
    { ACTION_ID: 'HANDLED', EVENT_ID: 'E', ACTION_CODE: 'A' },
    { ACTION_ID: 'SENT', EVENT_ID: 'E' },
    { ACTION_ID: 'NO_EVENT' },
  ];
  const buttons = buttonBars.getBbarMenu(containerWith(actions), form, { appWidget: 'W' });
  for (const button of buttons) button.handler(button);

  expect(submit.mock.calls).toMatchObject([[{ buttonId: 'SENT' }]]);
  expect(handler.mock.calls).toMatchObject([
    [{ actionCode: 'A', formObj: form, appWidget: 'W', btnRef: buttons[0] }],
  ]);
});
