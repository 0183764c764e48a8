import { VABR } from '#core/registries/handlerRegistries';
import { publish } from '#core/registries/publish';
import { vq } from '#core/root';
import { frameworkText } from '#core/texts/frameworkText';
import { isEmpty, isFunction } from '#core/values/kinds';
import { preferences } from '#metadata/preferences/preferences';
import type {
  ActionButton,
  ActionConfig,
  ContainerButton,
  ContainerMetadata,
  OpeningConfig,
} from '../../contract/container';
import type { FormManager } from '../../manager/formManager';
import { leaveForm } from '../cancelQuestion';
import { containerConstants } from '../containerConstants';
import { areButtonsHeld } from '../heldButtons';
import { closeContainer, containerOf, stateOf } from '../openContainers';
import {
  actionButtons,
  actionConfigOf,
  actionsOf,
  type ButtonSource,
  buttonSource,
  isBtnEntitled,
  negativeClass,
} from './actionButtons';

declare global {
  interface VqRoot {
    /** A server script may replace the default submit. */
    formcontainer?: { defaultActionBtnHandler?(action: ActionConfig): void };
  }
}

/** A caller passes a button, an action configuration, or any other object. */
type Caller = Partial<ContainerButton & ActionConfig> | null;

function wayOut(textKey: string, { appWidget, formConRenderType }: ButtonSource) {
  const text = frameworkText(textKey);
  return { buttonId: text, text, cls: negativeClass, appWidget, formConRenderType };
}

function firstEntitlements({ ACTIONS, ENTL_FUNCTIONS }: ContainerMetadata): unknown {
  const [first] = actionsOf(ACTIONS);
  return [first?.ENTL_FUNCTIONS, ENTL_FUNCTIONS].find((given) => !isEmpty(given)) ?? null;
}

/** Builds the buttons at the bottom of a container, and passes on their taps. */
export const buttonBars = {
  // Business code reads these four. The last three belong to the container that was built last.
  entlFuncList: null as unknown,
  exitAction: null as string | null,
  containerId: null as string | null,
  formMgrObj: null as FormManager | null,

  isBtnEntitled,

  getBbarMenu(
    metadata: ContainerMetadata,
    form: FormManager,
    config?: OpeningConfig | null,
  ): ContainerButton[] {
    const source = buttonSource(metadata, config ?? {});
    const exitAction = source.EXIT_ACTION ?? null;
    buttonBars.entlFuncList ??= firstEntitlements(metadata);
    Object.assign(buttonBars, { exitAction, containerId: metadata.CONTAINER_ID, formMgrObj: form });

    const buttons: ContainerButton[] = [];
    buttonBars.addCustomAction(source, buttons, form);
    if (exitAction === containerConstants.CANCEL) buttonBars.addCancelAction(source, buttons);
    else if (exitAction !== containerConstants.CUSTOM) buttonBars.addCloseAction(source, buttons);
    return buttons;
  },

  addCustomAction(source: ButtonSource, buttons: ContainerButton[], form: FormManager): void {
    for (const button of actionButtons(source, form).filter(buttonBars.isBtnEntitled)) {
      buttons.push({ ...button, handler: buttonBars.actionButtonHandler });
    }
  },

  addCloseAction(source: ButtonSource, buttons: ContainerButton[]): ContainerButton[] {
    buttons.push({ ...wayOut('TFD_CLOSE', source), handler: buttonBars.actionCloseHandler });
    return buttons;
  },

  addCancelAction(source: ButtonSource, buttons: ContainerButton[]): ContainerButton[] {
    const button: ContainerButton = {
      ...wayOut('TFD_CANCEL', source),
      btnPosition: preferences.getNegativeBtnAlign() || undefined,
      handler: buttonBars.actionCancelHandler,
    };
    // Some bindings pass the scope to the handler, instead of the button.
    button.scope = { ...source, btnRef: button };
    buttons.push(button);
    return buttons;
  },

  actionButtonHandler(button: ActionButton): void {
    const { eventId, buttonId, containerId, formContainerObj } = button;
    if (areButtonsHeld(formContainerObj)) return;
    const hasHandler = isFunction(VABR.getHandler(buttonId, containerId));
    if (isEmpty(eventId) || hasHandler) buttonBars.actionCustomHandler(button);
    else buttonBars.actionDefaultHandler(button);
  },

  actionCustomHandler(button: ActionButton): void {
    VABR.executeHandler(button.buttonId, button.containerId, actionConfigOf(button));
  },

  actionDefaultHandler(button: ActionButton): void {
    vq.formcontainer?.defaultActionBtnHandler?.(actionConfigOf(button));
  },

  actionCancelHandler(caller?: Caller): void {
    const container = containerOf(caller);
    leaveForm(stateOf(container)?.form, () => closeContainer(container));
  },

  actionCloseHandler: (caller?: Caller): void => closeContainer(containerOf(caller)),
};

publish('vq.formcontainer.buttonBars', buttonBars);
