import { publish } from '#core/registries/publish';
import { VFVR } from '#core/registries/validationTypes';

/** Scripts of web pages get the types as a list. All bindings share the registry itself. */
publish('vq.form.vTypeRegistry', {
  /**
   * By default the whole text must match the value. Scripts for all bindings pass a pattern for it as a further
   * argument.
   */
  setVtype: (name: string, value: RegExp, mask: RegExp, text: string, whole = value) =>
    VFVR.setVtype(name, value, mask, text, whole),
  getVtypes: () => Object.values(VFVR.getVtypes()),
});
