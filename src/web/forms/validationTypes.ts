import { publish } from '#core/registries/publish';
import { VFVR } from '#core/registries/validationTypes';

/** Scripts of web pages get the types as a list. The registry itself is the one of all bindings. */
publish('vq.form.vTypeRegistry', {
  setVtype: VFVR.setVtype,
  getVtypes: () => Object.values(VFVR.getVtypes()),
});
