import { VABR } from '#core/registries/handlerRegistries';
import type { ActionConfig } from '../../contract/container';
import type { FormManager } from '../../manager/formManager';
import { containerConstants } from '../containerConstants';
import { lockForm } from '../lockForm';
import { closeContainer, type OpenContainer, stateOfForm } from '../openContainers';
import { openContainer } from '../opening';

type StepAction = (step: OpenContainer) => void;

export interface SubmitStep {
  containerId: string;
  form: FormManager;
  /** The functions for the step's buttons, by action id. */
  actions: Record<string, StepAction>;
  onOpen?(step: OpenContainer): void;
  /** Runs at the end of the step, whatever its result. */
  onEnd?(): void;
}

/**
 * `VABR` has only one handler for all windows with the same id, so the tapped window is identified
 * by its form.
 */
const actionsByForm = new WeakMap<FormManager, Record<string, StepAction | undefined>>();

function registerActions({ containerId, form, actions }: SubmitStep): void {
  const all = { [containerConstants.CLOSE]: closeStep, ...actions };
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

/**
 * Opens a window above another container. The form in there is locked meanwhile, and the window
 * closes with it.
 */
export function openStep(below: OpenContainer | undefined, step: SubmitStep): void {
  const { containerId, form } = step;
  const release = below ? lockForm(below.form) : () => {};
  registerActions(step);
  openContainer({
    containerId,
    form,
    onOpen(state) {
      state.lifetime.own(release);
      state.lifetime.own(() => step.onEnd?.());
      below?.lifetime.own(() => closeStep(state));
      step.onOpen?.(state);
    },
    onFail() {
      release();
      form.destroy();
    },
  });
}
