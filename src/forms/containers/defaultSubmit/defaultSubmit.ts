import { publish } from '#core/registries/publish';
import type { ActionConfig } from '../../contract/container';
import { uploadFirst } from '../heldButtons';
import { stateOf, stateOfForm } from '../openContainers';
import { Submission } from './submission';
import { draftStatus, planOf } from './submitRequest';

/** Sends the form for an action that has an event but no handler. A draft is not checked. */
export function defaultActionBtnHandler(action: ActionConfig): void {
  const { formObj: form, btnRef } = action;
  // A form that is still loading has no values yet, and would replace a draft with nothing.
  if (!form.isInitialized) return;
  const plan = planOf(action, form.getModelData());
  const isDraft = plan.firstStatus === draftStatus;
  const mayGo = () => (isDraft ? form.maySaveDraft() : form.isFormValid());
  if (!mayGo()) return;
  const home = stateOf(btnRef?.formContainerObj) ?? stateOfForm(form);
  // The user may remove files during an upload, and a script change values, so the form is checked again afterwards.
  let hasWaited = false;
  const send = () => {
    if (!hasWaited || mayGo()) new Submission(action, plan, home).start();
  };
  uploadFirst(form, home?.container, send, { mayLackFiles: isDraft });
  hasWaited = true;
}

publish('vq.formcontainer.defaultActionBtnHandler', defaultActionBtnHandler);
