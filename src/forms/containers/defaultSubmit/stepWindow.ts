import { VABR } from '#core/registries/handlerRegistries';
import type { ActionConfig } from '../../contract/container';
import type { FormManager } from '../../manager/formManager';
import { constants } from '../constants';
import { holdButtons } from '../heldButtons';
import { closeContainer, type OpenContainer, stateOfForm } from '../openContainers';
import { openContainer } from '../opening';

type StepAction = (step: OpenContainer) => void;

export interface Step {
  containerId: string;
  form: FormManager;
  /** Holds what the step's buttons do, by action id. */
  actions: Record<string, StepAction>;
  /** Runs when the step has gone, however it went. */
  onEnd?(): void;
}

/** `VABR` has one handler for all windows of an id, so the window's form tells whose tap it is. */
const actionsByForm = new WeakMap<FormManager, Record<string, StepAction | undefined>>();

function registerActions({ containerId, form, actions }: Step): void {
  const all = { [constants.CLOSE]: closeStep, ...actions };
  actionsByForm.set(form, all);
  for (const actionId of Object.keys(all)) {
    VABR.registerHandler(actionId, containerId, runAction.bind(null, actionId));
  }
}

function runAction(actionId: string, { formObj }: Pick<ActionConfig, 'formObj'>): void {
  const step = stateOfForm(formObj);
  if (step) actionsByForm.get(formObj)?.[actionId]?.(step);
}

export const closeStep = (step?: OpenContainer): void => closeContainer(step?.container);

/** Opens a window over another container. That one's buttons wait for it, and it goes with that one. */
export function openStep(below: OpenContainer | undefined, step: Step): void {
  const { containerId, form } = step;
  const release = holdButtons(below?.container);
  registerActions(step);
  openContainer({
    containerId,
    form,
    onOpen(state) {
      state.lifetime.own(release);
      state.lifetime.own(() => step.onEnd?.());
      below?.lifetime.own(() => closeStep(state));
    },
    onFail() {
      release();
      form.destroy();
    },
  });
}
