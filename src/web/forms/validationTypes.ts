import { publish } from '#core/registries/publish';
import { VFVR } from '#core/registries/validationTypes';

/** Scripts of web pages get the types as a list. The registry itself is the one of all bindings. */
publish('vq.form.vTypeRegistry', {
  /** The whole text must match the value. Scripts for all bindings say so by a further argument. */
  setVtype: (name: string, value: RegExp, mask: RegExp, text: string, whole = value) =>
    VFVR.setVtype(name, value, mask, text, whole),
  getVtypes: () => Object.values(VFVR.getVtypes()),
});
