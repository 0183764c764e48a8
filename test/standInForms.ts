import { type ComponentClass, untypedRegistry } from '#core/registries/componentRegistry';
import { publish } from '#core/registries/publish';

/** Puts a test's own class in the form manager's place, in a binding that does not draw forms. */
export function drawFormsWith(FormManager: ComponentClass): void {
  untypedRegistry.registerCmp({ COMP_TYPE: 'FORM_WRAPPER' }, class {});
  publish('vq.form.FormManager', FormManager);
}
