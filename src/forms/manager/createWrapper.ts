/*
 * Builds the configuration of a form's wrapper and lets the registry create the component
 * registered as FORM_WRAPPER.
 */
import { VLCR } from '#core/registries/componentRegistry';
import { id } from '#core/values/ids';
import type { FormWrapper, WrapperConfig } from '../contract/wrapper';
import type { FormManager } from './formManager';

/** Creates the wrapper of the loaded binding. `onDestroy` runs at its end in any case. */
export function createWrapper(fm: FormManager, onDestroy: () => void): FormWrapper {
  // The wrapper reaches its manager through `fm`, and its `destroy` event is what calls
  // `onDestroy`.
  const config: WrapperConfig['config'] = {
    fm,
    cls: fm.formId,
    itemId: `${id()}_${fm.formId}_WRAPPER`,
    autoScroll: false,
    border: false,
    frame: false,
    layout: 'anchor',
    boxMinWidth: 400,
    defaults: { anchor: '100%' },
    listeners: { destroy: onDestroy },
  };
  const wrapper = VLCR.createInstance({ COMP_TYPE: 'FORM_WRAPPER' }, { config });
  // Without an instance the form has nothing to draw in, so the caller gets an error, not
  // undefined.
  if (!wrapper) throw new Error(`The loaded binding cannot draw the form ${fm.formId}.`);
  return wrapper;
}
