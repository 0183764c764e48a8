import { publish } from '#core/registries/publish';
import type { ActionConfig } from '../../contract/container';
import { uploadFirst } from '../heldButtons';
import { stateOf, stateOfForm } from '../openContainers';
import { Submission } from './submission';
import { draftStatus, planOf } from './submitRequest';

/** Sends the form for an action that has an event and no handler. A draft goes unchecked. */
export function defaultActionBtnHandler(action: ActionConfig): void {
  const { formObj: form, btnRef } = action;
  const plan = planOf(action, form.getModelData());
  if (plan.firstStatus !== draftStatus && !form.isFormValid()) return;
  const home = stateOf(btnRef?.formContainerObj) ?? stateOfForm(form);
  uploadFirst(form, home?.container, () => new Submission(action, plan, home).start());
}

publish('vq.formcontainer.defaultActionBtnHandler', defaultActionBtnHandler);
