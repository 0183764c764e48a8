import type { Listener } from '#core/events/observable';
import { clone } from '#core/values/copy';
import { isFunction } from '#core/values/kinds';
import type { ModelData } from '#forms/model/modelData';
import type { Launch } from './launch';
import { withContainedForm, withFormContainers } from './withForm';

/** The container decides whether the form opens in a window or on the page. */
export function openInContainer(formId: string, containerId: string, launch: Launch): void {
  const { callback, scope } = launch;
  withContainedForm(formId, ['FORM_CONTAINER'], (manager, containers) => {
    containers.setCustomTitle(manager.formTitle);
    containers.getWindowByFormObj(
      manager,
      containerId,
      launch,
      () => manager.destroy(),
      () => isFunction(callback) && (callback as Listener)(scope),
    );
  });
}

/** Opens a form that begins with the values of a record. */
export function openWithRecord(formId: string, containerId: string, record: unknown): void {
  withFormContainers((containers) => {
    // The form writes into its data, and a cancelled edit must not change the list's row.
    containers.getWindowByFormId(formId, containerId, clone(record) as ModelData);
  });
}
