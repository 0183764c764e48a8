import { bundleText } from '#core/texts/bundleText';
import { VRB } from '#core/texts/resourceBundle';
import { isArray, isEmpty } from '#core/values/kinds';
import { entitlements } from '#metadata/holders/entitlements';
import { preferences } from '#metadata/preferences/preferences';
import type {
  ActionButton,
  ActionConfig,
  ActionEntry,
  ActionSettings,
  Actions,
  ContainerButton,
  ContainerMetadata,
  OpeningConfig,
} from '../../contract/container';
import type { FormManager } from '../../manager/formManager';
import { exitActionOf } from './exitActions';

/** The source of the buttons: the metadata, with the additions from the caller's configuration. */
export type ButtonSource = Partial<ContainerMetadata> & OpeningConfig;

export const negativeClass = 'portal_neg_btn';

export const isNegative = ({ cls }: ContainerButton): boolean => cls === negativeClass;

export function actionsOf(actions?: Actions | null): ActionEntry[] {
  if (isArray(actions)) return actions;
  return Object.entries(actions || {}).map(([ACTION_ID, entry]) => ({ ACTION_ID, ...entry }));
}

/**
 * The request models have buttons to go back and to leave, even if the metadata does not list them.
 */
function withModelerActions(actions: ActionEntry[], wanted: string[] = []): ActionEntry[] {
  const ifMissing = (entry: ActionEntry & { ACTION_ID: string }) =>
    wanted.includes(entry.ACTION_ID) && actions.every((one) => one.ACTION_ID !== entry.ACTION_ID)
      ? [entry]
      : [];
  return [
    ...ifMissing({ ACTION_ID: 'REQ_MODEL_ACTION|BACK', POSITION: 0 }),
    ...actions,
    ...ifMissing({
      ACTION_ID: 'REQ_MODEL_ACTION|CANCEL',
      ACTION_TYPE: 'NEGATIVE',
      formConRenderType: 'WINDOW',
    }),
  ];
}

/**
 * Returns a copy, so that the changes for one container do not affect the metadata for the next.
 */
export function buttonSource(metadata: ContainerMetadata, config: OpeningConfig): ButtonSource {
  const { appWidget, formConRenderType, additionalConfig, modelerActions } = config;
  return {
    ...metadata,
    EXIT_ACTION: exitActionOf(metadata, config),
    ACTIONS: config.ACTIONS ?? withModelerActions(actionsOf(metadata.ACTIONS), modelerActions),
    IS_MULTIPLE_FORM_CONTAINER: config.IS_MULTIPLE_FORM_CONTAINER,
    contextMenuConfig: isEmpty(config.contextMenuConfig) ? config : config.contextMenuConfig,
    appWidget,
    formConRenderType,
    additionalConfig,
    modelerActions,
  };
}

/** Actions without a position come last. */
const positionOf = ({ POSITION }: ActionEntry): number =>
  isEmpty(POSITION) ? Number.MAX_SAFE_INTEGER : Number(POSITION);

function labelOf(actionId: string, bundleKey?: string): string {
  const name = actionId.slice(actionId.indexOf('|') + 1);
  return bundleText(bundleKey, `LBL_${name}`, VRB.getFWBundleKey()) || name;
}

function buttonOf(
  action: ActionEntry,
  source: ButtonSource,
  formObj: FormManager,
): Omit<ActionButton, 'handler'> {
  const { ACTION_ID: buttonId = '', EVENT_PRE_PROCESSORS: eventPreProcessors } = action;
  const isWayOut = action.ACTION_TYPE === 'NEGATIVE';
  const usualSide = isWayOut ? preferences.getNegativeBtnAlign() : preferences.getPostiveBtnAlign();
  return {
    buttonId,
    text: labelOf(buttonId, source.BUNDLE_KEY),
    cls: isWayOut ? negativeClass : undefined,
    btnPosition: source.BTN_POSN?.[buttonId] || usualSide || undefined,
    appWidget: source.appWidget,
    formConRenderType: action.formConRenderType ?? source.formConRenderType,
    containerId: action.CONTAINER_ID || source.CONTAINER_ID || '',
    formObj,
    eventId: action.EVENT_ID,
    eventType: action.EVENT_TYPE,
    productCode: action.PRODUCT_CODE,
    subProdCode: action.SUB_PROD_CODE,
    functionCode: action.FUNCTION_CODE,
    actionCode: action.ACTION_CODE,
    pageCode: action.PAGE_CODE,
    hostCode: action.HOST_CODE,
    txnStatus: action.TXN_STATUS,
    requestType: action.REQUEST_TYPE,
    prevContainerId: action.PREV_CONTAINER_ID,
    prevFormId: action.PREV_FORM_ID,
    eventPreProcessors,
    preconfirmReqdInd: eventPreProcessors?.PRE_CONFIRM_IND === 'Y',
    contextMenuConfig: source.contextMenuConfig,
    IS_MULTIPLE_FORM_CONTAINER: source.IS_MULTIPLE_FORM_CONTAINER,
  };
}

/**
 * Returns the buttons of the wanted actions in the order of their positions, still without
 * handlers.
 */
export function actionButtons(source: ButtonSource, form: FormManager) {
  const isWanted = ({ ACTION_ID = '' }: ActionEntry) =>
    source.modelerActions?.includes(ACTION_ID) ?? true;
  return actionsOf(source.ACTIONS)
    .filter(isWanted)
    .sort((first, second) => positionOf(first) - positionOf(second))
    .map((action) => buttonOf(action, source, form));
}

/** A button needs an entitlement only if it has all three codes. */
export function isBtnEntitled(button: Partial<ActionSettings>): boolean {
  const { productCode, subProdCode, functionCode } = button;
  if (!productCode || !subProdCode || !functionCode) return true;
  return entitlements.isEntitled(productCode, subProdCode, functionCode);
}

const settingNames = [
  'buttonId',
  'containerId',
  'formObj',
  'appWidget',
  'formConRenderType',
  'eventId',
  'eventType',
  'productCode',
  'subProdCode',
  'functionCode',
  'actionCode',
  'pageCode',
  'hostCode',
  'txnStatus',
  'requestType',
  'prevContainerId',
  'prevFormId',
  'eventPreProcessors',
  'contextMenuConfig',
  'IS_MULTIPLE_FORM_CONTAINER',
] satisfies (keyof ActionSettings)[];

export function actionConfigOf(button: ActionButton): ActionConfig {
  const settings = Object.fromEntries(settingNames.map((name) => [name, button[name]]));
  return { ...settings, btnRef: button } as ActionConfig;
}
